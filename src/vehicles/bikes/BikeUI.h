// A motorbike's gear, revs and boost beside its speed, for those who practise: a scene that wants
// it opens one.
#pragma once

#include "core/canvas/CanvasOf.h"

class BikeUI : public CanvasOf<BikeUI> {
public:
    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;

    Ref<ui::Widget> tachometer_;
};
