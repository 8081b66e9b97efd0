/*
 * Keeps for each trophy whether it has been won, and acts when one is. MissionClear marks it,
 * tells the player with a message and a sound, and then gives the reward. What has been won goes
 * into the saved game, while the version of the list seen last goes into the store. Started hooks
 * the check of seats into the frame schedule, so those trophies need no report from elsewhere.
 */
#include "core/trophies/TrophyManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/FrameSchedule.h"
#include "core/messages/Messages.h"
#include "core/trophies/CanvasTrophyMessageManager.h"
#include "core/trophies/TrophyList.h"
#include "engine/Game.h"
#include "engine/store/Store.h"
#include "persistence/saves/OwnedWeapons.h"
#include "persistence/saves/SavedGame.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

// The fields of a trophy that count for a save, as references. Secret is not among them, as it
// comes from the table in TrophyList.cpp.
auto SavedFields(Trophy& trophy) { return std::tie(trophy.tID, trophy.Clear, trophy.Skip); }

namespace {

constexpr const char *kKey = "trophys", *kSeenKey = "TrophyCheckedVer";
constexpr float kToldFor = 3; // seconds

void Tell(Trophy::ID won) {
    const auto word = [](std::string_view key) { return Localize::FindKey(std::string(key)); };
    // Without the message canvas there is still the sound.
    if (auto* message = CanvasTrophyMessageManager::Instance())
        message->Show(word("Trophy ") + word(NameOf(won)) + " ] " + word("完成!"), kToldFor);
    SoundManager::PlaySe("bukimiC");
}

std::string NameOfPlayer(size_t index) {
    const Ref<Object>& player = System().ChangeCharacter[index];
    return player ? Localize::GetName(*player->Get<CharacterStatus>()) : "";
}

} // namespace

TrophyManager::TrophyManager() : trophys(AllTrophies()) {}

void TrophyManager::Created() { Game::Instance().store.LoadInto(kSeenKey, TrophyCheckedVer); }

void TrophyManager::Started() {
    System().schedule->On(FrameSchedule::Slot::SeatTrophies, *this, &TrophyManager::CheckSeat);
}

bool TrophyManager::MissionClear(Trophy::ID tid) {
    const auto trophy = std::ranges::find(trophys, tid, &Trophy::tID);
    // The exchange marks the trophy and yields its former state in one step, so an unknown ID or a
    // second report ends here, without message or reward.
    if (trophy == trophys.end() || std::exchange(trophy->Clear, true)) return false;
    Tell(tid);
    // Inside this class the name means the method below, which hides the struct of the same name.
    TrophyReward(tid);
    return true;
}

void TrophyManager::TrophyReward(Trophy::ID tID) const {
    const auto [money, gain, num] = RewardOf(tID);
    if (money > 0) System().MoneyAddPay(money, true, System().m_Character.Get());
    // Calls the member function from the table on the player's status: Legs(5) becomes
    // AddLegStrength(5, true).
    if (gain) ((*System().m_CharacterStatus).*gain)(num, true);
    if (tID == Trophy::ID::Event_Momogumi)
        System().messages->MessageAdd(Localize::FindEvent("桃組の中に入れるようになった！"),
                                      kToldFor);
    if (tID != Trophy::ID::MomogumiInside) return;
    OwnedWeapons::GiveBeamLaunchers();
    System().messages->ItemGetMessageShow(NameOfPlayer(0) + ",\n" + NameOfPlayer(1) +
                                          Localize::FindEvent("が、") + "\n" +
                                          Localize::FindEvent("新しい武器を手に入れた！"));
}

void TrophyManager::NoteListSeen() {
    if (!IsListNew()) return;
    TrophyCheckedVer = TrophyNewVer;
    Game::Instance().store.Save(kSeenKey, TrophyCheckedVer);
}

bool TrophyManager::MissionCheck(Trophy::ID tid) const {
    const auto trophy = std::ranges::find(trophys, tid, &Trophy::tID);
    return trophy != trophys.end() && trophy->Clear;
}

void TrophyManager::Save(SavedGame& game) const { game.Save(kKey, trophys); }

// By their IDs: the list may have had another order.
void TrophyManager::Load(SavedGame& game) {
    std::vector<Trophy> saved = trophys;
    // Entries with an ID that the list does not have are thrown out as they are read.
    game.LoadInto(kKey, saved, [this](std::vector<Trophy>& read) {
        std::erase_if(read, [this](const Trophy& one) {
            return !std::ranges::count(trophys, one.tID, &Trophy::tID);
        });
    });
    // Only Clear is taken over, so order, Skip and Secret stay as the table has them. A trophy
    // that was not read keeps the state it has.
    for (Trophy& trophy : trophys)
        if (const auto same = std::ranges::find(saved, trophy.tID, &Trophy::tID);
            same != saved.end())
            trophy.Clear = same->Clear;
}
