#include "core/trophies/TrophyManager.h"

#include "persistence/saves/SavedGame.h"

#include <algorithm>

SavedValue ToSaved(const Trophy& trophy) {
    return SavedValue::List{trophy.tID, trophy.Clear, trophy.Skip};
}

bool FromSaved(const SavedValue& saved, Trophy& trophy) {
    return saved.ReadList(trophy.tID, trophy.Clear, trophy.Skip);
}

namespace {

constexpr const char* kKey = "trophys";
constexpr auto kFirst = Trophy::ID::Jugyou_Kateika_Ankou, kLast = Trophy::ID::MomogumiInside;

void DropUnknown(std::vector<Trophy>& list) {
    std::erase_if(list, [](const Trophy& one) { return one.tID < kFirst || one.tID > kLast; });
}

} // namespace

TrophyManager::TrophyManager() {
    for (int id = int(kFirst); id <= int(kLast); ++id) trophys.push_back({.tID = Trophy::ID(id)});
}

bool TrophyManager::MissionClear(Trophy::ID tid) {
    const auto trophy = std::ranges::find(trophys, tid, &Trophy::tID);
    return trophy != trophys.end() && !std::exchange(trophy->Clear, true);
}

bool TrophyManager::MissionCheck(Trophy::ID tid) const {
    const auto trophy = std::ranges::find(trophys, tid, &Trophy::tID);
    return trophy != trophys.end() && trophy->Clear;
}

void TrophyManager::Save(SavedGame& game) const { game.Save(kKey, trophys); }

// By their IDs: the list may have had another order.
void TrophyManager::Load(SavedGame& game) {
    std::vector<Trophy> saved = trophys;
    game.LoadInto(kKey, saved, DropUnknown);
    for (Trophy& trophy : trophys)
        if (const auto same = std::ranges::find(saved, trophy.tID, &Trophy::tID);
            same != saved.end())
            trophy.Clear = same->Clear;
}
