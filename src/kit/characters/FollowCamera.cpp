#include "kit/characters/FollowCamera.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

namespace {

constexpr float kRadius = 0.15f;   // slimmer than a figure: a wall beside it is not in the way
constexpr float kOverHead = 0.75f; // how far it rises where there is no room behind
constexpr float kLean = 1;
constexpr float kSlowly = 0.4f;
constexpr float kSoftness = 0.07f; // seconds after which a third of a way is left

float Share(float seconds) { return 1 - std::exp(-seconds / kSoftness); }

} // namespace

void FollowCamera::Turn() {
    const Input& input = Game::Instance().input;
    Yaw = WrappedAngle(Yaw + input.Axis("Mouse X"));
    Pitch = std::clamp(Pitch - input.Axis("Mouse Y"), LowestPitch, HighestPitch);
}

float FollowCamera::Room(Vec3 way, float most) const {
    const auto hit = Game::Instance().physics.SphereCast(
        focus_, kRadius, way, most, {.mask = Layer::kGround, .ignore = Target.Get()});
    return hit ? hit->distance : most;
}

// Away from a wall beside the figure, which would fill half the view.
float FollowCamera::Lean(Vec3 right) const { return Room(right, kLean) - Room(-right, kLean); }

void FollowCamera::LateFrame() {
    if (!Target) return;
    Turn();
    const float share = isPlaced_ ? Share(Game::Instance().time.Delta) : 1;
    const Quat look = Turned({Pitch, Yaw, 0});
    const Vec3 right = look * Vec3{1, 0, 0}, back = look * Vec3{0, 0, -1};
    // Steps of a staircase shake the figure, not the view.
    const Vec3 head = Target->Position() + Vec3{0, Height, 0};
    focus_ = {head.x, Blend(focus_.y, head.y, share), head.z};
    lean_ = Blend(lean_, Lean(right), share * kSlowly);
    focus_ += right * lean_;
    // Towards the figure at once, so that no wall is between them; away again softly.
    const float room = Room(back, Distance);
    distance_ = std::min(room, Blend(distance_, room, isPlaced_ ? share * kSlowly : 1));
    isPlaced_ = true;
    const float lack = 1 - distance_ / Distance;
    object->SetPose(focus_ + back * distance_ + Vec3{0, kOverHead * lack * lack, 0}, look);
}
