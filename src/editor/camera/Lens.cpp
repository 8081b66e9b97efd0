#include "editor/camera/Lens.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "kit/characters/camera/CameraController.h"

namespace {

constexpr Vec3 kEyes{-0.3f, 0, 4}; // from the usual place
constexpr float kEyeHeight = 0.6f;
constexpr float kPace = 1.5f; // metres a second

CameraController& View() { return *System().cameras->m_CameraController; }

} // namespace

void MoveLens(Vec3 by) {
    View().AddCameraOffset({by.x, 0, by.z});
    View().AddCameraVerticalOffset(by.y);
    View().PoseModeCamera = true;
}

void ResetDistanceCamera() {
    View().PoseModeCamera = false;
    System().cameras->CameraStateReset();
}

void SetCameraPresetFPS() {
    ResetDistanceCamera();
    View().AddCameraOffset(kEyes);
    View().SetCameraVerticalOffset(kEyeHeight);
    View().PoseModeCamera = true;
}

void WalkWithLens() {
    const Game& game = Game::Instance();
    const Vec3 way{game.input.Axis("Horizontal"), 0, game.input.Axis("Vertical")};
    if (Length(way) > 0) MoveLens(way * (kPace * game.time.RealDelta));
}
