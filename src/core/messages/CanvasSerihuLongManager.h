// A long text in a window of its own. What went wrong, the player can send to the makers.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasSerihuLongManager : public CanvasOf<CanvasSerihuLongManager> {
public:
    void Show(const std::string& Name, const std::string& txt, bool /*VisibleCopyButton*/) {
        Sname = Name, Schat = txt;
    }

    std::string Sname, Schat; // title and text

private:
    void Build(ui::Canvas&) override {}
};
