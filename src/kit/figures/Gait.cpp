#include "kit/figures/Gait.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"

namespace {

constexpr float kStands = 0.12f; // slower than this is no step
constexpr float kLeap = 20;      // faster than this is no movement, but another place
constexpr float kFadeSeconds = 0.2f;

} // namespace

void Gait::Created() {
    animator_ = object->GetBelow<Animator>(Among::All);
    if (animator_ && (animator_->State().empty() || animator_->State() == Idle))
        animator_->Play(Idle, Game::Instance().random.Unit());
}

void Gait::Frame() {
    const float seconds = Game::Instance().time.Delta;
    if (seconds <= 0) return;
    Measure(seconds);
    if (!animator_) return;
    const std::string_view now = animator_->State();
    if (now != Idle && now != Walk && now != Run) return;

    const float size = animator_->BodySize * object->WorldScale().y;
    const std::string& wanted = StateFor(speed_ / size);
    // A new gait goes on with the foot that is in front.
    const float time = animator_->NormalizedTime();
    if (now != wanted) animator_->CrossFade(wanted, kFadeSeconds, time - std::floor(time));
    const float pace = animator_->Pace() * size, way = goesBack_ ? -speed_ : speed_;
    animator_->SetSpeed(AnimationLayer::Base, pace > 0 ? way / pace : 1);
}

// Against the parent, so that passengers stand still.
void Gait::Measure(float seconds) {
    const Vec3 way = object->LocalPosition() - last_;
    last_ = object->LocalPosition();
    const float speed = Length(Vec3{way.x, 0, way.z}) / seconds;
    goesBack_ = Dot(way, object->LocalRotation() * Vec3{0, 0, 1}) < -0.5f * Length(way);
    if (speed < kLeap) speed_ = Blend(speed_, speed, std::min(seconds * 12, 1.f));
}

// Between the two gaits lies a speed that is as much too fast for the one as it is too slow for the
// other. There nobody falls from one into the other all the time.
const std::string& Gait::StateFor(float speed) const {
    if (speed < kStands) return Idle;
    const float between = std::sqrt(PaceOf(Walk) * PaceOf(Run));
    const bool runs = animator_->State() == Run;
    return speed < (runs ? between * 0.9f : between) ? Walk : Run;
}

float Gait::PaceOf(const std::string& state) const {
    const auto found = animator_->States->Find(state);
    return found ? found->clip->pace : 0;
}
