/*
 * Shows a ring with a dot in the middle of the screen while the player aims, and the rounds of the
 * item in hand near it. Lay makes both widgets and has to come before Fill, which switches them on
 * or off and sets the text from what the player holds at that moment.
 */
#include "core/hud/CanvasAim.h"

#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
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
        // Ink goes down before white, or it would cover it. Its width leaves kEdge on either side
        // of the white: 1.5 + 2 + 1.5 = 5.
        p.Frame(around(kRing), kRing / 2, theme.ink, 2 * kEdge + 2);
        p.Frame(around(kRing - 2 * kEdge), kRing / 2 - kEdge, theme.white, 2);
        p.Box(around(kDot + 2 * kEdge), kDot / 2 + kEdge, theme.ink);
        p.Box(around(kDot), kDot / 2, theme.white);
    }
};

std::string RoundsOf(const Inventory& inventory) {
    const Item* item = inventory.GetCurrentItem();
    if (!item || !item->m_ItemType->ammunition) return {};
    // Six loaded and 18 others give "6 / 18". It is the sum of both that is compared with
    // kEndless, and then no numbers are shown.
    const int loaded = inventory.GetItemCount(*item->m_ItemType, true);
    const int others = inventory.GetItemCount(*item->m_ItemType, false);
    if (loaded + others == Inventory::kEndless) return {};
    return std::to_string(loaded) + " / " + std::to_string(others);
}

} // namespace

void CanvasAim::Lay(Widget& sheet) {
    ring_ = Named("aim", sheet.Add<Ring>(Place{kCenter, {}, {kRing, kRing}}));
    rounds_ = Named("rounds", sheet.Add<Text>(Place{kCenter, {0, -34}, {kFit, kFit}}, "",
                                              Outlined(theme.body)));
}

void CanvasAim::Fill() {
    const Object* player = System().m_Character.Get();
    const auto* hands = player ? player->Get<ItemHandler>() : nullptr;
    const auto* inventory = player ? player->Get<Inventory>() : nullptr;
    ring_->active = hands && hands->IsAiming();
    rounds_->active = ring_->active && inventory;
    if (rounds_->active) rounds_->text = RoundsOf(*inventory);
}
