/*
 * Answers who follows a leader, from two records: IsCompanionOf reads whom the follower defends,
 * while CompanionsOf reads the leader's own list and drops those who wait, are inactive or are
 * being played.
 */
#include "actions/Companions.h"

#include "characters/CharacterStatus.h"
#include "npc/CharacterAI.h"

namespace {

// Who was told to wait, is hidden or is being played does nothing because others do.
bool GoesAlong(const Object& companion) {
    const auto* mind = companion.Get<CharacterAI>();
    return companion.IsActive() && companion.tag != "Player" && !(mind && mind->WaitMode);
}

} // namespace

bool IsCompanionOf(const Object& leader, const Object& who) {
    const auto* mind = who.Get<CharacterAI>();
    return mind && mind->DefendCharacter == &leader;
}

std::vector<Object*> CompanionsOf(const Object& leader) {
    std::vector<Object*> here;
    // A leader without a CharacterStatus has no companions; empty entries of the list are skipped.
    if (const auto* status = leader.Get<CharacterStatus>())
        for (const Ref<Object>& companion : status->DefenderChara)
            if (companion && GoesAlong(*companion)) here.push_back(companion.Get());
    return here;
}

std::vector<Object*> CompanionsNear(const Object& leader, float metres) {
    std::vector<Object*> near = CompanionsOf(leader);
    std::erase_if(near, [&](const Object* companion) {
        // Somebody at exactly the given distance is already too far.
        return Distance(companion->Position(), leader.Position()) >= metres;
    });
    return near;
}
