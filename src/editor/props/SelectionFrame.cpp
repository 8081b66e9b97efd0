/*
 * Draws the corners of a box around the chosen thing and a bouncing pin above it. The eight
 * corners are first brought to the screen, and only if all lie beyond the camera's near plane is
 * anything drawn.
 */
#include "editor/props/SelectionFrame.h"

#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "kit/models/Extent.h"

#include <array>
#include <cmath>

using namespace ui;

namespace {

constexpr float kCorner = 0.22f; // of an edge's length
constexpr float kMargin = 0.03f; // metres
constexpr float kBounce = 4;     // units
// The index holds the signs as bits: 1 for x, 2 for y, 4 for z. Draw relies on this order.
constexpr Vec3 kCorners[] = {{-1, -1, -1}, {1, -1, -1}, {-1, 1, -1}, {1, 1, -1},
                             {-1, -1, 1},  {1, -1, 1},  {-1, 1, 1},  {1, 1, 1}};

} // namespace

void SelectionFrame::Draw(Painter& p) {
    const Object* thing = chosen();
    const Camera* camera = Game::Instance().visibility.Main();
    if (!thing || !camera) return;
    const float scale = PixelsPerUnit(Game::Instance().layers.pixels);
    const Bounds box = OwnSpaceOf(*thing);
    std::array<Vec3, 8> corners;
    Vec2 top{0, 1e9f};
    for (size_t i = 0; i < 8; ++i) {
        const Vec3 corner = box.Center() + (box.Half() + kMargin) * kCorners[i];
        corners[i] = camera->ScreenPoint(thing->Position() + thing->Rotation() * corner);
        // Leaves before Clip, so no clipping is left open.
        if (corners[i].z <= camera->Near) return; // one stands in it
    }
    const auto place = [&](Vec3 at) { return Vec2{at.x, at.y} / scale; };
    p.Clip(area_);
    for (size_t i = 0; i < 8; ++i) {
        if (place(corners[i]).y < top.y) top = place(corners[i]);
        // Flipping one bit gives the neighbour along an edge: corner 0 has 1, 2 and 4. Each edge
        // is met from both ends, 22% each, so its middle 56% stays open.
        for (const size_t axis : {1, 2, 4}) {
            const Vec2 from = place(corners[i]), to = place(corners[i ^ axis]);
            const Vec2 end = from + (to - from) * kCorner;
            // The wider white line goes first and remains as a rim around the pink one.
            p.Line(from, end, theme.white, 6);
            p.Line(from, end, theme.pink.bottom, 3);
        }
    }
    // Corners 2, 3, 6 and 7 have y = 1, the box's upper face. Their middle gives the pin's x, the
    // highest corner on the screen its height.
    const Vec2 above = place((corners[2] + corners[3] + corners[6] + corners[7]) / 4);
    const float bounce = kBounce * std::sin(time_ * 4);
    p.Sign(Icon::Pin, {above.x, top.y - 22 + bounce}, 34, theme.pink.bottom, theme.white);
    p.Unclip();
}
