// The town beside the studio's panels: a click there chooses the prop, and a drag looks around as
// always.
#pragma once

#include "engine/ui/Controls.h"

class PropPicker : public ui::Control {
public:
    PropPicker() : Control({.size = {0, 0}}) {}
    bool TakesFocus() const override { return false; }
    ui::Rect Covers() const override { return {}; } // speech bubbles belong there
    void Hold(Vec2 at) override;
    void Drag(Vec2 at) override;
    void Release(bool isInside) override;

protected:
    void LayChildren() override;

private:
    void Choose() const;

    Vec2 from_, last_;
};
