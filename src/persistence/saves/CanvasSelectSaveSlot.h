// Asks into which slot the game is saved. Choosing one changes nothing until it is saved there.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasSelectSaveSlot : public CanvasOf<CanvasSelectSaveSlot> {
public:
    static CanvasSelectSaveSlot& AddTo(Object& parent); // the button "Save" shows it

    void Show(); // pauses the game, which goes on when it closes

private:
    void Build(ui::Canvas& canvas) override;
    void BuildChoice(ui::Canvas& canvas);
    void BuildQuestion(ui::Canvas& canvas);
    void Confirm();
    void Ask(bool asks);
    void Save();
    void Back();

    int target_ = 0;
    bool asks_ = false; // whether another game is to be replaced
};
