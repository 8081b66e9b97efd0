// Draws the interface over the world.
#pragma once

#include "engine/render/Textures.h"
#include "math/Vec.h"

#include <string>

namespace filament {
class View;
}
namespace ui {
class Layers;
}

class Overlay {
public:
    // In pixels. Its letters are there from the start: whoever builds a window measures them.
    Overlay(filament::Engine& engine, Textures& textures, std::string letters, Vec2 size);
    ~Overlay();
    void Advance(ui::Layers& layers, int width, int height);
    filament::View& View() const;

private:
    void LoadLetters(float scale);
    void ShowTextures();

    struct Parts;
    const std::unique_ptr<Parts> parts_;
};
