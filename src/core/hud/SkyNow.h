// The sky as a small picture, by the hour and the weather.
#pragma once

#include "engine/ui/Icons.h"
#include "engine/ui/Theme.h"

#include <utility>

std::pair<ui::Icon, ui::Paint> SkyNow();
