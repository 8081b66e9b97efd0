#include "persistence/texts/LocalizeUI.h"

#include "engine/ui/Screen.h"
#include "persistence/texts/Localize.h"

void LocalizeUI::Created() { isJapanese_ = Localize::IsJapanese(); }

void LocalizeUI::Frame() {
    const bool isSame =
        std::exchange(isJapanese_, Localize::IsJapanese()) == Localize::IsJapanese();
    if (std::exchange(isStale_, false) || !isSame) object->Get<Screen>()->Rebuild();
}
