// A blush, a shadow, sweat, tears or the tongue, put on somebody's face.
#pragma once

#include "world/effects/ParticleManager.h"

class CharacterStatus;

// Nothing for other kinds, or without a head. Each carries its marker, such as BlushFace.
void MakeFaceEffect(CharacterStatus& status, ParticleManager::Ptype kind);
void MakeSoot(CharacterStatus& status); // that goes by itself
