/*
 * Switches the player's view between a camera that follows, the same camera held on a target, and
 * a second one behind or over the head. CameraStateReset fits the following view to the
 * character's body and then lets its situations change it. SeeFromBehind hands the MainCamera tag
 * from one camera to the other, so that one of them holds it at a time. Advance applies the
 * settings in each frame and lets the fight view turn the camera while the controller runs.
 * Without a controller most calls do nothing.
 */
#include "core/camera/Cameras.h"

#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/RagdollGenerater.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/time/Routines.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/camera/CameraLookAtTargetFreeze.h"
#include "kit/characters/camera/CameraRotate.h"
#include "kit/characters/camera/Noticed.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr int kGrownUp = 13;
constexpr float kOverHead = 2;   // metres
constexpr float kLooksDown = 25; // degrees
constexpr float kSteepest = 30;  // degrees: a small rider sees more than the floor
constexpr float kToNextBench = 2, kOverBacks = 1.4f; // metres
constexpr Vec3 kBeforeTarget{0, 0.8f, -0.5f};        // as its user sees it
constexpr float kNoticed = 0.03f;                    // seconds: a step of physics

const char* StateForSize(const Object& character) {
    const float size = character.LocalScale().y;
    return size > 3 ? "Default_Giant" : size < 0.5f ? "Default Small" : "Default";
}

// Age goes before size: at 12 it is the child's state whatever the scale, from 13 on the scale
// decides. Without a status only a cat butler counts as a child.
const char* StateFor(const Object& character) {
    const auto* status = character.Get<CharacterStatus>();
    const bool isSmall = (status && status->Age < kGrownUp) || isCatButler(character);
    return isSmall ? "Default_Child" : StateForSize(character);
}

// Made inactive and as a SubCamera, so the view does not change until SeeFromBehind switches it
// on.
Object& MakeBehind() {
    Object& eye = Game::Instance().world.Add("CameraBehind");
    eye.SetActive(false);
    eye.tag = "SubCamera";
    eye.Add<Camera>();
    eye.Add<CameraRotate>();
    LetAreasNotice(eye);
    return eye;
}

// With no room behind, it looks out from over the head.
void PutBehind(Object& eye, Object& character, float back) {
    const auto* animator = character.GetBelow<Animator>();
    const Object* head = animator ? animator->Bone(HumanBone::Head) : nullptr;
    // The offset turns with the character: a back of 3 puts the eye 2 metres up and 3 behind, a
    // back of 0 right above.
    eye.SetPosition(character.Position() + character.Rotation() * Vec3{0, kOverHead, -back});
    if (back > 0)
        eye.LookAt(head ? head->Position() : character.Position());
    else
        eye.SetRotation(character.Rotation() * Turned({kLooksDown, 0, 0}));
    auto& view = *eye.Get<CameraRotate>();
    view.OnTheSpot = back <= 0;
    // Less than 2 metres back, the eye may not sink below 1.4.
    view.Lowest = back < kToNextBench ? kOverBacks : CameraRotate::kKnees;
    eye.SetParent(&character);
    // Read after the parent is set, so the angles are relative to the character. A pitch of 40
    // degrees becomes 30, and any roll is dropped.
    const Vec3 angles = eye.LocalAngles();
    eye.SetLocalAngles({std::min(angles.x, kSteepest), angles.y, 0});
}

// The view that follows, to another one.
Routine GiveWay(Cameras& cameras) {
    // Both waits are needed: the frame lets the camera arrive, the 0.03 seconds give physics a
    // step to notice it. The reset then calls ShowView again, which brings back the view that
    // Follow has put off.
    co_await NextFrame(); // it gets there
    co_await Seconds(kNoticed);
    cameras.CameraStateReset();
}

} // namespace

// Areas notice the view that follows as it comes and goes: it has to be there before another one
// takes its place.
void Cameras::Follow(Object& character) {
    if (!m_CameraController)
        m_CameraController = Game::Instance().world.FindFirst<CameraController>();
    // For the character it already follows, only the state is set anew.
    const bool isNew = m_CameraController && m_CameraController->Character() != &character;
    if (isNew) m_CameraController->SetCharacter(&character);
    CameraStateReset();
    // The reset leaves the view from behind before it asks the situations, so if that view is on
    // now, one of them has just wanted it. It is taken back for a moment and GiveWay asks again.
    if (!isNew || !IsBehind()) return;
    CameraResetFromBehind();
    Start(GiveWay(*this));
}

// The order matters: the default state first, the state for an unusual size over it, then
// smoothing, which a change of state would replace. Situations come last so that their view wins.
// A limp body gets its neck anchor back at the end, as it was cleared above.
void Cameras::CameraStateReset() {
    const Object* character = System().m_Character.Get();
    if (!m_CameraController || !character) return;
    if (IsBehind()) CameraResetFromBehind();
    m_CameraController->SetAnchorNeck(false);
    m_CameraController->SetDefaultState(StateFor(*character));
    // A shrunken child would be a speck.
    if (const std::string_view state = StateForSize(*character); state != "Default")
        m_CameraController->ChangeState(state, true);
    ApplySmoothing();
    for (Situation* each : SituationsOf(*character)) each->ShowView(*this);
    if (auto* body = character->Get<RagdollGenerater>(); body && body->isRagDoll)
        m_CameraController->SetAnchorNeck(true);
}

// With the setting off, nothing is touched and the state's own smoothing stays.
void Cameras::ApplySmoothing() {
    const Settings& settings = SettingManager::Chosen();
    if (!m_CameraController || !settings.SmoothCamera) return;
    m_CameraController->SetMoveSmoothing(settings.SmoothCameraMove);
    m_CameraController->SetTurnSmoothing(settings.SmoothCameraTurn());
}

void Cameras::Advance() {
    const Settings& settings = SettingManager::Chosen();
    Input& input = Game::Instance().input;
    // A setting equal to its default constant gives a sensitivity of 1, twice as much gives 2.
    input.SetSensitivity("Mouse X", settings.CameraSpeedX / Settings::kCameraSpeedX);
    input.SetSensitivity("Mouse Y", settings.CameraSpeedY / Settings::kCameraSpeedY);
    // True only in the frame in which smoothing is switched off: the reset brings back the state's
    // own values, which ApplySmoothing would no longer change.
    if (std::exchange(isSmooth_, settings.SmoothCamera) && !isSmooth_) CameraStateReset();
    ApplySmoothing(); // every change of state, such as aiming, brings its own
    if (m_CameraController && m_CameraController->IsRunning()) fight_.Advance(*m_CameraController);
}

// The controller rests meanwhile, or both would move the same object. The component that looks is
// added once and then reused.
void Cameras::CameraChangeLookatTarget(Object& target) {
    if (!m_CameraController) return;
    m_CameraController->SetEnabled(false);
    Object& eye = *m_CameraController->object;
    auto* look = eye.Get<CameraLookAtTargetFreeze>();
    if (!look) look = &eye.Add<CameraLookAtTargetFreeze>();
    look->target = target;
    look->speed = 0.8f;
    // Worked out once, from how the target stands now; if it turns later, the offset stays.
    look->Zoom_offset = target.Rotation() * kBeforeTarget;
    look->SetEnabled(true);
}

// SeeFromBehind keeps the controller off while its view lasts, and enabling it here would undo
// half of that.
void Cameras::CameraReset() {
    if (!m_CameraController || IsBehind() || System().DriveModeNow()) return;
    m_CameraController->SetEnabled(true);
    if (auto* look = m_CameraController->object->Get<CameraLookAtTargetFreeze>())
        look->SetEnabled(false);
}

// The character turns, not the camera: before its face there may be a wall.
void Cameras::SeeFace() {
    auto* controller = System().m_Character->Get<CharacterController>();
    // With the camera's yaw at 30 the character turns to 210, straight towards the lens.
    if (m_CameraController && controller)
        controller->SetRotation(Turned({0, m_CameraController->Yaw + 180, 0}));
}

// Can be called again while already behind: the one camera is kept and just placed anew.
void Cameras::CameraChangeBehind(bool Zrotate, float back) {
    if (!m_CameraController || !System().m_Character) return;
    if (!m_CameraBehind) m_CameraBehind = MakeBehind();
    PutBehind(*m_CameraBehind, *System().m_Character, back);
    m_CameraBehind->Get<CameraRotate>()->Zrotate = Zrotate;
    SeeFromBehind(true);
}

// Lets go of the character, so that the unused camera no longer moves with it, and puts the status
// back to the main view.
void Cameras::CameraResetFromBehind() {
    if (!m_CameraController || !m_CameraBehind) return;
    SeeFromBehind(false);
    m_CameraBehind->SetParent(nullptr);
    if (System().m_CharacterStatus)
        System().m_CharacterStatus->m_CameraMode = CharacterStatus::CameraMode::Main;
}

// Needs both cameras. The following object stays active; only its controller and its Camera stop.
void Cameras::SeeFromBehind(bool on) {
    Object& following = *m_CameraController->object;
    m_CameraController->SetEnabled(!on);
    following.Get<Camera>()->SetEnabled(!on);
    m_CameraBehind->SetActive(on);
    following.tag = on ? "SubCamera" : "MainCamera";
    m_CameraBehind->tag = on ? "MainCamera" : "SubCamera";
}
