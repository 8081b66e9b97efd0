#include "persistence/saves/SaveGameManager.h"

#include "characters/CharacterStatus.h"

#include <algorithm>

namespace {

constexpr int kMainCharacters[] = {8, 48};

bool IsMain(const CharacterStatus& status) {
    return std::ranges::find(kMainCharacters, status.ID) != std::end(kMainCharacters);
}

auto Find(std::vector<Ref<CharacterStatus>>& list, int id) {
    return std::ranges::find_if(list, [id](const auto& one) { return one && one->ID == id; });
}

} // namespace

void SaveGameManager::AddWaitSaveStatus(CharacterStatus& cst, bool kyousei) {
    if (cst.ID == CharacterRecord::kNobody || (IsMain(cst) && !kyousei)) return;
    std::erase_if(CStatusList, [](const auto& one) { return !one; });
    if (Find(CStatusList, cst.ID) != CStatusList.end()) return;
    if (!std::exchange(cst.AddedSaveTarget, true)) CStatusList.emplace_back(cst);
}

void SaveGameManager::ChangeMobSaveStatus(CharacterStatus& cstatus) {
    if (IsMain(cstatus)) return;
    const auto old = Find(CStatusList, cstatus.ID);
    if (old != CStatusList.end()) *old = cstatus;
}
