// Small pictures of somebody in other things, for the creator's lists. They are painted in the
// background, and only those that somebody asks for.
#pragma once

#include "creator/CharaLook.h"
#include "engine/render/TextureData.h"

#include <future>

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

    // For whoever asks again and again: none at first, and after a change the last one until the
    // next is dry.
    Picture Find(const Wish& wish, Vec2 pixels);

private:
    struct Sheet {
        Wish wish;
        Picture picture;
        std::future<Picture> next;
    };
    void TakeFinished();

    const art::Wardrobe& wardrobe_; // must stay
    Maker maker_;
    std::map<std::tuple<LookPart, int, int>, Sheet> sheets_; // part, who, number
    int painting_ = 0;
};
