/*
 * Decides whether a press on the view looks around or chooses a prop. Hold notes where the press
 * began, Drag passes each movement on to the look axes, and Release compares the last point with
 * the first. If the two lie close together, Choose sends a ray from the main camera and selects
 * the nearest prop it meets.
 */
#include "editor/props/PropPicker.h"

#include "core/canvas/Windows.h"
#include "editor/props/PlacedProps.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "kit/models/Extent.h"

#include <limits>
#include <utility>

namespace {

// How far it is to the box around a prop; a sign has no depth of its own. One that the eye is in
// hides nothing.
std::optional<float> Reach(const Object& prop, const Camera::Ray& ray) {
    // A flat prop with both faces at 0 gets a box from -0.03 to 0.03. Without the margin its entry
    // and exit would coincide, and enters < leaves would fail.
    constexpr float kMargin = 0.03f; // metres
    // The ray is turned into the prop's own space, so the box can be tested axis by axis however
    // the prop is rotated.
    const Quat back = Inverse(prop.Rotation());
    const Vec3 eye = back * (ray.from - prop.Position()), way = back * ray.direction;
    const Bounds bare = OwnSpaceOf(prop), box{bare.lo - Vec3{kMargin}, bare.hi + Vec3{kMargin}};
    // Starting at 0 is what rules out a box around or behind the eye, since enters then never
    // rises above 0. A box that begins 2 m ahead and ends at 3 m gives 2.
    float enters = 0, leaves = std::numeric_limits<float>::max();
    for (const size_t axis : {0, 1, 2}) {
        // A ray parallel to the faces divides by zero: between them the infinities have opposite
        // signs and limit nothing, outside they share a sign and the box is missed.
        const float a = (box.lo[axis] - eye[axis]) / way[axis];
        const float b = (box.hi[axis] - eye[axis]) / way[axis];
        enters = std::max(enters, std::min(a, b));
        leaves = std::min(leaves, std::max(a, b));
    }
    return enters > 0 && enters < leaves ? std::optional(enters) : std::nullopt;
}

float Scale() { return ui::PixelsPerUnit(Game::Instance().layers.pixels); }

} // namespace

void PropPicker::Hold(Vec2 at) {
    from_ = last_ = at;
    if (Game::Instance().layers.typing) Within<ui::Canvas>()->focus = {};
}

void PropPicker::Drag(Vec2 at) {
    Game& game = Game::Instance();
    const bool isTouch = game.layers.device == ui::Device::Touch;
    // The mouse's way is turned from units into pixels, a finger's stays in units. Storing the new
    // point in the same step makes each call pass on just the latest stretch.
    const Vec2 way = (at - std::exchange(last_, at)) * (isTouch ? 1 : Scale());
    game.input.Move(isTouch ? "Touch X" : "Mouse X", way.x);
    game.input.Move(isTouch ? "Touch Y" : "Mouse Y", -way.y);
}

void PropPicker::Release(bool) {
    constexpr float kStill = 6; // units
    // The straight distance counts, not the path: whoever drags far and comes back to within 6
    // units still chooses.
    if (Length(last_ - from_) < kStill) Choose();
}

// Between the tabs above and the buttons below.
void PropPicker::LayChildren() {
    area_.min.y += 76;
    area_.max.y -= 90;
}

void PropPicker::Choose() const {
    PlacedProps& placed = *PlacedProps::Instance();
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera || placed.itemParentType != ItemParentType::Props) return;
    const Camera::Ray ray = camera->RayThrough(last_ * Scale());
    const auto& props = placed.PropslistObjs;
    float nearest = std::numeric_limits<float>::max();
    int chosen = -1;
    // Empty entries are skipped, and of two props equally far the earlier one wins.
    for (size_t i = 0; i < props.size(); ++i)
        if (const auto reach = props[i] ? Reach(*props[i], ray) : std::nullopt;
            reach && *reach < nearest)
            nearest = *reach, chosen = int(i);
    if (chosen >= 0) PlayButtonSound(), placed.SetSelectedProps(chosen);
}
