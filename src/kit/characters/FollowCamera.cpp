#include "kit/characters/FollowCamera.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

namespace {

constexpr float kRadius = 0.3f;
constexpr float kSoftness = 0.07f; // seconds after which a third of a way is left

float Share(float seconds) { return 1 - std::exp(-seconds / kSoftness); }

} // namespace

void FollowCamera::Snap() { isPlaced_ = false; }

void FollowCamera::Turn() {
    const Input& input = Game::Instance().input;
    Yaw = WrappedAngle(Yaw + input.Axis("Mouse X"));
    Pitch = std::clamp(Pitch - input.Axis("Mouse Y"), LowestPitch, HighestPitch);
}

float FollowCamera::FreeDistance(Vec3 from, Vec3 back) const {
    const auto hit = Game::Instance().physics.SphereCast(
        from, kRadius, back, Distance, {.mask = Layer::kGround, .ignore = Target.Get()});
    return hit ? std::max(hit->distance, 0.3f) : Distance;
}

void FollowCamera::LateFrame() {
    if (!Target) return;
    Turn();
    const float seconds = Game::Instance().time.Delta;
    const Quat look = Turned({Pitch, Yaw, 0});
    const Vec3 wanted = Target->Position() + Vec3{0, Height, 0} + look * Vec3{Side, 0, 0};
    // Steps of a staircase shake the figure, not the view.
    focus_ =
        isPlaced_ ? Vec3{wanted.x, Blend(focus_.y, wanted.y, Share(seconds)), wanted.z} : wanted;
    const Vec3 back = look * Vec3{0, 0, -1};
    const float room = FreeDistance(focus_, back);
    // Towards the figure at once, so that no wall is between them; away again softly.
    distance_ =
        isPlaced_ && room > distance_ ? Blend(distance_, room, Share(seconds * 0.4f)) : room;
    isPlaced_ = true;
    object->SetPose(focus_ + back * distance_, look);
}
