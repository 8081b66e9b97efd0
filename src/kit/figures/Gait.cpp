#include "kit/figures/Gait.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"

#include <limits>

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
    if (now != Idle && now != Walk && now != Jog && now != Run) return;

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

// The gait whose clip has to be hurried or slowed least. The one that is on stays a little longer,
// so that nobody changes all the time.
const std::string& Gait::StateFor(float speed) const {
    if (speed < kStands) return Idle;
    const std::string* best = &Walk;
    float least = std::numeric_limits<float>::max();
    for (const std::string* gait : {&Walk, &Jog, &Run}) {
        const float pace = PaceOf(*gait); // not every body knows all of them
        if (pace <= 0) continue;
        const float change =
            std::abs(std::log(speed / pace)) - 0.1f * (animator_->State() == *gait);
        if (change < least) least = change, best = gait;
    }
    return *best;
}

float Gait::PaceOf(const std::string& state) const {
    const auto found = animator_->States->Find(state);
    return found ? found->clip->pace : 0;
}
