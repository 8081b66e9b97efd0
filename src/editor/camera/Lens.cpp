#include "editor/camera/Lens.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "editor/CanvasCharaEditManager.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "kit/characters/camera/CameraController.h"

namespace {

constexpr Vec3 kEyes{-0.3f, 0, 4}; // from the usual place
constexpr float kEyeHeight = 0.6f;
constexpr float kPace = 1.5f; // metres a second

CameraController& View() { return *System().cameras->m_CameraController; }

} // namespace

void Lens::Move(Vec3 by) {
    View().AddCameraOffset({by.x, 0, by.z});
    View().AddCameraVerticalOffset(by.y);
    View().PoseModeCamera = isPlaced_ = true;
}

void Lens::ResetDistanceCamera() {
    View().PoseModeCamera = isPlaced_ = isOnItsWay_ = false;
    walked_ = {};
    System().cameras->CameraStateReset();
}

void Lens::SetCameraPresetFPS() {
    ResetDistanceCamera();
    View().AddCameraOffset(kEyes);
    View().SetCameraVerticalOffset(kEyeHeight);
    View().ImmediatePosition(System().m_Character->Rotation()); // who faced the lens looks away
    View().PoseModeCamera = isPlaced_ = true;
}

void Lens::Frame() {
    if (CanvasCharaEditManager::Instance()->IsFrozen())
        Walk();
    else if (isOnItsWay_)
        ComeBack();
}

void Lens::Walk() {
    const Game& game = Game::Instance();
    const Vec3 way{game.input.Axis("Horizontal"), 0, game.input.Axis("Vertical")};
    if (Length(way) == 0 || game.time.Scale > 0) return; // a change is seen: people move
    const Vec3 before = View().ActiveState().m_CameraOffset;
    View().AddCameraOffset(way * (kPace * game.time.RealDelta));
    View().PoseModeCamera = isOnItsWay_ = true;
    walked_ += View().ActiveState().m_CameraOffset - before;
}

void Lens::ComeBack() {
    if (!isPlaced_) return ResetDistanceCamera();
    View().AddCameraOffset(-walked_);
    walked_ = {};
    isOnItsWay_ = false;
}
