// A blush, a shadow, sweat, tears or the tongue, put on somebody's face.
#pragma once

#include "world/effects/ParticleManager.h"

class CharacterStatus;

inline void MakeFaceEffect(CharacterStatus&, ParticleManager::Ptype) {}
