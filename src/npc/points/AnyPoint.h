#pragma once

#include "engine/objects/Object.h"

class CharacterAI;

// One of them by chance, where nobody else stands or is going, as long as there is such a one.
Ref<Object> AnyPoint(const CharacterAI& ai, const std::vector<Ref<Object>>& points);
