/*
 * Carries the game between a slot and the running town. game_ is the working copy, in which the
 * records of people are kept up to date, while left_ stays as the slot was last read or written
 * and serves MayReplace for comparison. People pass through roster_, and the keepers found in the
 * world add their own values. Saving runs as a routine over several frames: it gathers a new
 * SavedGame, writes it, and replaces game_ and left_ only if that has worked.
 */
#include "persistence/saves/SaveGameManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/menus/Menus.h"
#include "core/start/LoadGameManager.h"
#include "creator/CharaLook.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/World.h"
#include "engine/store/Store.h"
#include "persistence/saves/SaveKeeper.h"
#include "persistence/saves/SaveNews.h"
#include "persistence/saves/SavedRecords.h"
#include "persistence/settings/SettingManager.h"

const std::vector<NamedCall> SaveGameManager::kCalls = {
    {"WeekdayChanged", &SaveGameManager::WeekdayChanged}};

namespace {

std::vector<SaveKeeper*> Keepers() {
    return Game::Instance().world.FindAll<SaveKeeper>(Among::All);
}

std::vector<CharacterStatus*> Playable() {
    std::vector<CharacterStatus*> people;
    for (const Ref<Object>& one : System().ChangeCharacter)
        if (auto* status = one ? one->Get<CharacterStatus>() : nullptr) people.push_back(status);
    return people;
}

// Of several with one ID the first counts, and those who can be played come first.
std::map<int, CharacterStatus*> PeopleInTown() {
    std::map<int, CharacterStatus*> people;
    for (const auto& some :
         {Playable(), Game::Instance().world.FindAll<CharacterStatus>(Among::All)})
        for (CharacterStatus* status : some) people.emplace(status->ID, status);
    return people;
}

// A keeper has to be a Component as well, or the cast throws. Keepers of one class share this
// name, and with it their entry in the failures and in unread_.
const std::string& NameOf(const SaveKeeper& keeper) {
    return dynamic_cast<const Component&>(keeper).Class().name;
}

// Whoever misses something costs their own values alone: the last ones stay.
template <class F> bool Try(const SaveKeeper& keeper, Failures& failures, F part) {
    try {
        part();
        return true;
    } catch (const std::exception& fault) {
        failures[NameOf(keeper)] = fault.what();
        return false;
    }
}

} // namespace

void SaveGameManager::Started() {
    const auto* wayIn = LoadGameManager::Instance();
    if (wayIn && wayIn->LoadFlag) Load(SettingManager::Chosen().Slot);
}

void SaveGameManager::Load(int slot) {
    SavedGame saved(slot);
    // Returns before any member is touched, so the town goes on with the game it had.
    if (saved.state() != SavedGame::State::Saved) return SaveNews::NotLoaded(saved.state());
    game_ = left_ = std::move(saved);
    loadedSlot_ = slot;
    const std::vector<CharacterRecord> away = LoadPeople();
    Failures failures;
    // A keeper that fails here is remembered in unread_. Gather then passes it over, so that its
    // unloaded state does not replace the saved values.
    for (SaveKeeper* keeper : Keepers())
        if (!Try(*keeper, failures, [&] { keeper->Load(game_); })) unread_.insert(NameOf(*keeper));
    // Only now is the damage known, since a value is checked when somebody asks for it. The
    // records are written back afterwards, because a new value takes its name off the list of
    // damage.
    SaveNews::NotAllLoaded(game_.Damaged(), failures, slot);
    // Whoever comes later is read from the newest format.
    for (const CharacterRecord& record : away) SaveStatus(game_, record);
    roster_.WriteAll(game_);
    // The version counts for the whole game, so it may rise only after the records of those here
    // and those away have been rewritten.
    game_.BecomeNewest();
}

// Those who are away are read as well, so that damage is told of now.
std::vector<CharacterRecord> SaveGameManager::LoadPeople() {
    const std::map<int, CharacterStatus*> here = PeopleInTown();
    std::vector<CharacterRecord> away;
    for (const int id : SavedIDs(game_))
        if (const auto body = here.find(id); body != here.end())
            roster_.Restore(*body->second, game_);
        else if (const auto record = StatusOf(game_, id))
            away.push_back(*record);
    return away;
}

bool SaveGameManager::MayReplace(int slot) const {
    const SavedGame there(slot);
    if (there.state() == SavedGame::State::Empty) // this game's own, or nobody was designed there
        return slot == SettingManager::Chosen().Slot || !CharaLooks::AreDesigned(slot);
    // The slot is read anew and compared with left_. If it was loaded from here but has been
    // written by another run of the game since, the texts differ and the answer is no.
    return loadedSlot_ == slot && there.HoldsSame(left_);
}

void SaveGameManager::Save(int slot, bool TimeReturn, std::function<void()> onSaved) {
    assert(slot >= 0 && slot < Settings::kSlots);
    Start(Saving(slot, TimeReturn, std::move(onSaved)));
}

Routine SaveGameManager::Saving(int slot, bool TimeReturn, std::function<void()> onSaved) {
    SaveNews::Saving();
    // Leaves a frame for the notice to appear before gathering and writing hold up the game.
    co_await NextFrame();
    Failures failures;
    StoreTrouble trouble =
        TryToSave(slot, failures) ? StoreTrouble::None : StoreTrouble::CannotSave;
    // Happens after a failed save too, before the result is told.
    if (TimeReturn) System().menus->SettingBack();
    if (trouble == StoreTrouble::None) { // the game goes on while the disk works
        std::future<StoreTrouble> onDisk = Game::Instance().store.ReachDisk();
        // Asks without waiting, so that a slow disk does not stop the frames.
        while (onDisk.wait_for(std::chrono::seconds(0)) == std::future_status::timeout)
            co_await NextFrame();
        trouble = onDisk.get();
    }
    if (trouble == StoreTrouble::CannotSave) {
        SaveNews::NotSaved();
    } else {
        SaveNews::Saved(trouble, failures);
        // Any trouble or failed keeper holds this back, even though the rest has been saved: the
        // player gets to read of it first.
        if (onSaved && trouble == StoreTrouble::None && failures.empty())
            onSaved(); // it may end the game
    }
}

bool SaveGameManager::TryToSave(int slot, Failures& failures) {
    SettingManager& settings = *Ref(SettingManager::Instance());
    // The new slot counts while the game is gathered and the settings are written. Every way out
    // but success passes the end of the method, which puts the former one back.
    const int slotBefore = std::exchange(settings.Slot, slot);
    try {
        SavedGame game = Gather(failures);
        const auto write = [&] {
            CharaLooks::Write(slot), game.WriteTo(slot), settings.SaveSystem();
        };
        // Designs, game and settings go in as one step, so that the chosen slot and its content
        // cannot drift apart.
        if (Game::Instance().store.SaveTogether(write)) {
            // WriteTo has stamped the game by now, so left_ equals what a fresh reading of the
            // slot gives, and MayReplace can compare them.
            game_ = left_ = std::move(game);
            loadedSlot_ = slot;
            return true;
        }
    } catch (const std::exception& fault) {
        LogError("The game is not saved: " + std::string(fault.what()));
    }
    settings.Slot = slotBefore;
    return false;
}

SavedGame SaveGameManager::Gather(Failures& failures) {
    // Enters by force, so that the playable characters hold their IDs even where another body has
    // taken one.
    for (CharacterStatus* status : Playable()) AddWaitSaveStatus(*status, true);
    SavedGame game = game_;
    roster_.WriteAll(game);
    for (const SaveKeeper* keeper : Keepers()) {
        if (unread_.contains(NameOf(*keeper))) continue;
        // The keeper writes into a copy, which is taken over only if it gets to its end. One that
        // throws halfway leaves none of its values behind.
        SavedGame with = game;
        if (Try(*keeper, failures, [&] { keeper->Save(with); })) game = std::move(with);
    }
    game.Save("played", System().m_CharaNum);
    return game;
}

void SaveGameManager::AddWaitSaveStatus(CharacterStatus& cst, bool kyousei) {
    // A negative ID has no record. Without kyousei a body that already holds the ID keeps it.
    if (cst.ID >= 0 && (kyousei || !roster_.BodyOf(cst.ID))) roster_.Enter(cst, game_);
}

void SaveGameManager::ChangeMobSaveStatus(CharacterStatus& cstatus) {
    // An ID that has neither a body nor a record is left alone.
    if (GetCharacterStatusFromID(cstatus.ID)) roster_.Enter(cstatus, game_);
}

void SaveGameManager::LoadMadeLater(CharacterStatus& cst) {
    // Fetched before Restore, which puts the new body in its place.
    CharacterStatus* earlier = roster_.BodyOf(cst.ID);
    if (cst.ID < 0 || earlier == &cst) return;
    roster_.Restore(cst, game_);
    // The roster already points to the new body, so a KeepLastValues for the old one changes
    // nothing: Leave compares the two.
    if (earlier && earlier->LoadStatusOnInstantiate) earlier->object->Destroy();
}

void SaveGameManager::KeepLastValues(CharacterStatus& cst) { roster_.Leave(cst, game_); }

std::optional<CharacterRecord> SaveGameManager::GetCharacterStatusFromID(int cid) {
    // A body that is here comes before its record, which may be older.
    if (const CharacterStatus* body = roster_.BodyOf(cid)) return CharacterRecord(*body);
    return StatusOf(game_, cid);
}
