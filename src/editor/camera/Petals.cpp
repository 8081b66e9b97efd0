/*
 * Swaps the falling petals for the next kind or for none, and switches whom they follow.
 */
#include "editor/camera/Petals.h"

#include "props/DeskObjManager.h"
#include "world/movers/FollowTarget.h"

#include <utility>

using Whom = FollowTarget::targetType;

void Petals::PirelChange(bool on) {
    constexpr PropType kKinds[] = {PropType::Particle_PirelA, PropType::Particle_PirelB,
                                   PropType::Particle_PirelA_Add, PropType::Particle_PirelB_Add};
    // The old petals go first in either case, so turning them off is simply stopping after this.
    if (const Ref<Object> before = std::exchange(PirelObj, {})) before->Destroy();
    if (!on) return;
    // From -1 the first kind is (-1 + 1) % 4 = 0; after 3 comes 4 % 4 = 0 again.
    pirelsel = (pirelsel + 1) % int(std::size(kKinds));
    PirelObj = DeskObjManager::Instance()->GetObj(object.Get(), kKinds[pirelsel], true);
}

FollowTarget* Petals::Follower() const {
    return PirelObj ? PirelObj->Get<FollowTarget>() : nullptr;
}

void Petals::CameraPirelChange() {
    if (FollowTarget* petals = Follower())
        petals->mTargetType = petals->mTargetType == Whom::Camera ? Whom::Player : Whom::Camera;
}

const char* Petals::Target() const {
    const FollowTarget* petals = Follower();
    return !petals ? "" : petals->mTargetType == Whom::Camera ? "Camera" : "Player";
}
