/*
 * Turns the object to the camera late in each frame, and at once when it comes into view, so that
 * it is not first seen askew. If no direction remains, it keeps the last.
 */
#include "world/movers/BillBoard.h"

#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

void BillBoard::Seen() {
    SetEnabled(true);
    LateFrame();
}

void BillBoard::LateFrame() {
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera) return;
    const Vec3 to = camera->object->Position() - object->Position();
    const Vec3 way{XFixed ? 0 : to.x, YFixed ? 0 : to.y, ZFixed ? 0 : to.z};
    if (way != Vec3{}) object->SetRotation(Facing(way));
}
