// Asks into which slot the game is saved. Choosing one changes nothing until it is saved there.
#pragma once

#include "core/menus/MenuWindowOf.h"

class CanvasSelectSaveSlot : public MenuWindowOf<CanvasSelectSaveSlot> {
public:
    void Show(Action onBack, Action onSaved = {}); // after a save the game goes on

private:
    void Build(ui::Canvas& canvas) override;
    void Confirm(); // where another game would be replaced, after a question
    void Save();

    Action onSaved_;
    int target_ = 0;
};
