// What each effect is made of.
#pragma once

#include "art/shapes/Marks.h"
#include "engine/render/ParticleSystem.h"

#include <optional>

struct EffectRecipe {
    enum class End { Never, PlayedOut, WithWearer, Risen }; // never: whoever made it sees to that

    std::string name;
    End end;
    std::vector<ParticleRecipe> parts; // the first is on the effect's own object
    std::optional<art::Mark> mark{};   // which that one shows
    const char* sound = nullptr;       // all the time
    bool followsView = false;
    bool isOverHead = false;
};

std::vector<EffectRecipe> EffectRecipes();

ParticleRecipe Once(int count, ParticleRecipe recipe);
ParticleSystem& AddParticles(Object& to, const ParticleRecipe& recipe);
