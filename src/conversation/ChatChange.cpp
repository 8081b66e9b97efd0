/*
 * Chooses another greeting, the hour before child and child before cat; empty means that none
 * applies.
 */
#include "conversation/ChatChange.h"

#include "characters/ModelKinds.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"

std::optional<std::string> ChatChange::CheckTime() const {
    // Goes from the latest time down: at 250, with times 100 and 200, the second line wins.
    // Entries without a partner are left out.
    if (ForTime)
        for (size_t i = std::min(ChangeTime.size(), strChangeTimeAisatu.size()); i-- > 0;)
            if (System().clock->GameTime() > ChangeTime[i]) return strChangeTimeAisatu[i];
    return {};
}

std::optional<std::string> ChatChange::CheckChange(const Object& comer) const {
    if (const auto byTime = CheckTime()) return byTime;
    if (ForChild && isChild(comer)) return strAisatuForChild;
    if (ForCat && isCatButler(comer)) return strAisatuForCat;
    return {};
}
