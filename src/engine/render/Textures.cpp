/*
 * Keeps one texture for each picture and use, made at the first request and filled from a full
 * copy of the pixels. Refresh uploads again what has a new version or a changed halving, and
 * destroys the textures of pictures that have gone. Entries hold their pictures weakly, so being
 * shown does not keep one alive. The engine has to outlive this object, whose destructor still
 * needs it.
 */
#include "engine/render/Textures.h"

#include "engine/render/Border.h"

#include <filament/Engine.h>
#include <filament/Texture.h>

#include <bit>

using filament::Texture;

namespace {

std::shared_ptr<const TextureData> White() {
    auto white = std::make_shared<TextureData>();
    white->width = white->height = 1;
    white->rgba.assign(4, 255);
    return white;
}

TextureData Whole(const TextureData& picture) {
    TextureData whole;
    whole.width = picture.width, whole.height = picture.height;
    whole.rgba = picture.Pixels();
    return whole;
}

TextureData Halved(const TextureData& whole) {
    TextureData half;
    half.width = whole.width / 2, half.height = whole.height / 2;
    const size_t row = size_t(whole.width) * 4;
    for (size_t y = 0; y < size_t(half.height); ++y)
        for (size_t i = 0; i < size_t(half.width) * 4; ++i) {
            // In the first row i = 5, green of the second pixel, reads byte 9, green of the third.
            // The + 2 rounds: 10, 11, 11 and 11 give 45 / 4 = 11. An odd last row or column is
            // left out.
            const uint8_t* at = &whole.rgba[2 * y * row + i / 4 * 8 + i % 4];
            half.rgba.push_back(uint8_t((at[0] + at[4] + at[row] + at[row + 4] + 2) / 4));
        }
    return half;
}

} // namespace

Textures::Textures(filament::Engine& engine) : engine_(engine), white_(White()) {}

Textures::~Textures() {
    for (const auto& [key, entry] : entries_) engine_.destroy(entry.texture);
}

Texture* Textures::Of(const std::shared_ptr<const TextureData>& picture, For use) {
    if (!picture || picture->width <= 0 || picture->height <= 0) return Of(white_, use);
    if (picture->IsDrawnInto()) use = For::Screen;
    Entry& entry = entries_[{picture.get(), use}];
    // The key is an address, which a new picture may have taken over from one that has gone. The
    // expired pointer then forces an upload.
    if (!entry.texture || entry.picture.expired()) {
        entry.picture = picture;
        Upload(entry, *picture, use);
    }
    return entry.texture;
}

bool Textures::Refresh() {
    bool hasNew = false;
    for (auto at = entries_.begin(); at != entries_.end();) {
        Entry& entry = at->second;
        const auto picture = entry.picture.lock();
        if (!picture) {
            engine_.destroy(entry.texture);
            at = entries_.erase(at);
            continue;
        }
        if (picture->version != entry.version ||
            WantsHalf(*picture, at->first.second) != entry.isHalved) {
            const Texture* before = entry.texture;
            Upload(entry, *picture, at->first.second);
            // With the same size the old texture is filled again, and its pointer stays good.
            hasNew |= entry.texture != before;
        }
        ++at;
    }
    return hasNew;
}

Texture* Textures::Make(const TextureData& picture, For use) {
    const bool isDrawnInto = picture.IsDrawnInto(), isOnScreen = use == For::Screen;
    const uint32_t width = uint32_t(picture.width), height = uint32_t(picture.height);
    return Texture::Builder()
        .width(width)
        .height(height)
        .levels(isOnScreen ? 1 : uint8_t(std::bit_width(std::max(width, height))))
        .format(isOnScreen ? Texture::InternalFormat::RGBA8 : Texture::InternalFormat::SRGB8_A8)
        .usage(isDrawnInto ? Texture::Usage::COLOR_ATTACHMENT | Texture::Usage::SAMPLEABLE
                           : Texture::Usage::DEFAULT)
        .build(engine_);
}

bool Textures::WantsHalf(const TextureData& picture, For use) const {
    // Both sides must be above 1, or the half would have a side of 0.
    return areHalved && use == For::Surfaces && std::min(picture.width, picture.height) > 1;
}

void Textures::Upload(Entry& entry, const TextureData& original, For use) {
    entry.isHalved = WantsHalf(original, use);
    TextureData picture = entry.isHalved ? Halved(Whole(original)) : Whole(original);
    if (!entry.texture || entry.width != picture.width || entry.height != picture.height) {
        engine_.destroy(entry.texture);
        entry.texture = Make(picture, use);
    }
    entry.width = picture.width;
    entry.height = picture.height;
    // Not the copy's version: that is 0, as Whole does not take it over.
    entry.version = original.version;
    if (picture.IsDrawnInto()) return;
    // The pixels are moved along because the engine reads them after this call has returned.
    entry.texture->setImage(engine_, 0,
                            HandOver<Texture::PixelBufferDescriptor>(std::move(picture.rgba),
                                                                     Texture::Format::RGBA,
                                                                     Texture::Type::UBYTE));
    if (entry.texture->getLevels() > 1) entry.texture->generateMipmaps(engine_);
}
