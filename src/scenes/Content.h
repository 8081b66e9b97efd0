// Everything that the game brings along: its people and things by path, its sounds, keys and
// scenes.
#pragma once

#include "characters/Cast.h"
#include "kit/characters/items/ItemTypes.h"
#include "kit/figures/Figures.h"
#include "kit/models/Models.h"

class Game;

class Content {
public:
    explicit Content(Game& game); // throws when the data are broken

    Figures figures;
    Cast cast{figures.wardrobe};
    Models models{figures};
    const std::shared_ptr<const ItemTypes> itemTypes;
};
