// All trophies, and how to win them.
#pragma once

#include "core/menus/MenuWindowOf.h"

class CanvasTrophyManager : public MenuWindowOf<CanvasTrophyManager> {
public:
    void Enabled() override;

private:
    void Build(ui::Canvas& canvas) override;
};
