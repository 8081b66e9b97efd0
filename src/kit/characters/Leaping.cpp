#include "kit/characters/Leaping.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "kit/characters/CapsuleMover.h"

namespace {

constexpr float kHop = 0.2f;      // a step down a stair is no leap
constexpr float kFlight = 0.75f;  // a figure's jump takes longer than the clip's
constexpr float kLanding = 0.22f; // before somebody who stands still is upright again

} // namespace

void Leaping::Started() { animator_ = object->GetBelow<Animator>(Among::All); }

void Leaping::Frame() {
    const auto* mover = object->Get<CapsuleMover>();
    if (!animator_ || !mover) return;
    if (mover->IsGrounded()) {
        if (animator_->IsIn("jump") || animator_->IsIn("fall")) Land();
        airTime_ = 0;
        return;
    }
    airTime_ += Game::Instance().time.Delta;
    if (animator_->IsIn("fall")) return;
    const bool leaps = animator_->IsIn("jump");
    if (!leaps && mover->Velocity().y > 0.5f)
        Show("jump", 0.08f, 0.25f); // has left the ground already
    else if (leaps ? animator_->NormalizedTime() > 0.9f : airTime_ > kHop)
        Show("fall", 0.3f);
}

void Leaping::Land() {
    const bool walksOn = Length(object->Get<CapsuleMover>()->Want) > 0.1f;
    Show(walksOn ? "idle" : "land", 0.1f);
    if (!walksOn) After(kLanding, &Leaping::StandUp);
}

void Leaping::Show(const char* state, float fade, float start) {
    animator_->CrossFade(state, fade, start);
    animator_->SetSpeed(AnimationLayer::Base, start > 0 ? kFlight : 1);
}

void Leaping::StandUp() {
    // Unless there has been another jump since.
    if (animator_ && animator_->IsIn("land")) Show("idle", 0.15f);
}
