// Draws the speech bubbles. They belong to the scene, so they stay when the interface is hidden.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "core/messages/Bubbles.h"

namespace ui {
struct Bubble;
}

class CanvasBubbles : public CanvasOf<CanvasBubbles> {
public:
    static constexpr int kOrder = 1000; // after the cameras have moved

    void LateFrame() override;

private:
    void Build(ui::Canvas& canvas) override;
    void Put(size_t index, Vec2 tip, std::vector<ui::Rect>& taken);

    std::array<Ref<ui::Bubble>, Bubbles::kCount> shown_;
    std::array<float, Bubbles::kCount> lifts_{}; // out of the way of the others
};
