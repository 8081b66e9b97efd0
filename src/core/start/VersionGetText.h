// The game's version, small in a corner of the screen.
#pragma once

#include "core/Version.h"
#include "engine/ui/Panels.h"
#include "persistence/texts/Localize.h"

struct VersionGetText : ui::Text {
    VersionGetText()
        : Text({ui::kBottomRight, {-16, 6}}, Localize::FindKey("版本：") + kVersion,
               ui::Outlined(ui::theme.small)) {}
};
