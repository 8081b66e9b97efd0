// Puts a model of the art onto a tree of objects: nodes, colliders, meshes, notes.
#pragma once

#include "art/shapes/Model.h"
#include "engine/objects/Object.h"

class Collider;
class Material;

// What all models share.
struct ModelSurfaces {
    std::shared_ptr<Material> solid, glass;
};

// The objects, in the order of the model's nodes. The meshes are moved out of the model.
std::vector<Object*> PlantModel(Object& root, art::Model& model, const ModelSurfaces& surfaces);

// Round and flat. A pill that is wider than high becomes one.
Collider& AddDisc(Object& object, Vec3 center, float radius, float height);
