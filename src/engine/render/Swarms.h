// Draws the particles that the main camera sees: one batch of quads for each system.
#pragma once

#include "engine/objects/Ref.h"
#include "engine/render/Textures.h"

namespace filament {
class Material;
class Scene;
} // namespace filament
class Visibility;

class Swarms {
public:
    Swarms(filament::Engine& engine, filament::Scene& scene, Textures& textures);
    ~Swarms();
    void Advance(const Visibility& world);

private:
    class Swarm;

    filament::Engine& engine_;
    filament::Scene& scene_;
    Textures& textures_;
    filament::Material* const material_;
    std::map<Id, std::unique_ptr<Swarm>> swarms_; // by system
};
