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

} // namespace

Textures::Textures(filament::Engine& engine) : engine_(engine), white_(White()) {}

Textures::~Textures() {
    for (const auto& [key, entry] : entries_) engine_.destroy(entry.texture);
}

Texture* Textures::Of(const std::shared_ptr<const TextureData>& picture, For use) {
    if (!picture || picture->width <= 0 || picture->height <= 0) return Of(white_, use);
    if (picture->rgba.empty()) use = For::Screen;
    Entry& entry = entries_[{picture.get(), use}];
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
        if (picture->version != entry.version) {
            const Texture* before = entry.texture;
            Upload(entry, *picture, at->first.second);
            hasNew |= entry.texture != before;
        }
        ++at;
    }
    return hasNew;
}

Texture* Textures::Make(const TextureData& picture, For use) {
    const bool isDrawnInto = picture.rgba.empty(), isOnScreen = use == For::Screen;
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

void Textures::Upload(Entry& entry, const TextureData& picture, For use) {
    if (!entry.texture || entry.width != picture.width || entry.height != picture.height) {
        engine_.destroy(entry.texture);
        entry.texture = Make(picture, use);
    }
    entry.width = picture.width;
    entry.height = picture.height;
    entry.version = picture.version;
    if (picture.rgba.empty()) return;
    std::vector<uint8_t> rgba = picture.rgba;
    // Too short is broken, but no reason to crash.
    rgba.resize(size_t(picture.width) * size_t(picture.height) * 4, 255);
    entry.texture->setImage(engine_, 0,
                            HandOver<Texture::PixelBufferDescriptor>(
                                std::move(rgba), Texture::Format::RGBA, Texture::Type::UBYTE));
    if (entry.texture->getLevels() > 1) entry.texture->generateMipmaps(engine_);
}
