/*
 * Turns the stick and buttons into a wanted velocity for the mover in each frame, and turns the
 * figure that way at a limited rate.
 */
#include "kit/characters/PlayerControl.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/characters/CapsuleMover.h"

void PlayerControl::Frame() {
    auto* mover = object->Get<CapsuleMover>();
    if (!mover) return;
    const Input& input = Game::Instance().input;
    const Vec3 way = WantedWay();
    const float push = Length(way);
    // A stick that is pushed halfway walks.
    const float speed = input.IsDown("Boost") ? SprintSpeed : push > 0.6f ? RunSpeed : WalkSpeed;
    // Dividing by the push leaves only the direction: a push of 0.4 walks at the full 1.5, not at
    // 0.6. Below 0.05 the figure stands and keeps its heading.
    mover->Want = push > 0.05f ? way * (speed / push) : Vec3{};
    if (input.WasPressed("Jump")) mover->Jump();
    if (push > 0.05f) TurnTowards(way);
}

Vec3 PlayerControl::WantedWay() const {
    const Game& game = Game::Instance();
    Vec3 stick{game.input.Axis("Horizontal"), 0, game.input.Axis("Vertical")};
    // A corner (1, 1) is 1.41 long and would count as more than a full push; shorter ones keep
    // their length.
    if (Length(stick) > 1) stick = Normalize(stick);
    const Camera* camera = game.visibility.Main();
    return camera ? Turned({0, camera->object->Angles().y, 0}) * stick : stick;
}

void PlayerControl::TurnTowards(Vec3 way) {
    const float now = object->Angles().y, wanted = std::atan2(way.x, way.z) * 180 / kPi;
    const float most = TurnSpeed * Game::Instance().time.Delta;
    // Wrapped, the turn from 170 to -170 degrees is 20, not -340. A frame of 0.02 seconds allows
    // 12 of them.
    object->SetAngles({0, now + std::clamp(WrappedAngle(wanted - now), -most, most), 0});
}
