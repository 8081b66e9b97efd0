// Asks into which slot the game is saved. Choosing one changes nothing until it is saved there.
#pragma once

#include "core/menus/MenuWindowOf.h"

class CanvasSelectSaveSlot : public MenuWindowOf<CanvasSelectSaveSlot> {
public:
    void Show(Action onBack); // after a save the game goes on

private:
    void Build(ui::Canvas& canvas) override;
    void BuildChoice(ui::Canvas& canvas);
    void BuildQuestion(ui::Canvas& canvas);
    void Confirm();
    void Ask(bool asks);
    void Save();

    int target_ = 0;
    bool asks_ = false; // whether another game is to be replaced
};
