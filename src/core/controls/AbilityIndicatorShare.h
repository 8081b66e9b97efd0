// The prompt that all spots and abilities share: the action's key, and what it does.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "engine/ui/Panels.h"

class AbilityIndicatorShare : public CanvasOf<AbilityIndicatorShare> {
public:
    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;

    Ref<ui::Prompt> prompt_;
};
