// Letters to press, for a name that is given without a keyboard.
#pragma once

#include "core/canvas/CanvasOf.h"

struct NameField;

class CanvasLetters : public CanvasOf<CanvasLetters> {
public:
    void Show(NameField& field);

private:
    void Build(ui::Canvas& canvas) override;
    void Type(const std::string& letter);

    Ref<NameField> field_;
};
