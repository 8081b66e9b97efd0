/*
 * Compares the language with the last one seen, and rebuilds the screen when it differs and
 * nothing is held.
 */
#include "persistence/texts/LocalizeUI.h"

#include "engine/ui/Screen.h"
#include "persistence/texts/Localize.h"

void LocalizeUI::Created() { isJapanese_ = Localize::IsJapanese(); }

void LocalizeUI::Frame() {
    const bool isJapanese = Localize::IsJapanese();
    // A change or a Refresh stays noted while the screen is held.
    isStale_ |= std::exchange(isJapanese_, isJapanese) != isJapanese;
    auto& screen = *object->Get<Screen>();
    if (!isStale_ || screen.IsHeld()) return; // nothing vanishes from under a finger
    isStale_ = false;
    screen.Rebuild();
}
