// What a player can press just now: in the window in front, else in the studio's panels.
#pragma once

#include "editor/CanvasCharaEditManager.h"
#include "editor/looks/ColorPanel.h"
#include "editor/materials/PaintPanel.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Screen.h"

// The pointers lead into the live canvases, so use them before those widgets are destroyed. An
// open window hides the panels: what lies behind it is not listed.
inline std::vector<ui::Widget*> Reachable(const Game& game) {
    std::vector<ui::Widget*> found;
    const auto look = [&](ui::Canvas& canvas) {
        canvas.ForEach([&](ui::Widget& w) {
            if (w.TakesInput() && w.IsReachable()) found.push_back(&w);
        });
    };
    // A panel counts if its manager exists and its object is active; null is passed over.
    const auto lookAt = [&](const Component* panel) {
        if (panel && panel->object->IsActive()) look(panel->object->Get<Screen>()->Canvas());
    };
    if (ui::Canvas* front = game.layers.Front()) {
        look(*front);
    } else {
        lookAt(CanvasCharaEditManager::Instance());
        lookAt(ColorPanel::Instance());
        lookAt(PaintPanel::Instance());
    }
    return found;
}
