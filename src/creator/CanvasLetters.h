// Letters to press, for a name that is given without a keyboard.
#pragma once

#include "core/canvas/CanvasOf.h"

namespace ui {
struct TextField;
}

class CanvasLetters : public CanvasOf<CanvasLetters> {
public:
    void Show(ui::TextField& field);

private:
    void Build(ui::Canvas& canvas) override;
    void Type(const std::string& letter);

    Ref<ui::TextField> field_;
};
