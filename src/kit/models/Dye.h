// Colours that a player chooses for things.
#pragma once

#include "math/Color.h"

#include <memory>

class Material;
class Object;
struct MeshData;

// What can be dyed takes the colour. On a thing without such parts everything does.
void Dye(Object& thing, Color color);

// Moves the mesh's one colour into a material.
std::shared_ptr<Material> MakeDye(MeshData& mesh);
