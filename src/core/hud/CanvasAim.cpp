#include "core/hud/CanvasAim.h"

#include "kit/characters/items/ItemHandler.h"

using namespace ui;

namespace {

constexpr float kRing = 26, kDot = 5, kEdge = 1.5f; // units

// Seen before a white wall and at night.
struct Ring : Widget {
    using Widget::Widget;
    void Draw(Painter& p) override {
        const Vec2 middle = area_.Center();
        const auto around = [&](float size) {
            return Rect{middle - Vec2{size, size} / 2, middle + Vec2{size, size} / 2};
        };
        p.Frame(around(kRing), kRing / 2, theme.ink, 2 * kEdge + 2);
        p.Frame(around(kRing - 2 * kEdge), kRing / 2 - kEdge, theme.white, 2);
        p.Box(around(kDot + 2 * kEdge), kDot / 2 + kEdge, theme.ink);
        p.Box(around(kDot), kDot / 2, theme.white);
    }
};

} // namespace

void CanvasAim::Lay(Widget& sheet) {
    ring_ = Named("aim", sheet.Add<Ring>(Place{kCenter, {}, {kRing, kRing}}));
}

void CanvasAim::Fill() {
    const Object* player = System().m_Character.Get();
    const auto* hands = player ? player->Get<ItemHandler>() : nullptr;
    ring_->active = hands && hands->IsAiming();
}
