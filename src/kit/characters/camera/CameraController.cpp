#include "kit/characters/camera/CameraController.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/camera/Noticed.h"

#include <utility>

namespace {

constexpr float kBesideBone = -0.4f; // bones of the back are higher than the middle of a body
constexpr float kBehindSeat = -1;
constexpr Vec3 kLowest{0, -0.5f, 0}, kHighest{0, 10, 2};  // offsets that the player may choose
constexpr float kComfortable = 10;                        // degrees down, from behind
constexpr float kLyingDown = 32, kSinks = 0.6f;           // degrees, seconds
constexpr float kNod = 20, kTurning = 0.3f, kNods = 0.1f; // degrees, degrees, seconds
constexpr float kSwings = 0.15f, kMostSwing = 240;        // seconds, degrees a second
constexpr float kKnee = 0.5f;       // metres above the feet: no lens goes below
constexpr float kInPicture = 0.75f; // of the way from its middle to its sides
constexpr float kRound = 150;       // degrees that it makes way for walls behind the figure
constexpr float kGlide = 0.15f; // seconds after which a third of the way to another state is left
constexpr float kTurns = 0.12f; // the same for its turn towards a figure that is not ahead
constexpr float kTrails = 0.1f; // as far as stairs leave it behind, in lengths of the arm

// Goes after something that moves evenly from one place to another meanwhile. That way, frames of
// uneven length do not shake the view.
template <class T> T Followed(T now, T from, T to, float seconds, float smoothing) {
    if (seconds <= 0 || smoothing <= 0) return seconds > 0 ? to : now;
    const T behind = (to - from) * (smoothing / seconds);
    return to - behind + (now - from + behind) * std::exp(-seconds / smoothing);
}

Object* BoneOf(const Object* character, HumanBone bone) {
    const auto* animator = character ? character->GetBelow<Animator>(Among::All) : nullptr;
    return animator ? animator->Bone(bone) : nullptr;
}

// Before it comes to life, nobody has any health.
bool IsDead(const Object* character) {
    const auto* health = character && character->IsActive() ? character->Get<Health>() : nullptr;
    return health && !health->IsAlive();
}

// Half as high as the body, whatever of it the capsule covers.
Vec3 MiddleOf(const Object& character) {
    const auto* capsule = character.Get<CapsuleCollider>();
    const float top = capsule ? capsule->Center.y + capsule->Height / 2 : 0;
    return character.Position() + Vec3{0, top / 2 * character.WorldScale().y, 0};
}

// Whoever has shrunk is seen from near, and lies close to the ground.
float ShareOfUsual(const Object& character) { return std::min(character.WorldScale().y, 1.f); }

// How tall it is by its proportions: children are smaller than what the view looks at.
float ShareOfAdult(const Object* character) {
    constexpr float kAdult = 0.85f; // the least body size of one
    const auto* body = character ? character->Get<Animator>() : nullptr;
    return body ? std::min(body->BodySize / kAdult, 1.f) : 1;
}

// How far from the middle of the picture a figure may be, in degrees: wholly in view, and in the
// studio, between its panels, where the player has put it, whatever walls make of that.
float MostAside(const Camera& camera, Vec3 offset, float away) {
    constexpr float kShoulder = 0.3f; // metres from the figure's middle
    const float aside =
        Game::Instance().layers.IsBeside()
            ? std::atan2(std::abs(offset.x), std::abs(offset.z))
            : std::atan(camera.HalfView(kInPicture).x) - std::atan2(kShoulder, away);
    return std::max(aside, 0.f) * 180 / kPi;
}

// With a wall behind the figure the lens is above or beside it: then it looks there. Answers how
// far it turns for that.
Vec3 TurnTo(Vec3 figure, Vec3 angles, float mostDown, float mostAside) {
    constexpr float kSteepest = 80, kBelow = 17; // degrees
    constexpr float kGone = 0.3f, kThere = 0.8f; // metres: from so near one sees through it
    const float away = Length(Level(figure));
    const float down = std::atan2(-figure.y, away) * 180 / kPi - kBelow;
    const float aside = WrappedAngle(std::atan2(figure.x, figure.z) * 180 / kPi - angles.y);
    const float turn = aside - std::clamp(aside, -mostAside, mostAside);
    return {std::max(std::min({down - angles.x, mostDown, kSteepest - angles.x}), 0.f),
            turn * Ramp(kGone, kThere, away), 0};
}

} // namespace

void CameraController::Created() {
    object->tag = "MainCamera";
    LetAreasNotice(*object);
}

void CameraController::SetCharacter(Object* character) {
    if (character_) {
        EventHub::Unregister(*character_, events::OnDeath, *this, &CameraController::NoteDeath);
        EventHub::Unregister(*character_, events::OnRespawn, *this, &CameraController::NoteReturn);
    }
    character_ = character;
    CharacterHasDied = IsDead(character);
    if (character) {
        EventHub::Register(*character, events::OnDeath, *this, &CameraController::NoteDeath);
        EventHub::Register(*character, events::OnRespawn, *this, &CameraController::NoteReturn);
    }
    DeathAnchor = BoneOf(character, HumanBone::Spine);
    FadeTransform = BoneOf(character, HumanBone::Chest);
    SetAnchor(nullptr);
    ImmediatePosition();
}

void CameraController::SetAnchor(Object* anchor) {
    anchor_ = anchor ? anchor : character_.Get();
    staticHeight_ = roomAside_ = roomAbove_ = 0;
    active_.m_CameraOffset -= std::exchange(taken_, {});
}

void CameraController::SetAnchorBone(HumanBone bone, bool on) {
    SetAnchor(on ? BoneOf(character_.Get(), bone) : nullptr);
    if (anchor_ == character_) return;
    taken_.y = kBesideBone * ShareOfUsual(*character_) - active_.m_CameraOffset.y;
    active_.m_CameraOffset.y += taken_.y;
}

void CameraController::SetAnchorObj(bool on, Object* seat) {
    SetAnchor(on ? seat : nullptr);
    if (!on && !PoseModeCamera) Apply();
    if (anchor_ == character_) return;
    taken_.z = kBehindSeat * (character_ ? ShareOfUsual(*character_) : 1);
    active_.m_CameraOffset.z += taken_.z;
}

void CameraController::SetStaticHeight(bool on, float height) { staticHeight_ = on ? height : 0; }

CameraState CameraController::UnchangedState() const {
    CameraState state;
    ApplyCameraState(default_, state);
    for (const std::string& name : on_) ApplyCameraState(name, state);
    return state;
}

void CameraController::ChangeState(std::string_view name, bool activate) {
    CameraState tried;
    if (PoseModeCamera || !ApplyCameraState(name, tried)) return;
    std::erase(on_, name);
    if (activate) on_.emplace_back(name);
    Apply();
}

void CameraController::SetDefaultState(std::string_view name, bool) {
    CameraState tried;
    if (PoseModeCamera || !ApplyCameraState(name, tried)) return;
    default_ = name;
    on_.clear();
    Apply();
}

void CameraController::AddCameraOffset(Vec3 by) {
    const Vec3 offset = active_.m_CameraOffset + by;
    const bool isTooFar = (by.z > 0 && offset.z >= kHighest.z) ||
                          (by.y > 0 && offset.y >= kHighest.y) ||
                          (by.y < 0 && offset.y <= kLowest.y);
    if (!isTooFar) active_.m_CameraOffset = offset;
}

void CameraController::LookAheadFrom(float height, float ahead) {
    taken_ = {};
    active_.m_CameraOffset = {0, 0, ahead};
    active_.m_VerticalOffset = height - AnchorPoint().y;
}

void CameraController::ImmediatePosition() {
    if (character_) ImmediatePosition(Turned({kComfortable, character_->Angles().y, 0}));
}

void CameraController::ImmediatePosition(Quat targetRotation) {
    if (!CameraResetFlag) return;
    const Vec3 angles = AnglesOf(targetRotation);
    Pitch = angles.x;
    Yaw = angles.y;
    swing_ = 0;
    isPlaced_ = false;
}

void CameraController::Turn(float seconds) {
    const float most = kMostSwing * seconds;
    const float swing = std::clamp(swing_ * Covered(seconds, kSwings), -most, most);
    swing_ -= swing;
    Yaw += swing;
    Yaw = WrappedAngle(Yaw);
    Pitch = std::clamp(Pitch, active_.m_MinPitchLimit, active_.m_MaxPitchLimit);
    // On a ride no ground keeps the view from sinking below the seat.
    if (staticHeight_ > 0 && character_ && HeldBody::IsHeld(*character_, Hold::Physics))
        Pitch = std::max(Pitch, 0.f);
    const float share = isPlaced_ ? Covered(seconds, active_.m_TurnSmoothing) : 1;
    yaw_ += WrappedAngle(Yaw - yaw_) * share;
    // One looks down at somebody who lies there.
    lying_ = Blend(lying_, CharacterHasDied ? 1.f : 0.f, Covered(seconds, kSinks));
    pitch_ = Blend(pitch_, Pitch + std::max(kLyingDown - Pitch, 0.f) * lying_, share);
}

Vec3 CameraController::AnchorPoint() const {
    if (CharacterHasDied && DeathAnchor) return DeathAnchor->Position();
    // What the player has added to the state counts all the same.
    if (staticHeight_ > 0 && character_) {
        constexpr float kOverRims = 0.5f; // the tiny sit low, but behind the hull of a boat
        const float size = character_->LocalScale().y, room = std::max(size, kOverRims);
        // On a horse a child's head is not much farther below it than an adult's.
        const float head = size * ShareOfAdult(character_.Get());
        const float height = std::min(staticHeight_ * room, head + room);
        return character_->Position() + Vec3{0, height - UnchangedState().m_VerticalOffset, 0};
    }
    return anchor_->Get<CharacterController>() ? MiddleOf(*anchor_) : anchor_->Position();
}

// In a lift it would be left behind, at the height of the knees.
void CameraController::RiseWithDeck() {
    Object* deck = anchor_ == character_ ? character_->Parent() : nullptr;
    const float height = deck ? deck->Position().y : 0;
    const float rise = deck_ == deck ? height - deckHeight_ : 0;
    for (float* y : {&goal_.y, &focus_.y, &step_}) *y += rise;
    arm_.RiseBy(rise);
    deck_ = deck;
    deckHeight_ = height;
}

void CameraController::Follow(float seconds) {
    RiseWithDeck();
    // Bones that nobody has seen are where they were last seen.
    auto* body = !isPlaced_ && character_ ? character_->GetBelow<Animator>() : nullptr;
    if (body && !body->IsSeen()) body->PoseNow();
    const Vec3 goal = AnchorPoint();
    const float smoothing = active_.m_MoveSmoothing;
    if (!isPlaced_ || Distance(goal, goal_) > std::abs(active_.m_CameraOffset.z)) {
        focus_ = goal_ = goal; // carried off, as through a door to elsewhere
        step_ = goal.y;
        arm_.Renew();
        return;
    }
    const float before = step_;
    // Steps of a staircase shake the figure, not the view.
    step_ = Followed(step_, goal_.y, goal.y, seconds, smoothing);
    const float height = Followed(focus_.y, before, step_, seconds, smoothing);
    focus_ = Followed(focus_, goal_, goal, seconds, smoothing);
    focus_.y = height;
    goal_ = goal;
}

// However fast somebody falls or flies up, the picture does not lose them.
Vec3 CameraController::Focus() const {
    const float near = std::max(std::abs(active_.m_CameraOffset.z) * kTrails, 1e-3f);
    const float behind = focus_.y - goal_.y, kept = std::clamp(behind, -near, near);
    return {focus_.x, goal_.y + kept + near * std::tanh((behind - kept) / near), focus_.z};
}

Vec3 CameraController::WithinRoom(Vec3 eye, Vec3 seen) const {
    if (!character_) return eye;
    const Vec3 way = eye - seen;
    const float aside = std::abs(Dot(way, character_->Right()));
    const float above = std::max(character_->Position().y + roomAbove_ - seen.y, 0.f);
    float share = 1;
    if (roomAside_ > 0 && aside > roomAside_) share = roomAside_ / aside;
    if (roomAbove_ > 0 && way.y > above) share = std::min(share, above / way.y);
    return seen + way * share;
}

void CameraController::LateFrame() {
    if (!anchor_) SetAnchor(nullptr); // a seat may be gone
    if (!anchor_) return;
    // The player looks around in a pause, too.
    const float seconds = Game::Instance().time.RealDelta;
    Turn(seconds);
    Follow(seconds);
    const float glide = isPlaced_ ? Covered(seconds, kGlide) : 1;
    offset_ = Blend(offset_, active_.m_CameraOffset + Vec3{0, active_.m_VerticalOffset, 0}, glide);
    const Vec3 seen = Focus() + Vec3{0, offset_.y, 0};
    const bool isBehind = offset_.z < 0; // otherwise it looks ahead through the character's eyes
    Vec3 eye = arm_.Stretch({.from = seen,
                             .look = Look(),
                             .offset = offset_,
                             .radius = active_.m_CollisionRadius,
                             .ignored = Around ? Around.Get() : character_.Get(),
                             .round = isBehind ? kRound : 0},
                            seconds);
    eye = WithinRoom(eye, seen);
    if (character_)
        eye.y = std::max(eye.y, character_->Position().y + kKnee * character_->WorldScale().y);
    auto* camera = object->Get<Camera>();
    if (camera) camera->FieldOfView = Blend(camera->FieldOfView, active_.m_FieldOfView, glide);
    const float aside = camera ? MostAside(*camera, offset_, Length(Level(seen - eye))) : 0;
    // Whoever looks closer means what is ahead.
    const Vec3 angles{pitch_, yaw_, 0};
    // Whoever turns round looks ahead, and then also at the figure right below.
    const bool turns = std::abs(WrappedAngle(Yaw - yaw_)) > kTurning;
    nod_ = Blend(nod_, turns ? 0 : kNod, Covered(seconds, kNods));
    const bool isKept = isBehind && !IsIn("Zoom");
    constexpr float kFace = 1.2f; // metres above an adult's feet
    const float share = ShareOfAdult(character_.Get());
    const float lower = character_ ? kFace * (1 - share) * character_->WorldScale().y : 0;
    const float down = std::max(arm_.Down(), nod_ / share);
    const Vec3 turn = isKept ? TurnTo(seen - Vec3{0, lower, 0} - eye, angles, down, aside) : Vec3{};
    // In two steps: while the lens swings past the figure, that is now here and now there.
    const float turning = isPlaced_ ? Covered(seconds, kTurns) : 1;
    turn_ = Blend(turn_, turn, turning);
    turned_ = Blend(turned_, turn_, turning);
    object->SetPose(eye, Turned(angles + turned_));
    isPlaced_ = true;
}
