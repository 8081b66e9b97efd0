/*
 * Reads and changes the likings that each character carries, indexed by the ID of the other.
 * Changes here go through AddLike, so that saving, popularity and the mark follow.
 */
#include "conversation/Liking.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/hud/Popularity.h"
#include "persistence/saves/SaveGameManager.h"
#include "world/effects/HeadMarks.h"

#include <algorithm>

namespace {

constexpr int kMost = 999;

bool CanLike(const CharacterStatus& who, const CharacterStatus& other) {
    return other.ID >= 0 && size_t(other.ID) < who.Likability.size() && other.ID != who.ID;
}

} // namespace

int LikingOf(const CharacterStatus& who, const CharacterStatus& other) {
    return CanLike(who, other) ? who.Likability[size_t(other.ID)] : 0;
}

void AddLike(CharacterStatus& who, const CharacterStatus& other, int like) {
    if (!CanLike(who, other)) return;
    // Held within 999 either way: 995 and 10 more make 999, while the mark below still gets the
    // 10.
    who.Likability[size_t(other.ID)] =
        int16_t(std::clamp(LikingOf(who, other) + like, -kMost, kMost));
    if (auto* saves = SaveGameManager::Instance()) saves->AddWaitSaveStatus(who, false);
    if (auto* system = SystemManager::Instance()) system->popularity->PopCalcBegin();
    ShowLikingMark(who, like);
}

void ReturnFriendship(CharacterStatus& who, const CharacterStatus& other) {
    const int own = LikingOf(who, other), theirs = LikingOf(other, who);
    // Adding the difference lifts their own liking exactly to the other's.
    if (theirs >= SystemManager::LikeFriend && own < SystemManager::LikeFriend)
        AddLike(who, other, theirs - own);
}
