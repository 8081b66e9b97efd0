// Small pictures for long lists. They are painted in the background, a few at a time, and only
// those that somebody asks for.
#pragma once

#include "engine/render/TextureData.h"
#include "math/Vec.h"

#include <chrono>
#include <future>
#include <map>

template <class Key, class Wish> class PaintedPictures {
public:
    using Picture = std::shared_ptr<const TextureData>;

    // For whoever asks again and again: none at first, and after a change of the wish the last one
    // until the next is dry. Prepare() runs at once, where it is needed, and answers what paints.
    template <class F> Picture Find(const Key& key, const Wish& wish, F prepare) {
        TakeFinished();
        Sheet& sheet = sheets_[key];
        const bool isWanted = !sheet.picture || !(sheet.wish == wish);
        if (isWanted && !sheet.next.valid() && painting_ < kPainters) {
            ++painting_;
            sheet.wish = wish;
            sheet.next = std::async(std::launch::async, prepare());
        }
        return sheet.picture;
    }

    static Picture Framed(Vec2 pixels, std::vector<uint8_t> rgba) {
        auto picture = std::make_shared<TextureData>();
        picture->width = int(pixels.x);
        picture->height = int(pixels.y);
        picture->rgba = std::move(rgba);
        return picture;
    }

private:
    static constexpr int kPainters = 3;
    struct Sheet {
        Wish wish;
        Picture picture;
        std::future<Picture> next;
    };
    void TakeFinished() {
        for (auto& [key, sheet] : sheets_) {
            const auto now = std::chrono::seconds(0);
            if (!sheet.next.valid() || sheet.next.wait_for(now) != std::future_status::ready)
                continue;
            sheet.picture = sheet.next.get();
            --painting_;
        }
    }

    std::map<Key, Sheet> sheets_;
    int painting_ = 0;
};
