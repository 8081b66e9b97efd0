// The rows of the settings window. Each shows what is chosen now, whoever has changed it.
#pragma once

#include "core/canvas/Windows.h"

struct Option;

void AddOptionRow(ui::Widget& to, const Option& option); // named by its tag
void AddVolumeRows(ui::Widget& to);
void AddLanguageRow(ui::Widget& to);
ui::Button& AddButtonRow(ui::Widget& to, const char* text, ui::Icon icon, Action onPress);
