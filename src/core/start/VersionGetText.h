// The game's version, small in a corner of the screen.
#pragma once

#include "core/Version.h"
#include "engine/ui/Panels.h"
#include "persistence/texts/Localize.h"

struct VersionGetText : ui::Text {
    VersionGetText()
        : Text({ui::kBottomRight, {-16, 6}}, Localize::FindKey("版本：") + kVersion,
               ui::Outlined(ui::theme.small)) {}

    // Windows name their keys in the same corner.
    void Update(float) override { opacity = Within<ui::Canvas>()->isCovered ? 0 : 1; }
};
