/*
 * Takes the camera away from its usual place and remembers how to bring it back. Move and
 * SetCameraPresetFPS place the view and mark it with isPlaced_, while GoBehindPlayer clears all
 * the state at once. Frame picks one job at a time: walking while the studio is frozen, then
 * undoing that walk, and otherwise staying in the eyes.
 */
#include "editor/camera/Lens.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "kit/characters/camera/CameraController.h"
#include "persistence/texts/Localize.h"

#include <utility>

namespace {

constexpr float kPace = 1.5f;        // metres a second
constexpr float kBeforeFace = 0.15f; // metres from the middle of an adult
constexpr float kCalm = 0.5f;        // seconds: steps do not shake the view

CameraController& View() { return *System().cameras->m_CameraController; }

float EyeHeight() { // above the feet
    const CharacterStatus& who = *System().m_CharacterStatus;
    // A figure without eyes is measured by its head.
    const Object& eye = who.eyes ? *who.eyes : *who.Headtrm;
    return eye.Position().y - who.object->Position().y;
}

bool ShowsPlayer() {
    const auto& eye = *System().cameras->m_CameraController->object->Get<Camera>();
    const Vec3 head = eye.ScreenPoint(System().m_CharacterStatus->Headtrm->Position());
    const Vec2 picture = eye.Pixels();
    return head.z > 0 && head.x > 0 && head.x < picture.x && head.y > 0 && head.y < picture.y;
}

} // namespace

void Lens::Move(Vec3 by) {
    View().AddCameraOffset({by.x, 0, by.z});
    View().AddCameraVerticalOffset(by.y);
    View().PoseModeCamera = isPlaced_ = true;
    // A step ends the view through the eyes, or StayInEyes would go on placing the lens at the
    // next frames. The notice of StayInTown may also show again.
    isInEyes_ = isTold_ = false;
}

void Lens::StayInTown() {
    constexpr float kToldFor = 5; // seconds
    if (!isPlaced_) return;
    // The view through the eyes is left out of this test, as the player's own head is not expected
    // in that picture.
    if (!isInEyes_ && View().IsEnabled() && !ShowsPlayer()) return GoBehindPlayer();
    // The exchange returns the old value, so the notice shows once for each placing.
    if (std::exchange(isTold_, true)) return;
    CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("edit.camera.stays"), kToldFor);
}

void Lens::ResetDistanceCamera() {
    GoBehindPlayer();
    const CanvasCharaEditManager& studio = *CanvasCharaEditManager::Instance();
    // The anchor is set after the reset, so that the view goes to the edited character when that
    // is not the player.
    if (studio.IsOpen() && !studio.NowPlayer) View().SetAnchor(studio.EditChara.Get());
}

void Lens::GoBehindPlayer() {
    View().PoseModeCamera = isPlaced_ = isOnItsWay_ = isInEyes_ = isTold_ = false;
    walked_ = {};
    System().cameras->CameraStateReset();
}

void Lens::SetCameraPresetFPS() {
    GoBehindPlayer();
    const Object& player = *System().m_Character;
    if (!View().IsEnabled()) return;
    // Starting from the present height leaves the blend in StayInEyes nothing to catch up with.
    eyeHeight_ = EyeHeight();
    StayInEyes();
    View().ImmediatePosition(player.Rotation()); // who faced the lens looks away
    View().PoseModeCamera = isPlaced_ = isInEyes_ = true;
}

void Lens::Frame() {
    if (CanvasCharaEditManager::Instance()->IsFrozen())
        Walk();
    else if (isOnItsWay_)
        ComeBack();
    else if (isInEyes_)
        StayInEyes();
}

// Also on a horse, in a chair, and when another character is played.
void Lens::StayInEyes() {
    const Object& player = *System().m_Character;
    eyeHeight_ = Blend(eyeHeight_, EyeHeight(), Covered(Game::Instance().time.Delta, kCalm));
    // The distance grows with the figure: at a scale of 0.5 the lens stands 0.15 * 0.5 = 0.075
    // metres ahead.
    View().LookAheadFrom(player.Position().y + eyeHeight_, kBeforeFace * player.WorldScale().y);
}

void Lens::Walk() {
    const Game& game = Game::Instance();
    const Vec3 way{game.input.Axis("Horizontal"), 0, game.input.Axis("Vertical")};
    if (Length(way) == 0 || game.time.Scale > 0) return; // a change is seen: people move
    const Vec3 before = View().ActiveState().m_CameraOffset;
    // Game time stands still here, so real time sets the pace: a frame of 0.02 seconds moves the
    // lens 1.5 * 0.02 = 0.03 metres.
    View().AddCameraOffset(way * (kPace * game.time.RealDelta));
    View().PoseModeCamera = isOnItsWay_ = true;
    // Adds up how far the offset really changed, not what was asked for, so that ComeBack
    // subtracts just that.
    walked_ += View().ActiveState().m_CameraOffset - before;
}

void Lens::ComeBack() {
    // Without a placed view a full reset will do. With one, only the walk is taken back and the
    // placing stays.
    if (!isPlaced_) return ResetDistanceCamera();
    View().AddCameraOffset(-walked_);
    walked_ = {};
    isOnItsWay_ = false;
}
