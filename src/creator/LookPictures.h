// Small pictures of somebody in other things, for the creator's lists.
#pragma once

#include "core/canvas/PaintedPictures.h"
#include "creator/CharaLook.h"

#include <functional>

class LookPictures {
public:
    using Picture = std::shared_ptr<const TextureData>;
    struct Wish {
        LookPart part;
        int chara;
        CharaLook look; // in which the thing is worn
        bool operator==(const Wish&) const = default;
    };
    using Maker = std::function<art::Person(const Wish&)>; // on the caller's thread

    LookPictures(const art::Wardrobe& wardrobe, Maker maker)
        : wardrobe_(wardrobe), maker_(std::move(maker)) {}

    // For whoever asks again and again: see PaintedPictures.
    Picture Find(const Wish& wish, Vec2 pixels);

private:
    const art::Wardrobe wardrobe_; // its own: it paints on while the game ends
    Maker maker_;
    PaintedPictures<std::tuple<LookPart, int, int>, Wish> pictures_; // by part, who, number
};
