// With keys or a gamepad there are no buttons on the screen, only what can be done just now.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "engine/ui/Panels.h"

#include <optional>

class KeyHints : public CanvasOf<KeyHints> {
public:
    void Frame() override;
    std::optional<ui::Rect> Covered() const; // by those that are shown

private:
    void Build(ui::Canvas& canvas) override;

    Ref<ui::Stack> list_;
};
