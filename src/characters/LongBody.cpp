/*
 * Tilts and lifts the frame above the hips so that front and back feet meet the ground. Created
 * measures once how far the feet lie from the middle. Each LateFrame probes the ground at both
 * places, lets two followers glide to the heights found and lays a line through them.
 */
#include "characters/LongBody.h"

#include "actions/DanceGeneric.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/HeldBody.h"

namespace {

constexpr float kMost = 0.45f; // metres: more is an edge
constexpr float kSeconds = 0.12f;

} // namespace

void LongBody::Created() {
    animator_ = object->GetBelow<Animator>(Among::All);
    controller_ = object->Get<CharacterController>();
    frame_ = object->Below("hips")->Parent();
    ahead_ = object->ToLocal(object->Below("foot_f.L")->Position()).z;
    behind_ = object->ToLocal(object->Below("foot_b.L")->Position()).z;
}

bool LongBody::StandsOnAllFours() const {
    return controller_ && controller_->m_Grounded && !HeldBody::IsHeld(*object, Hold::Weight) &&
           !IsHumanoid(*object);
}

float LongBody::RiseAt(float ahead) const {
    // A ray from 0.45 m above to 0.45 m below: where it finds nothing, the ground counts as level.
    const Vec3 from = object->ToWorld({0, kMost, ahead}), to = object->ToWorld({0, -kMost, ahead});
    const auto ground = Game::Instance().physics.Linecast(
        from, to, {.mask = Layer::kGround, .ignore = object.Get()});
    return ground ? object->ToLocal(ground->point).y : 0;
}

void LongBody::LateFrame() {
    if (!animator_ || !animator_->IsSeen()) return;
    const bool stands = StandsOnAllFours();
    const float seconds = Game::Instance().time.Delta;
    front_.Follow(stands ? RiseAt(ahead_) : 0, kSeconds, seconds);
    back_.Follow(stands ? RiseAt(behind_) : 0, kSeconds, seconds);
    // Heights of 0.2 at 0.8 ahead and 0 at -0.8 give a slope of 0.125, and the middle rises by 0.2
    // - 0.1 = 0.1.
    const float slope = (front_.now - back_.now) / (ahead_ - behind_);
    frame_->SetLocalPose({0, front_.now - slope * ahead_, 0},
                         Turned({-std::atan(slope) * 180 / kPi, 0, 0}));
}
