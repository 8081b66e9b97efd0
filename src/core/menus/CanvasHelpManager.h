// How to play, page by page, with the keys of the device in the player's hands.
#pragma once

#include "core/menus/MenuWindowOf.h"

class CanvasHelpManager : public MenuWindowOf<CanvasHelpManager> {
public:
    int NowPage = 0; // also when it opens again

    void NextPage() { Turn(1); }
    void PrevPage() { Turn(-1); }

private:
    void Build(ui::Canvas& canvas) override;
    void AddPages(ui::Widget& to);
    void Turn(int pages); // round and round
};
