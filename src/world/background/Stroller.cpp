/*
 * Decides in each frame whether the route runs. The legs set its speed, so that steps and ground
 * covered agree, and it halts while the body is unseen or the player stands just ahead.
 */
#include "world/background/Stroller.h"

#include "core/SystemManager.h"
#include "engine/render/MeshRenderer.h"
#include "motion/script/BoneScriptAnimation.h"
#include "world/movers/ObjectMovePoint.h"

namespace {

constexpr Vec3 kWay{0.7f, 1.5f, 1.4f}; // metres: to either side, up and down, ahead

} // namespace

void Stroller::Created() {
    route_ = object->Get<ObjectMovePoint>();
    legs_ = object->Get<BoneScriptAnimation>();
}

void Stroller::Frame() {
    using enum BoneScriptAnimation::AnimeID;
    const bool isSeen = legs_->m_Renderer->IsSeen(), waits = isSeen && IsPlayerInTheWay();
    legs_->animeID = waits ? Idle1 : Walk1;
    route_->speed = legs_->Pace();
    route_->SetEnabled(isSeen && !waits);
}

bool Stroller::IsPlayerInTheWay() const {
    const Vec3 at = object->ToLocal(System().cPos);
    // In the walker's own space: a player behind has a z below 0 and holds nobody up.
    return std::abs(at.x) < kWay.x && std::abs(at.y) < kWay.y && at.z > 0 && at.z < kWay.z;
}
