// Where things grow in rows: those who paint the ground and those who plant it agree on it.
#pragma once
#include "art/town/Rect.h"

namespace art::town {

std::vector<Rect> FlowerBedsIn(const Rect& area);
std::vector<Rect> RiceFieldsIn(const Rect& area); // with dikes; in the east they reach beyond it
bool IsFlooded(const Rect& riceField);            // young plants stand in water

} // namespace art::town
