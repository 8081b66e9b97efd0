// How many of its things a mission has gathered so far.
#pragma once

#include "core/hud/HudCanvas.h"

class CollectionManager : public HudCanvas<CollectionManager> {
public:
    // The title is the key of a text. Once it is up, the number shakes.
    void Show(const std::string& title, int num, int max);
    void Hide() { Close(); }

private:
    void Lay(ui::Widget& sheet) override;
    void Fill() override;

    std::string title_;
    int num_ = 0, max_ = 0;
    float shake_ = 0; // 1 at its start, 0 at rest
    Ref<ui::Panel> card_;
    Ref<ui::Text> titletxt_, numtxt_, maxtxt_;
};
