/*
 * Puts a tube over the screen and the camera into its Scope state while the holder aims. Each
 * frame works out anew whether the scope is looked through, and Show acts only when that differs
 * from whether tube_ exists, so the camera state and the tube change together.
 */
#include "kit/characters/items/Scope.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/ui/Screen.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/items/ItemHandler.h"

namespace {

constexpr float kLens = 250, kRim = 14, kAll = 1500; // units of the screen
constexpr float kHair = 1.5f, kGap = 20;

struct Tube : ui::Widget {
    using Widget::Widget;
    void Draw(ui::Painter& p) override {
        const Vec2 middle = Area().Center();
        const auto ring = [&](float radius, float width, ui::Color color) {
            p.Frame(ui::Around(middle, radius + width), radius + width, color, width);
        };
        ring(kLens + kRim / 2, kAll, ui::theme.ink);
        // Ink reaches from 257 to 1757 units off the middle and the rim from 250 to 264, so the
        // rim comes second and covers the ink's inner edge.
        ring(kLens, kRim, ui::theme.blue.top);
        for (const Vec2 way : {Vec2{1, 0}, Vec2{-1, 0}, Vec2{0, 1}, Vec2{0, -1}}) {
            // Two of the four ways are negative, so min and max put the corners in order. The
            // growth goes across the hair, 1.5 units to each side.
            const Vec2 from = middle + way * kGap, to = middle + way * kLens;
            p.Box(ui::Rect{{std::min(from.x, to.x), std::min(from.y, to.y)},
                           {std::max(from.x, to.x), std::max(from.y, to.y)}}
                      .Grown(std::abs(way.y) * kHair, std::abs(way.x) * kHair),
                  0, ui::theme.ink);
        }
    }
};

void BuildTube(Screen& screen) {
    screen.Canvas().order = -10; // behind all else
    screen.Canvas().Add<Tube>(ui::Place{.size = {0, 0}});
}

CameraController* ViewOf(const Object& character) {
    auto* view = Game::Instance().world.FindFirst<CameraController>();
    // Null when the camera follows somebody else, so that another's aiming does not change this
    // view.
    return view && view->Character() == &character ? view : nullptr;
}

} // namespace

bool Scope::IsLookedThrough() const {
    const auto* hands = object->GetAbove<ItemHandler>();
    if (!hands || !hands->IsAiming()) return false;
    const CameraController* view = ViewOf(*hands->object);
    return view && view->IsRunning() && !view->PoseModeCamera;
}

void Scope::Frame() { Show(IsLookedThrough()); }

void Scope::Show(bool on) {
    if (on == bool(tube_)) return;
    if (auto* view = Game::Instance().world.FindFirst<CameraController>())
        view->ChangeState("Scope", on);
    if (!on) return tube_->Destroy();
    tube_ = Game::Instance().world.Add("Scope");
    tube_->Add<Screen>([](Screen& screen) { screen.Build = BuildTube; });
}
