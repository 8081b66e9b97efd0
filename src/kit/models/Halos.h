// The glow around lamps and lanterns at night. It is seen from much further away than their light.
#pragma once

#include "art/town/Town.h"

class Object;

art::Mesh HalosOf(const std::vector<art::town::Cell>& cells); // one mesh, for the look Halo
void AddHalos(Object& object); // to the bulbs of its own meshes; not for thousands close together
