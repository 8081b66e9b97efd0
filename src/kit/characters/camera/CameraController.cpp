#include "kit/characters/camera/CameraController.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "kit/Layers.h"

namespace {

constexpr float kOverHead = 0.2f; // how far it rises where there is no room behind, of its distance
constexpr float kLean = 0.25f;    // and how far it leans away from a wall
constexpr float kSlowly = 0.4f;
constexpr float kLowNeck = -0.4f; // necks are higher than the middle of a body
constexpr float kFarthest = 2, kHighest = 10, kLowest = -0.5f;

float Share(float seconds, float smoothing) {
    return smoothing > 0 ? 1 - std::exp(-seconds / smoothing) : 1;
}

Object* BoneOf(const Object* character, HumanBone bone) {
    const auto* animator = character ? character->GetBelow<Animator>(Among::All) : nullptr;
    return animator ? animator->Bone(bone) : nullptr;
}

const CameraState* StateNamed(std::string_view name) {
    const auto& states = CameraStates();
    const auto found = std::ranges::find(states, name, &CameraState::name);
    return found == states.end() ? nullptr : &*found;
}

} // namespace

void CameraController::Created() {
    object->tag = "MainCamera";
    object->SetLayer(Layer::IgnoreRaycast);
    object->Add<RigidBody>([](RigidBody& body) { body.SetKinematic(true); });
    object->Add<SphereCollider>([](SphereCollider& sphere) {
        sphere.Radius = 0.1f;
        sphere.SetTrigger(true);
    });
}

void CameraController::SetCharacter(Object* character) {
    character_ = character;
    DeathAnchor = BoneOf(character, HumanBone::Head);
    FadeTransform = BoneOf(character, HumanBone::Chest);
    SetAnchor(nullptr);
    if (character) ImmediatePosition();
}

void CameraController::SetAnchor(Object* anchor) {
    anchor_ = anchor ? anchor : character_.Get();
    isAtMiddle_ = anchor_ == character_;
    // What holding on to something else has changed is taken back.
    if (std::exchange(isAtSeat_, false)) active_.m_CameraOffset.z += 1;
    if (std::exchange(isAtBone_, false)) active_.m_CameraOffset.y = HeightOfState();
}

float CameraController::HeightOfState() const {
    const CameraState* state = StateNamed(active_.name);
    return state ? state->m_CameraOffset.y : 0;
}

void CameraController::HoldOn(HumanBone bone, bool on) {
    SetAnchor(on ? BoneOf(character_.Get(), bone) : nullptr);
    isAtBone_ = on && !isAtMiddle_;
    if (isAtBone_) active_.m_CameraOffset.y = kLowNeck;
}

void CameraController::SetAnchorNeck(bool on) { HoldOn(HumanBone::Neck, on); }
void CameraController::SetAnchorUpperBody(bool on) { HoldOn(HumanBone::Spine, on); }

void CameraController::SetAnchorObj(bool on, Object* seat) {
    SetAnchor(on ? seat : nullptr);
    isAtSeat_ = on;
    if (on) active_.m_CameraOffset.z -= 1;
}

void CameraController::SetStaticHeight(bool on, float height) {
    isHeightStatic_ = on;
    staticHeight_ = height;
}

void CameraController::ChangeState(std::string_view name, bool activate) {
    if (PoseModeCamera || !StateNamed(name)) return;
    std::erase(on_, name);
    if (activate) on_.emplace_back(name);
    Apply();
}

void CameraController::SetDefaultState(std::string_view name, bool) {
    if (PoseModeCamera || !StateNamed(name)) return;
    default_ = name;
    on_.clear();
    Apply();
}

void CameraController::Apply() {
    active_ = *StateNamed(on_.empty() ? default_ : on_.back());
    isAtSeat_ = isAtBone_ = false;
}

void CameraController::AddCameraOffset(Vec3 by) {
    const Vec3 offset = active_.m_CameraOffset + by;
    const bool isTooFar = (by.z > 0 && offset.z >= kFarthest) ||
                          (by.y > 0 && offset.y >= kHighest) || (by.y < 0 && offset.y <= kLowest);
    if (!isTooFar) active_.m_CameraOffset = offset;
}

void CameraController::ImmediatePosition() {
    if (character_) ImmediatePosition(character_->Rotation());
}

void CameraController::ImmediatePosition(Quat targetRotation) {
    if (!CameraResetFlag) return;
    const Vec3 angles = AnglesOf(targetRotation);
    Pitch = angles.x;
    Yaw = angles.y;
    isPlaced_ = false;
}

Vec3 CameraController::AnchorPoint() const {
    if (CharacterHasDied && DeathAnchor) return DeathAnchor->Position();
    if (isHeightStatic_ && character_) return character_->Position() + Vec3{0, staticHeight_, 0};
    const Vec3 at = anchor_->Position();
    const auto* capsule = isAtMiddle_ ? anchor_->Get<CapsuleCollider>() : nullptr;
    if (!capsule) return at;
    const float top = capsule->Center.y + capsule->Height / 2;
    return at + Vec3{0, top / 2 * anchor_->WorldScale().y, 0};
}

float CameraController::Room(Vec3 from, Vec3 way, float most) const {
    const auto hit =
        Game::Instance().physics.SphereCast(from, active_.m_CollisionRadius, way, most,
                                            {.mask = Layer::kGround, .ignore = character_.Get()});
    return hit ? hit->distance : most;
}

void CameraController::LateFrame() {
    if (!anchor_) return;
    const CameraState& state = active_;
    const float seconds = Game::Instance().time.Delta;
    const float share = isPlaced_ ? Share(seconds, state.m_MoveSmoothing) : 1;
    const float turn = isPlaced_ ? Share(seconds, state.m_TurnSmoothing) : 1;
    Yaw = WrappedAngle(Yaw);
    Pitch = std::clamp(Pitch, state.m_MinPitchLimit, state.m_MaxPitchLimit);
    yaw_ = WrappedAngle(yaw_ + WrappedAngle(Yaw - yaw_) * turn);
    pitch_ = Blend(pitch_, Pitch, turn);
    const Quat look = Turned({pitch_, yaw_, 0});
    const Vec3 right = look * Vec3{1, 0, 0};
    const float most = std::abs(state.m_CameraOffset.z);
    const Vec3 back = look * Vec3{0, 0, state.m_CameraOffset.z < 0 ? -1.f : 1.f};
    // Steps of a staircase shake the figure, not the view.
    const Vec3 head = AnchorPoint() + Vec3{0, state.m_VerticalOffset + state.m_CameraOffset.y, 0};
    focus_ = {head.x, Blend(focus_.y, head.y, share), head.z};
    // Away from a wall beside the figure, which would fill half the view.
    const float reach = most * kLean;
    const float lean = Room(focus_, right, reach) - Room(focus_, -right, reach);
    lean_ = Blend(lean_, lean, share * kSlowly);
    const Vec3 eye = focus_ + right * lean_;
    // Towards the figure at once, so that no wall is between them; away again softly.
    const float room = Room(eye, back, most);
    distance_ = std::min(room, Blend(distance_, room, isPlaced_ ? share * kSlowly : 1));
    isPlaced_ = true;
    const float lack = most > 0 ? 1 - distance_ / most : 0;
    object->SetPose(eye + back * distance_ + Vec3{0, kOverHead * most * lack * lack, 0}, look);
    if (auto* camera = object->Get<Camera>()) camera->FieldOfView = state.m_FieldOfView;
}
