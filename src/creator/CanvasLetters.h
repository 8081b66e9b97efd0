// Letters to press, for a name that is given without a keyboard. They are added to the name that
// stands there; who goes back keeps that one.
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
    void Erase();
    void Take(); // the name as it is written now
    void ChangeKana();

    Ref<NameField> field_;
    std::string written_;
    bool isKatakana_ = false;
};
