/*
 * Raises the object above its parent, the head, each late frame while a collider of the vehicle
 * around the seat covers that head. A roof top 0.5 metres up gives a lift of 0.3.
 */
#include "world/effects/ClearOfRoof.h"

#include "actions/SitObject.h"
#include "engine/physics/Collider.h"

namespace {

constexpr float kOverHead = 0.2f; // metres, where marks begin
constexpr float kHighest = 1.3f;  // metres above the head: no higher one cuts them

// Above the head.
float RoofOver(Vec3 head, Object& vehicle) {
    float roof = 0;
    for (const Collider* part : vehicle.GetAllBelow<Collider>()) {
        const Bounds hull = part->Bounds();
        const bool isAbove = !part->IsTrigger() && hull.lo.x < head.x && head.x < hull.hi.x &&
                             hull.lo.z < head.z && head.z < hull.hi.z;
        if (isAbove && hull.hi.y - head.y < kHighest) roof = std::max(roof, hull.hi.y - head.y);
    }
    return roof;
}

} // namespace

void ClearOfRoof::LateFrame() {
    const Object* head = object->Parent();
    auto* seat = object->GetAbove<SitObject>();
    const float lift =
        seat ? std::max(RoofOver(head->Position(), seat->Around()) - kOverHead, 0.f) : 0;
    // The frame after a lift ends still sets the position, which puts the mark back on the head.
    if (lift > 0 || isLifted_) object->SetPosition(head->Position() + Vec3{0, lift, 0});
    isLifted_ = lift > 0;
}
