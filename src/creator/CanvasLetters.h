// Letters to press, for a name that is given without a keyboard.
#pragma once

#include "core/canvas/CanvasOf.h"

struct NameField;

class CanvasLetters : public CanvasOf<CanvasLetters> {
public:
    void Show(NameField& field);

private:
    void Build(ui::Canvas& canvas) override;
    void AddLetters(ui::Widget& to);
    void Type(const std::string& letter);
    void ChangeKana();

    Ref<NameField> field_;
    bool isKatakana_ = false;
};
