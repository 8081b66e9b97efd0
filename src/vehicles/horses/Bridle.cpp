/*
 * Stretches two reins from the horse's mouth to the rider's hands, late in the frame. Without a
 * hand, a rein ends at a spot that Created has measured on the back's bone.
 */
#include "vehicles/horses/Bridle.h"

#include "characters/ModelKinds.h"
#include "engine/animation/Animator.h"

namespace {

constexpr float kFist = 0.07f; // metres, from an adult's wrist to its middle
constexpr float kHolds = 0.5f,
                kDrops = 0.7f; // metres from the saddle: a hand that waves has let go

} // namespace

void Bridle::Created() {
    back_ = object->Below("spine");
    for (const bool isRight : {false, true}) {
        Object* line = object->Below(isRight ? "rein.R" : "rein.L");
        // The modelled end, one unit along the rein's z, is kept in the bone's space and so moves
        // with the back.
        if (line && back_) reins_[isRight] = {line, back_->ToLocal(line->ToWorld({0, 0, 1}))};
    }
}

Vec3 Bridle::EndOf(const Rein& rein, bool isRight) const {
    const Vec3 saddle = back_->ToWorld(rein.onSaddle);
    const auto* body = Rider ? Rider->GetBelow<Animator>(Among::All) : nullptr;
    const Object* hand =
        body ? body->Bone(isRight ? HumanBone::RightHand : HumanBone::LeftHand) : nullptr;
    if (!hand) return saddle;
    const float fist = (isRight ? kFist : -kFist) * BodySizeOf(*Rider);
    const Vec3 grip = hand->Position() + hand->Rotation() * Vec3{fist, 0, 0};
    // At 0.6 metres from the saddle the rein ends halfway between both.
    return Blend(saddle, grip, Ramp(kDrops, kHolds, Distance(saddle, grip)));
}

void Bridle::LateFrame() {
    for (const bool isRight : {false, true}) {
        const Rein& rein = reins_[isRight];
        if (!rein.line || !back_) continue;
        const Vec3 end = EndOf(rein, isRight);
        rein.line->LookAt(end);
        // A scale counts within the horse's own: 1.2 metres on a horse of scale 1.5 need 0.8.
        rein.line->SetLocalScale(
            {1, 1, Distance(rein.line->Position(), end) / object->WorldScale().z});
    }
}
