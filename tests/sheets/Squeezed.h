// What of the interface has too little room: texts made smaller than three quarters, cut, or longer
// than their cards, and controls that a thumb can hardly meet.
#pragma once

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Panels.h"
#include "engine/ui/Screen.h"

#include <cstdio>

// With all that is seen of it.
template <class W, class F> void ForEachSeen(ui::Widget& widget, F use) {
    // An inactive widget ends the walk here, so its children are passed over as well, even if they
    // are active themselves.
    if (!widget.active) return;
    if (auto* self = dynamic_cast<W*>(&widget)) use(*self);
    for (const auto& child : widget.Children()) ForEachSeen<W>(*child, use);
}

// Of lines of this size; one that can be broken may take two smaller ones.
inline float ShareOf(std::string_view text, float size, Vec2 room, bool wraps) {
    constexpr float kSmaller = 0.75f, kLine = 1.2f;
    // How much of its size the text may keep to fit the room on one line: 100 wide in a room of 80
    // gives 0.8. The 1 keeps an empty text from dividing by zero.
    const float one = room.x / std::max(ui::TextWidth(text, size), 1.f);
    if (one >= kSmaller) return one;
    const auto fits = [&](float smaller, size_t most) {
        const auto lines = ui::Wrap(text, size * smaller, room.x);
        // Counting lines is not enough: each is measured again, so a line still wider than the
        // room fails, with one unit of slack.
        return lines.size() <= most && std::ranges::all_of(lines, [&](std::string_view line) {
                   return ui::TextWidth(line, size * smaller) <= room.x + 1;
               });
    };
    // Whole lines that fit the height, with two units of slack; the cast drops the rest. Less than
    // one line still counts as one in the next step.
    const auto most = wraps ? size_t((room.y + 2) / (size * ui::theme.lineHeight)) : size_t(1);
    if (wraps && fits(1, std::max<size_t>(most, 1))) return 1;
    // Two lines at three quarters take 2 * 0.75 * 1.2 = 1.8 times the size: for size 20, the room
    // must be 36 high.
    const bool isHigh = 2 * size * kSmaller * kLine <= room.y;
    return !wraps && isHigh && fits(kSmaller, 2) ? kSmaller : one;
}

inline void TellSqueezed(const Game& game) {
    const auto tell = [](const ui::Widget& widget, const std::string& text, float share) {
        // A little below 0.75, so that a text which ShareOf gives exactly kSmaller is not told.
        if (share < 0.745f && !text.empty())
            std::printf("%3.0f%% %s: %s\n", share * 100, widget.name.c_str(), text.c_str());
    };
    for (Screen* screen : game.world.FindAll<Screen>()) {
        ui::Canvas& canvas = screen->Canvas();
        ForEachSeen<ui::Button>(canvas, [&](const ui::Button& b) {
            const Vec2 size = b.Area().Size() - Vec2{0, ui::theme.lip};
            const float icon = b.icon == ui::Icon::None ? 0 : 36;
            tell(b, b.label,
                 b.isTile ? ShareOf(b.label, ui::theme.small, {size.x - 12, 42}, true)
                          : ShareOf(b.label, ui::theme.body, size - Vec2{28 + icon, 0}, false));
        });
        ForEachSeen<ui::Text>(canvas, [&](ui::Text& t) {
            tell(t, t.text, ShareOf(t.text, t.ink.size, t.Area().Size(), true));
            const auto* card = t.Within<ui::Button>();
            if (card && t.Area().max.y > card->Area().max.y + 1)
                std::printf("beyond its card: %s\n", t.text.c_str());
        });
        // Areas are in units of the canvas, so the far edges are scaled to pixels before they meet
        // the size of the screen; the near ones need no scale, as zero is zero in both.
        const float scale = ui::PixelsPerUnit(game.layers.pixels, canvas.units);
        ForEachSeen<ui::Widget>(canvas, [&](const ui::Widget& w) {
            const ui::Rect area = w.Area();
            const bool isOut = area.min.x < -1 || area.min.y < -1 ||
                               area.max.x * scale > game.layers.pixels.x + 1 ||
                               area.max.y * scale > game.layers.pixels.y + 1;
            if (isOut && (w.TakesInput() || dynamic_cast<const ui::Text*>(&w)))
                std::printf("beyond the edge: %s\n", w.name.c_str());
        });
    }
}

inline void TellTiny(const Game& game) {
    constexpr float kThumb = 40; // pixels of 720
    for (Screen* screen : game.world.FindAll<Screen>())
        ForEachSeen<ui::Widget>(screen->Canvas(), [&](ui::Widget& w) {
            const ui::Rect area = game.layers.PixelsOf(w);
            // Brought to a screen 720 high: 60 pixels of 1080 count as 40.
            const Vec2 size = area.Size() * (720 / game.layers.pixels.y);
            if (w.TakesInput() && w.IsReachable() && std::min(size.x, size.y) < kThumb - 0.5f)
                std::printf("%3.0f x %.0f %s\n", size.x, size.y, w.name.c_str());
        });
}
