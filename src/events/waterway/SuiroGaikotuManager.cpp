/*
 * Brings two skeletons into the waterway as attackers, one shortly after the other, and takes them
 * away after their defeat. The plan gives the place and the trophy, and MayBegin allows no new
 * start once Clear is set.
 */
#include "events/waterway/SuiroGaikotuManager.h"

#include "engine/time/Routines.h"
#include "npc/CharacterAI.h"

namespace {

constexpr const char* kBones[] = {"Gaikotu_FBX 1 (Silver)", "Gaikotu_FBX 1 (Gold)"};

} // namespace

const TimedEvent::Plan& SuiroGaikotuManager::ItsPlan() const {
    static constexpr Plan kBath{.slot = FrameSchedule::Slot::Skeletons,
                                .stage = {{274.6f, -1000, 42}, {307.2f, 1.4f, 93.6f}},
                                .trophy = Trophy::ID::SuiroGaikotu,
                                .isOfEnemies = true};
    return kBath;
}

Routine SuiroGaikotuManager::CharacterShow() {
    for (size_t i = 0; i < std::size(kBones); ++i) {
        // HoneoTrms needs a point for each entry of kBones, in the same order.
        Object& bones = cast.Enter(*object, kBones[i], *HoneoTrms[i]);
        cast.MustFall(bones, true);
        bones.Get<CharacterAI>()->isPurposeMode = PurposeMode::Attacker;
        co_await Seconds(0.1f);
    }
}

// They sink back where nobody looks.
void SuiroGaikotuManager::Won() {
    // Tries again every second until they could leave unseen.
    if (!cast.LeaveUnseen()) After(1, &SuiroGaikotuManager::Won);
}
