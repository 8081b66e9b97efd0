/*
 * Sums up how the characters of the world like the player. PopCalc does so once for each player,
 * until PopCalcBegin forgets for whom it was done; then it awards trophies. GetBestFriendsCnt can
 * force a new count, without trophies. The list of best friends may go stale in between, so
 * PopCalcDelete sifts it before use.
 */
#include "core/hud/Popularity.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/moods/FaceMarks.h"

#include <set>

namespace {

constexpr std::pair<float, Trophy::ID> kMarks[] = {
    {-100, Trophy::ID::LikeMinus100},   {-500, Trophy::ID::LikeMinus500},
    {-1000, Trophy::ID::LikeMinus1000}, {100, Trophy::ID::LikePlus100},
    {200, Trophy::ID::LikePlus200},     {300, Trophy::ID::LikePlus300},
    {400, Trophy::ID::LikePlus400},     {500, Trophy::ID::LikePlus500},
};

} // namespace

void Popularity::PopCalc() {
    const Ref<CharacterStatus>& player = System().m_CharacterStatus;
    if (!player || player.Get() == countedFor_.Get() || Game::Instance().time.Scale == 0) return;
    countedFor_ = player;
    Count(player->ID);
    AwardTrophies();
}

void Popularity::Count(int playerID) {
    int sum = FriendsCnt = 0;
    BestFriendObj.clear();
    // With these two in the set beforehand, their insertion fails below and they are passed over
    // like a second body.
    std::set<int> counted = {CharacterRecord::kNobody, playerID}; // one may have several bodies
    for (const auto* person : Game::Instance().world.FindAll<CharacterStatus>(Among::All)) {
        // Somebody whose list does not reach the player's ID is skipped before being marked as
        // counted. A negative ID becomes a huge index, so nobody counts.
        if (size_t(playerID) >= person->Likability.size() || !counted.insert(person->ID).second)
            continue;
        const int liking = person->Likability[size_t(playerID)];
        sum += liking;
        if (liking >= SystemManager::LikeBestFriend)
            BestFriendObj.push_back(person->object);
        else
            FriendsCnt += liking >= SystemManager::LikeFriend;
    }
    BestFriendsCnt = int(BestFriendObj.size());
    PopLike = float(sum) / 10;
}

void Popularity::PopCalcDelete() {
    std::erase_if(BestFriendObj, [](const Ref<Object>& one) {
        const auto* status = one ? one->Get<CharacterStatus>() : nullptr;
        // Needs a player, unlike PopCalc, which checks for one.
        return !status ||
               status->LikingOf(System().m_CharacterStatus->ID) < SystemManager::LikeBestFriend;
    });
}

int Popularity::GetBestFriendsCnt(bool Refresh) {
    if (Refresh) Count(System().m_CharacterStatus->ID);
    return BestFriendsCnt;
}

void Popularity::RemoveBestFriendsBlush() {
    PopCalcDelete();
    // PopCalcDelete has just dropped whoever has no CharacterStatus, so none is missing here.
    for (const Ref<Object>& one : BestFriendObj) RemoveBlushFace(*one->Get<CharacterStatus>());
}

void Popularity::AwardTrophies() const {
    // Each mark that is reached counts, not just the furthest: 320 clears 100, 200 and 300, and
    // -600 clears -100 and -500.
    if (auto* trophies = TrophyManager::Instance())
        for (const auto& [mark, trophy] : kMarks)
            if (mark < 0 ? PopLike <= mark : PopLike >= mark) trophies->MissionClear(trophy);
}
