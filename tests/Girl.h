// Somebody to try things with.
#pragma once

#include "art/people/Somebody.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "kit/figures/Figures.h"

// Reading the clips for every test would take most of its time.
inline Figures& TheFigures() {
    static Figures figures;
    return figures;
}

// A template to copy: bones, a face and clothes, but no component that moves them.
inline const Object& FigureOf(const art::Person& person, const std::string& path) {
    Resources& resources = Game::Instance().resources;
    if (!resources.Knows(path)) TheFigures().Register(resources, path, person);
    return *resources.Find(path);
}

inline const Object& Girl(const std::string& outfit = "blazer girl", float age = 16) {
    return FigureOf(art::Somebody(TheFigures().wardrobe, 1, true, age, outfit),
                    outfit + std::to_string(int(age)));
}
