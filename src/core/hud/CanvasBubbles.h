// Draws the speech bubbles, and the name of whom the player can talk to. Bubbles belong to the
// scene, so they stay when the interface is hidden.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "core/messages/Bubbles.h"

namespace ui {
struct Bubble;
struct Text;
} // namespace ui

class CanvasBubbles : public CanvasOf<CanvasBubbles> {
public:
    static constexpr int kOrder = 1000; // after the cameras have moved

    void LateFrame() override;

private:
    void Build(ui::Canvas& canvas) override;
    void ShowPartner(std::vector<ui::Rect>& taken, bool isInFight);
    void ShowSeat(std::vector<ui::Rect>& taken);
    struct Mark {
        Ref<ui::Text> text;
        Vec2 shift; // out of the way of the others
    };
    static float Pin(Mark& mark, Vec3 place, float right, std::vector<ui::Rect>& taken);
    void Put(size_t index, Vec2 tip, std::vector<ui::Rect>& taken);

    std::array<Ref<ui::Bubble>, Bubbles::kCount> shown_;
    std::array<Vec2, Bubbles::kCount> shifts_{}; // out of the way of the others
    std::vector<ui::Rect> inFront_;              // cards, keys, windows: bubbles make room for all
    Mark partner_, seat_;
};
