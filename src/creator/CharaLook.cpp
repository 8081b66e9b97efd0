/*
 * Keeps the looks of the five played characters and moves them between memory, the store and the
 * saved game. Loading fills Live, which is then edited, and notes in LastKnown what was there.
 * Save compares the two and lays only the player's changes over what the slot holds now, so that
 * what another program has written meanwhile survives. Write does this for the looks in the store
 * and ChangeGame for a game that has begun, both within one SaveTogether.
 */
#include "creator/CharaLook.h"

#include "characters/Names.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "engine/Game.h"
#include "engine/store/Store.h"
#include "persistence/saves/SavedGame.h"
#include "persistence/saves/SavedRecords.h"

#include <algorithm>

namespace {

using Five = CharaLooks::Five;
using Rows = std::vector<std::vector<int>>;

constexpr auto kOwn = CharaLook::kOwn;

// The other three keep the defaults of CharaLook. AreDesigned compares with these looks, so a
// change here also changes which slots count as designed.
Five FirstLooks() {
    Five looks;
    looks[0] = {.ClothNum = int(Cloth::SeihukuA), .HairNum = 0, .FaceNum = 0, .GlassesNum = 0};
    looks[1] = {.ClothNum = int(Cloth::SeihukuA), .HairNum = 21, .FaceNum = 0, .GlassesNum = 0};
    return looks;
}

// Saves have one list of the five for each.
struct Number {
    const char* name;
    int CharaLook::*value;
    std::optional<LookPart> part; // else it is a colour, or the size of the head
};
// A line here is enough to have a number loaded, checked, saved, compared and deleted.
// HoldsAnything looks for the first one to tell whether a slot has looks.
constexpr Number kNumbers[] = {{"FaceNum", &CharaLook::FaceNum, LookPart::Face},
                               {"ClothNum", &CharaLook::ClothNum, LookPart::Cloth},
                               {"HairNum", &CharaLook::HairNum, LookPart::Hair},
                               {"HairColor", &CharaLook::HairColor, {}},
                               {"GlassesNum", &CharaLook::GlassesNum, LookPart::Glasses},
                               {"MaskNum", &CharaLook::MaskNum, LookPart::Mask},
                               {"HairAcceNum", &CharaLook::HairAcceNum, LookPart::HairAcce},
                               {"EyeColorNum", &CharaLook::EyeColorNum, LookPart::Eye},
                               {"GlassColor", &CharaLook::GlassColor, {}},
                               {"AcceColor", &CharaLook::AcceColor, {}},
                               {"MaskColor", &CharaLook::MaskColor, {}},
                               {"HeadSize", &CharaLook::HeadSize, {}}};
constexpr const char *kClothColors = "ClothMateColor", *kPatterns = "MateUVOffsetNum",
                     *kName = "Cname";

// The slot stands before the end: no saved game takes these for its own.
std::string KeyOption(int chara, int slot) {
    // The lists of numbers all use character 1 here, though each holds a value for every one of
    // the five. Colours of clothes, patterns and names have a key for each character, counted from
    // 0.
    return "_Chara" + std::to_string(chara) + SlotStr(slot);
}

bool IsColor(int number) { return number == kOwn || Palette().contains(number); }

bool IsOffered(int number, LookPart part, int chara) {
    return std::ranges::count(OffersOf(part, chara), number, &LookOffer::number);
}

// Tells whether a stored number may be taken over: the head by its range, a colour by the palette,
// a part by what this character is offered. The head comes first, as it has no part either and
// would be taken for a colour.
bool Fits(const Number& number, int value, int chara) {
    if (number.value == &CharaLook::HeadSize)
        return value >= CharaLook::kLeastHead && value <= CharaLook::kMostHead;
    if (!number.part) return IsColor(value);
    return value == kOwn || IsOffered(value, *number.part, chara);
}

// Who has a record goes by the name in it, and still wears what they have put on.
void LoadFromGame(int slot, Five& looks) {
    SavedGame game(slot);
    if (game.state() != SavedGame::State::Saved) return;
    for (size_t i = 0; i < looks.size(); ++i)
        if (const auto record = StatusOf(game, kPlayedIDs[i]))
            looks[i].Cname = record->NameChange ? record->Name : "";
    const std::vector<int> worn = CharacterBaseManager::ClothesIn(game);
    // A list shorter than five reaches only the first characters, and clothes that are not offered
    // to somebody are passed over.
    for (size_t i = 0; i < std::min(worn.size(), looks.size()); ++i)
        if (IsOffered(worn[i], LookPart::Cloth, int(i))) looks[i].Worn = worn[i];
}

void LoadNumbers(const SavedValues& store, int slot, Five& looks) {
    for (const Number& number : kNumbers) {
        std::vector<int> saved;
        store.LoadInto(KeyOption(1, slot) + number.name, saved);
        // With a list of three numbers, the last two characters keep their first looks. A number
        // that does not fit is dropped alone, and the others still count.
        for (size_t i = 0; i < std::min(saved.size(), looks.size()); ++i)
            if (Fits(number, saved[i], int(i))) looks[i].*number.value = saved[i];
    }
}

void LoadDyes(const SavedValues& store, const std::string& keys, CharaLook& look) {
    // A row is an outfit and its two colours: {12, 3, 5} dyes outfit 12 with 3 and 5, if the
    // palette has both. Rows of another length are passed over.
    for (const std::vector<int>& row : store.Load(keys + kClothColors, Rows()))
        if (row.size() == 3 && IsColor(row[1]) && IsColor(row[2]))
            look.ClothMateColor[row[0]] = {row[1], row[2]};
    for (const std::vector<int>& row : store.Load(keys + kPatterns, Rows()))
        if (row.size() == 2) look.MateUVOffsetNum[row[0]] = row[1];
}

// As the slot keeps them beside its game.
Five Stored(int slot) {
    const SavedValues& store = Game::Instance().store;
    Five looks = FirstLooks();
    LoadNumbers(store, slot, looks);
    for (size_t i = 0; i < looks.size(); ++i) {
        const std::string keys = KeyOption(int(i), slot);
        LoadDyes(store, keys, looks[i]);
        looks[i].Cname = AsName(store.Load(keys + kName, ""));
    }
    return looks;
}

// Tells Write whether there is still something in the slot to build on. A game in any state but
// Empty counts, even one that LoadFromGame does not read.
bool HoldsAnything(int slot) {
    return Game::Instance().store.Has(KeyOption(1, slot) + kNumbers[0].name) ||
           SavedGame(slot).state() != SavedGame::State::Empty;
}

void WriteAll(int slot, const Five& looks) {
    SavedValues& store = Game::Instance().store;
    for (const Number& number : kNumbers) {
        std::vector<int> all;
        for (const CharaLook& look : looks) all.push_back(look.*number.value);
        store.Save(KeyOption(1, slot) + number.name, all);
    }
    for (size_t i = 0; i < looks.size(); ++i) {
        const CharaLook& look = looks[i];
        const std::string keys = KeyOption(int(i), slot);
        Rows colors, patterns;
        for (const auto& [cloth, dyes] : look.ClothMateColor)
            colors.push_back({cloth, dyes[0], dyes[1]});
        for (const auto& [cloth, pattern] : look.MateUVOffsetNum)
            patterns.push_back({cloth, pattern});
        store.Save(keys + kClothColors, colors);
        store.Save(keys + kPatterns, patterns);
        store.Save(keys + kName, look.Cname);
    }
}

// What this program knows of a slot. Another one may change it meanwhile.
struct Known {
    // At -1 no slot is known yet, so Write takes the looks whole.
    int slot = -1;
    Five live = FirstLooks(); // as they were when they were loaded, saved or deleted last
    Five kept = live;         // what the slot was left with then: nothing of what is deleted
};
Known& LastKnown() {
    static Known last;
    return last;
}

// Copies to look only what differs between before and now. If the hair was 3 and still is, a 7 in
// look stays; if it is 5 now, look gets the 5.
void Follow(CharaLook& look, const CharaLook& before, const CharaLook& now) {
    for (const Number& number : kNumbers)
        if (now.*number.value != before.*number.value) look.*number.value = now.*number.value;
    // Goes outfit by outfit: new and changed entries are copied, and one that now lacks is left in
    // look.
    const auto follow = [&](auto CharaLook::*ofClothes) {
        for (const auto& [cloth, chosen] : now.*ofClothes)
            if (const auto old = (before.*ofClothes).find(cloth);
                old == (before.*ofClothes).end() || old->second != chosen)
                (look.*ofClothes)[cloth] = chosen;
    };
    follow(&CharaLook::ClothMateColor);
    follow(&CharaLook::MateUVOffsetNum);
    if (now.Cname != before.Cname) look.Cname = now.Cname;
}

// With what the player has changed since.
Five UpToDate(Five looks) {
    for (size_t i = 0; i < looks.size(); ++i)
        Follow(looks[i], LastKnown().live[i], CharaLooks::Live()[i]);
    return looks;
}

void Rename(SavedGame& game, int id, const std::string& name) {
    std::optional<CharacterRecord> record = StatusOf(game, id);
    if (!record) return;
    // An empty name only takes back the flag. The old text stays in the record, but LoadFromGame
    // no longer reads it.
    record->NameChange = !name.empty();
    if (record->NameChange) record->Name = name;
    SaveStatus(game, *record);
}

// What they have put on in the town.
void TakeOff(SavedGame& game, size_t chara) {
    std::vector<int> worn = CharacterBaseManager::ClothesIn(game);
    if (chara >= worn.size()) return;
    worn[chara] = kOwn;
    CharacterBaseManager::SaveClothes(game, worn);
}

// In a game that has begun already; a new one takes names and clothes from the looks.
void ChangeGame(int slot) {
    SavedGame game(slot);
    if (game.state() != SavedGame::State::Saved) return;
    // Kept to compare with at the end, so that a game in which nothing has changed is not written
    // again.
    const SavedGame before = game;
    for (size_t i = 0; i < kPlayedIDs.size(); ++i) {
        // Compared with what was noted and not with the game itself, so a name the game was given
        // meanwhile stays unless the player has changed it here, too.
        const CharaLook &was = LastKnown().live[i], &now = CharaLooks::Live()[i];
        if (now.Cname != was.Cname) Rename(game, kPlayedIDs[i], now.Cname);
        // The outfit put on in the town would otherwise still stand over the newly designed one.
        if (now.ClothNum != was.ClothNum) TakeOff(game, i);
    }
    if (!game.HoldsSame(before)) game.WriteTo(slot);
}

// Of clothes, there is one for each outfit.
int CharaLook::*ColorOfWorn(LookPart part) {
    // Clothes, face and eyes are not listed and give null, on which ColorOf and SetColor turn to
    // the colours of the outfit.
    constexpr std::pair<LookPart, int CharaLook::*> colors[] = {
        {LookPart::Hair, &CharaLook::HairColor},
        {LookPart::Glasses, &CharaLook::GlassColor},
        {LookPart::Mask, &CharaLook::MaskColor},
        {LookPart::HairAcce, &CharaLook::AcceColor}};
    for (const auto& [of, color] : colors)
        if (of == part) return color;
    return nullptr;
}

} // namespace

int& CharaLook::Of(LookPart part) {
    // Has to follow the order of LookPart, whose value is the index.
    constexpr int CharaLook::*kNumberOf[] = {&CharaLook::ClothNum,   &CharaLook::HairNum,
                                             &CharaLook::FaceNum,    &CharaLook::EyeColorNum,
                                             &CharaLook::GlassesNum, &CharaLook::MaskNum,
                                             &CharaLook::HairAcceNum};
    return this->*kNumberOf[size_t(part)];
}

int CharaLook::ClothColor(size_t slot) const {
    const auto found = ClothMateColor.find(Clothes());
    return found == ClothMateColor.end() ? kOwn : found->second[slot];
}

void CharaLook::SetClothColor(size_t slot, int color) {
    // An outfit that has an entry keeps it, so setting one colour leaves the other alone; a new
    // entry starts with kOwn for both.
    ClothMateColor.try_emplace(Clothes(), std::array{kOwn, kOwn}).first->second[slot] = color;
}

int CharaLook::ColorOf(LookPart part, size_t slot) const {
    const auto color = ColorOfWorn(part);
    return color ? this->*color : ClothColor(slot);
}

void CharaLook::SetColor(LookPart part, size_t slot, int color) {
    if (const auto worn = ColorOfWorn(part))
        this->*worn = color;
    else
        SetClothColor(slot, color);
}

int CharaLook::Pattern() const {
    const auto found = MateUVOffsetNum.find(Clothes());
    return found == MateUVOffsetNum.end() ? 0 : found->second;
}

Five& CharaLooks::Live() {
    static Five looks = FirstLooks();
    return looks;
}

Five CharaLooks::Of(int slot) {
    Five looks = Stored(slot);
    // Comes second, so that the names and clothes of the game win over what the store has.
    LoadFromGame(slot, looks);
    return looks;
}

void CharaLooks::Load(int slot) {
    Live() = Of(slot);
    // Both copies equal the live looks, so nothing counts as changed yet.
    LastKnown() = {slot, Live(), Live()};
}

void CharaLooks::LoadToDesign(int slot) {
    Load(slot);
    // What they wear in the town becomes the designed outfit, so that the design starts from what
    // the player sees.
    for (CharaLook& look : Live()) look.ClothNum = look.Clothes(), look.Worn = kOwn;
    // Noted again, or the move above would count as a change by the player and be saved as one.
    // The kept looks remain as they were loaded.
    LastKnown().live = Live();
}

bool CharaLooks::AreDesigned(int slot) { return Of(slot) != FirstLooks(); }

// A slot that is another one, or has been emptied since, takes the looks whole.
void CharaLooks::Write(int slot) {
    // For the known slot, if it still holds something, the player's changes go on top of what is
    // there now: if another program has changed the hair and the player the face, both survive.
    // Otherwise they go on top of what this program last knew the slot to hold.
    const Five there = Stored(slot), kept = UpToDate(LastKnown().kept),
               looks = slot == LastKnown().slot && HoldsAnything(slot) ? UpToDate(there) : kept;
    if (looks != there) WriteAll(slot, looks);
    // Put off until the store has kept the changes: ChangeGame runs after this in the same save
    // and still needs the old notes to see what has changed.
    Game::Instance().store.OnceKept([=] { LastKnown() = {slot, Live(), kept}; });
}

bool CharaLooks::Save(int slot) {
    return Game::Instance().store.SaveTogether([&] { Write(slot), ChangeGame(slot); });
}

bool CharaLooks::DeleteSaveData(int slot) {
    auto& store = Game::Instance().store;
    return store.SaveTogether([&] {
        for (const Number& number : kNumbers) store.Delete(KeyOption(1, slot) + number.name);
        for (size_t i = 0; i < Live().size(); ++i)
            for (const char* name : {kClothColors, kPatterns, kName})
                store.Delete(KeyOption(int(i), slot) + name);
        // The live looks stay, but the slot now counts as having the first looks. Saving to it
        // again therefore brings back only what is changed after the deletion.
        store.OnceKept([=] { LastKnown() = {slot, Live(), FirstLooks()}; });
    });
}
