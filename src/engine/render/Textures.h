// Pictures on the graphics card. What has changed in memory is taken over before each frame.
#pragma once

#include "engine/render/TextureData.h"

#include <map>

namespace filament {
class Engine;
class Texture;
} // namespace filament

class Textures {
public:
    enum class For { Surfaces, Screen }; // light is added up in linear colours, widgets are not

    explicit Textures(filament::Engine& engine);
    ~Textures();
    // Lives until the picture in memory has gone. None is white.
    filament::Texture* Of(const std::shared_ptr<const TextureData>& picture,
                          For use = For::Surfaces);
    bool Refresh(); // true if somebody has to ask for his texture again

    bool areHalved = false; // those of surfaces, in width and height: a quarter of the memory

private:
    struct Entry {
        std::weak_ptr<const TextureData> picture;
        filament::Texture* texture = nullptr;
        int width = 0, height = 0;
        uint32_t version = 0;
        bool isHalved = false;
    };
    bool WantsHalf(const TextureData& picture, For use) const;
    filament::Texture* Make(const TextureData& picture, For use);
    void Upload(Entry& entry, const TextureData& picture, For use);

    filament::Engine& engine_;
    std::map<std::pair<const TextureData*, For>, Entry> entries_;
    const std::shared_ptr<const TextureData> white_;
};
