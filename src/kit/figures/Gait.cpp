#include "kit/figures/Gait.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"

#include <limits>

namespace {

constexpr float kStands = 0.12f;        // metres a second: slower than this is no step
constexpr float kStandsSeconds = 0.03f; // whoever turns round stands for a moment, too
constexpr float kLeap = 20;             // faster than this is no movement, but another place
constexpr float kFadeSeconds = 0.2f, kHaltSeconds = 0.28f;
constexpr float kNow = 0.035f, kBefore = 0.12f; // seconds over which velocities are taken
constexpr float kSoon = 0.5f;                   // how far ahead it looks, by what has changed
constexpr float kTurns = 70;                    // degrees a second: takes steps
constexpr float kBraking = 0.7f; // whoever loses so much of the speed in a moment is going to stop

} // namespace

void Gait::Created() {
    animator_ = object->GetBelow<Animator>(Among::All);
    if (animator_ && (animator_->State().empty() || animator_->State() == Idle))
        animator_->Play(Idle, Game::Instance().random.Unit());
}

bool Gait::IsStepping() const {
    const std::string_view now = animator_ ? animator_->State() : std::string_view();
    return now == Walk || now == Jog || now == Run || now == Sprint || now == Turn;
}

Vec3 Gait::Thrust() const {
    return Inverse(object->LocalRotation()) * (velocity_ - before_) / (kBefore - kNow);
}

void Gait::Frame() {
    const float seconds = Game::Instance().time.Delta;
    if (seconds <= 0) return;
    Measure(seconds);
    if (!animator_ || (animator_->State() != Idle && !IsStepping())) return;
    const float size = Size();
    const std::string& wanted = StateFor(size);
    if (animator_->State() == Idle && wanted != Idle) {
        GoOn(kFadeSeconds);
    } else if (animator_->State() != wanted) { // goes on with the foot that is in front
        const float time = animator_->NormalizedTime();
        animator_->CrossFade(wanted, wanted == Idle ? kHaltSeconds : kFadeSeconds,
                             time - std::floor(time));
    }
    const float pace = animator_->Pace() * size;
    const bool goesBack = Dot(velocity_, object->LocalRotation() * Vec3{0, 0, 1}) < -0.5f * Speed();
    animator_->SetSpeed(AnimationLayer::Base, pace > 0 ? (goesBack ? -1 : 1) * Speed() / pace : 1);
}

float Gait::Size() const { return animator_->BodySize * object->WorldScale().y; }

void Gait::GoOn(float fadeSeconds) {
    const std::string& wanted = StateFor(Size());
    animator_->CrossFade(wanted, fadeSeconds, wanted == Idle ? 0 : FirstStep());
}

// The share of a gait at which its feet are as they are now.
float Gait::FirstStep() const {
    constexpr float kStep = 0.2f, kRightLands = 0, kLeftLands = 0.5f, kPassing = 0.75f;
    const Object* left = animator_->Bone(HumanBone::LeftFoot);
    const Object* right = animator_->Bone(HumanBone::RightFoot);
    if (!left || !right) return kPassing;
    const float lead = Dot(right->Position() - left->Position(), object->Forward()) / Size();
    return lead > kStep ? kRightLands : lead < -kStep ? kLeftLands : kPassing;
}

void Gait::Forget() {
    last_ = object->LocalPosition();
    yaw_ = object->LocalAngles().y;
}

// Against the parent, so that passengers stand still.
void Gait::Measure(float seconds) {
    const Vec3 way = object->LocalPosition() - last_;
    last_ = object->LocalPosition();
    const Vec3 velocity = Level(way) / seconds;
    const float speed = Length(velocity);
    const float yaw = object->LocalAngles().y, turned = WrappedAngle(yaw - yaw_);
    yaw_ = yaw;
    turn_ = Blend(turn_, std::abs(turned) / seconds, Covered(seconds, kNow));
    stands_ = speed < kStands ? stands_ + seconds : 0;
    if (speed > kLeap) return;
    velocity_ = Blend(velocity_, velocity, Covered(seconds, kNow));
    before_ = Blend(before_, velocity, Covered(seconds, kBefore));
}

// The gait whose clip has to be hurried or slowed least, for the speed that it is about to have.
// The one that is on stays a little longer, so that nobody changes all the time, and to the end for
// whoever stops.
const std::string& Gait::StateFor(float size) const {
    if (stands_ > kStandsSeconds)
        return turn_ > kTurns && animator_->States->Find(Turn) ? Turn : Idle;
    const float soon = Length(velocity_ + (velocity_ - before_) * kSoon) / size;
    const std::string* best = &Walk;
    float least = std::numeric_limits<float>::max();
    for (const std::string* gait : {&Walk, &Jog, &Run, &Sprint}) {
        const bool isOn = animator_->State() == *gait;
        if (isOn && soon < kBraking * Speed() / size) return *gait;
        const float pace = PaceOf(*gait); // not every body knows all of them
        if (pace <= 0) continue;
        const float change = std::abs(std::log(soon / pace)) - 0.1f * isOn;
        if (change < least) least = change, best = gait;
    }
    return *best;
}

float Gait::PaceOf(const std::string& state) const {
    const auto found = animator_->States->Find(state);
    return found ? found->clip->pace : 0;
}
