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
    return "_Chara" + std::to_string(chara) + SlotStr(slot);
}

bool IsColor(int number) { return number == kOwn || Palette().contains(number); }

bool IsOffered(int number, LookPart part, int chara) {
    return std::ranges::count(OffersOf(part, chara), number, &LookOffer::number);
}

bool Fits(const Number& number, int value, int chara) {
    if (number.value == &CharaLook::HeadSize)
        return value >= CharaLook::kLeastHead && value <= CharaLook::kMostHead;
    if (!number.part) return IsColor(value);
    return value == kOwn || IsOffered(value, *number.part, chara);
}

// Who has a record goes by the name in it, and still wears what they have put on.
void LoadFromGame(int slot, Five& looks) {
    SavedGame game(slot);
    const bool isSaved = game.state() == SavedGame::State::Saved;
    for (size_t i = 0; i < looks.size(); ++i) {
        looks[i].Cname = AsName(Game::Instance().store.Load(KeyOption(int(i), slot) + kName, ""));
        const auto record = isSaved ? StatusOf(game, kPlayedIDs[i]) : std::nullopt;
        if (record) looks[i].Cname = record->NameChange ? record->Name : "";
    }
    if (!isSaved) return;
    const std::vector<int> worn = CharacterBaseManager::ClothesIn(game);
    for (size_t i = 0; i < std::min(worn.size(), looks.size()); ++i)
        looks[i].PutOn(worn[i], int(i));
}

void LoadNumbers(const SavedValues& store, int slot, Five& looks) {
    for (const Number& number : kNumbers) {
        std::vector<int> saved;
        store.LoadInto(KeyOption(1, slot) + number.name, saved);
        for (size_t i = 0; i < std::min(saved.size(), looks.size()); ++i)
            if (Fits(number, saved[i], int(i))) looks[i].*number.value = saved[i];
    }
}

void LoadDyes(const SavedValues& store, const std::string& keys, CharaLook& look) {
    for (const std::vector<int>& row : store.Load(keys + kClothColors, Rows()))
        if (row.size() == 3 && IsColor(row[1]) && IsColor(row[2]))
            look.ClothMateColor[row[0]] = {row[1], row[2]};
    for (const std::vector<int>& row : store.Load(keys + kPatterns, Rows()))
        if (row.size() == 2) look.MateUVOffsetNum[row[0]] = row[1];
}

// In a game that has begun already; a new one takes names and clothes from the looks.
void ChangeGame(int slot) {
    SavedGame game(slot);
    if (game.state() != SavedGame::State::Saved) return;
    for (size_t i = 0; i < kPlayedIDs.size(); ++i) {
        std::optional<CharacterRecord> record = StatusOf(game, kPlayedIDs[i]);
        const std::string& name = CharaLooks::Live()[i].Cname;
        if (!record || (record->NameChange ? record->Name == name : name.empty())) continue;
        record->NameChange = !name.empty();
        if (record->NameChange) record->Name = name;
        SaveStatus(game, *record);
    }
    std::vector<int> worn;
    for (const CharaLook& look : CharaLooks::Live()) worn.push_back(look.Worn);
    CharacterBaseManager::SaveClothes(game, worn);
    game.WriteTo(slot);
}

// Of clothes, there is one for each outfit.
int CharaLook::*ColorOfWorn(LookPart part) {
    constexpr std::pair<LookPart, int CharaLook::*> colors[] = {
        {LookPart::Hair, &CharaLook::HairColor},
        {LookPart::Glasses, &CharaLook::GlassColor},
        {LookPart::Mask, &CharaLook::MaskColor},
        {LookPart::HairAcce, &CharaLook::AcceColor}};
    for (const auto& [of, color] : colors)
        if (of == part) return color;
    return nullptr;
}

// What the player has deleted is saved again only once they have chosen something new.
struct Deleted {
    int slot = -1;
    Five looks;
};
Deleted& LastDeleted() {
    static Deleted last;
    return last;
}

} // namespace

int& CharaLook::Of(LookPart part) {
    constexpr int CharaLook::*kNumberOf[] = {&CharaLook::ClothNum,   &CharaLook::HairNum,
                                             &CharaLook::FaceNum,    &CharaLook::EyeColorNum,
                                             &CharaLook::GlassesNum, &CharaLook::MaskNum,
                                             &CharaLook::HairAcceNum};
    return this->*kNumberOf[size_t(part)];
}

void CharaLook::PutOn(int cloth, int chara) {
    Worn = IsOffered(cloth, LookPart::Cloth, chara) ? cloth : kOwn;
}

int CharaLook::ClothColor(size_t slot) const {
    const auto found = ClothMateColor.find(Clothes());
    return found == ClothMateColor.end() ? kOwn : found->second[slot];
}

void CharaLook::SetClothColor(size_t slot, int color) {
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
    const SavedValues& store = Game::Instance().store;
    Five looks = FirstLooks();
    LoadNumbers(store, slot, looks);
    for (size_t i = 0; i < looks.size(); ++i) LoadDyes(store, KeyOption(int(i), slot), looks[i]);
    LoadFromGame(slot, looks);
    return looks;
}

void CharaLooks::Load(int slot) {
    LastDeleted() = {}; // the same looks are a new choice from now on
    Live() = Of(slot);
}

bool CharaLooks::AreDesigned(int slot) { return Of(slot) != FirstLooks(); }

void CharaLooks::Write(int slot) {
    if (LastDeleted().slot == slot && LastDeleted().looks == Live()) return;
    SavedValues& store = Game::Instance().store;
    for (const Number& number : kNumbers) {
        std::vector<int> all;
        for (const CharaLook& look : Live()) all.push_back(look.*number.value);
        store.Save(KeyOption(1, slot) + number.name, all);
    }
    for (size_t i = 0; i < Live().size(); ++i) {
        const CharaLook& look = Live()[i];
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

bool CharaLooks::Save(int slot) {
    return Game::Instance().store.SaveTogether([&] { Write(slot), ChangeGame(slot); });
}

void CharaLooks::DeleteSaveData(int slot) {
    LastDeleted() = {slot, Live()};
    SavedValues& store = Game::Instance().store;
    for (const Number& number : kNumbers) store.Delete(KeyOption(1, slot) + number.name);
    for (size_t i = 0; i < Live().size(); ++i)
        for (const char* name : {kClothColors, kPatterns, kName})
            store.Delete(KeyOption(int(i), slot) + name);
}
