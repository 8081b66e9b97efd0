// Builds the screen of its object anew when the language has changed.
#pragma once

#include "engine/objects/Object.h"

class LocalizeUI : public ComponentOf<LocalizeUI> {
public:
    static constexpr int kOrder = -900; // before those who fill the widgets

    void Refresh() { isStale_ = true; } // not at once: a handler of a widget may ask for it

    void Created() override;
    void Enabled() override { Frame(); }
    void Frame() override;

private:
    bool isJapanese_ = false, isStale_ = false;
};
