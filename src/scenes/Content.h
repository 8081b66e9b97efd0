// Everything that the game brings along: its people and things by path, its sounds, keys and
// scenes.
#pragma once

#include "characters/Cast.h"
#include "kit/characters/items/ItemTypes.h"
#include "kit/figures/Figures.h"
#include "kit/models/Models.h"

#include <filesystem>

class Game;

class Content {
public:
    // Throws when the data are broken. In the folder it keeps what takes long to work out.
    explicit Content(Game& game, std::filesystem::path cache = {});

    const std::filesystem::path cacheFolder;
    Figures figures;
    Cast cast{figures.wardrobe};
    Models models{figures};
    const std::shared_ptr<const ItemTypes> itemTypes;
};
