// The player's own cars: each comes home, as good as new.
#pragma once

#include "core/menus/MenuWindowOf.h"

class CanvasMyCars : public MenuWindowOf<CanvasMyCars> {
public:
    static bool HasCars();

private:
    void Build(ui::Canvas& canvas) override;
};
