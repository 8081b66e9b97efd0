/*
 * Draws text into a picture and shows it on a flat strip. Write and SetColor only mark the words
 * as stale, and Frame draws them once the font is ready. Created starts the search for that font,
 * which all signs share. Draw makes the mesh, the picture and the material anew, while LateFrame
 * mirrors the strip according to the camera's side.
 */
#include "props/SignWords.h"

#include "art/shapes/Canvas.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Fonts.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "math/Words.h"

#include <algorithm>
#include <future>

namespace {

constexpr float kLetters = 80, kMostPixels = 2000; // high, and wide
constexpr float kHeight = 0.6f;                    // metres
constexpr int kRim = 5;
constexpr Color kInk = 0x3a2f58;

using FontRef = std::shared_ptr<const art::Font>;
// It takes a while to find them, so that happens in the background.
const std::shared_future<FontRef>& Letters() {
    // The first call starts the search and later ones get the same future, so the font is looked
    // for once.
    static const std::shared_future<FontRef> font =
        std::async(std::launch::async, []() -> FontRef {
            return std::make_shared<art::Font>(FindFont());
        }).share();
    return font;
}

// How much of each pixel is written on.
struct Sheet {
    int w, h;
    std::vector<uint8_t> ink;

    // Outside the sheet there is no ink, so Spread can look past the edges without checks of its
    // own.
    uint8_t At(int x, int y) const {
        return x < 0 || y < 0 || x >= w || y >= h ? uint8_t(0) : ink[size_t(y * w + x)];
    }
    // Each pixel takes the strongest ink within kRim steps along one direction. Once along x and
    // once along y makes one dot a square of 11 by 11, for 22 looks per pixel instead of 121.
    Sheet Spread(int dx, int dy) const {
        Sheet wider{w, h, ink};
        for (int y = 0; y < h; ++y)
            for (int x = 0; x < w; ++x)
                for (int i = -kRim; i <= kRim; ++i)
                    wider.ink[size_t(y * w + x)] =
                        std::max(wider.ink[size_t(y * w + x)], At(x + i * dx, y + i * dy));
        return wider;
    }
};

Sheet Written(const std::string& text) {
    const art::Font& letters = *Letters().get();
    // At least 1, so that empty text does not divide by zero. Text that would be 4000 wide is
    // written at size 40 instead of 80 and fills 2000 pixels.
    const float wide = std::max(letters.Width(text, kLetters), 1.f),
                size = kLetters * std::min(1.f, kMostPixels / wide);
    // The margin of 20 pixels leaves 10 on each side, more than the 5 by which the rim grows.
    const int w = int(wide * size / kLetters) + 4 * kRim, h = int(size * 1.2f) + 4 * kRim;
    std::vector<uint8_t> rgb(size_t(w * h * 3));
    art::Canvas(rgb, 3, w, 0, 0, w, h)
        .Text(letters, text, float(w) / 2, float(h) / 2, size, 0xffffff);
    Sheet sheet{w, h, std::vector<uint8_t>(size_t(w * h))};
    // The text is white on black, so one of the three channels tells how much ink there is.
    for (size_t i = 0; i < sheet.ink.size(); ++i) sheet.ink[i] = rgb[i * 3];
    return sheet;
}

std::shared_ptr<TextureData> PictureOf(const std::string& text, bool hasOutline) {
    const Sheet letters = Written(text),
                rim = hasOutline ? letters.Spread(1, 0).Spread(0, 1) : letters;
    auto picture = std::make_shared<TextureData>();
    picture->width = letters.w;
    picture->height = letters.h;
    const Vec3 ink = Channels(kInk) * 255;
    // With an outline the colour goes from dark ink to white where the letters are, and the wider
    // rim is the alpha. Without one each pixel is white and the alpha alone shapes the letters.
    for (size_t i = 0; i < letters.ink.size(); ++i) {
        const float share = hasOutline ? float(letters.ink[i]) / 255 : 1;
        for (const size_t k : {0, 1, 2})
            picture->rgba.push_back(uint8_t(Blend(ink[k], 255.f, share)));
        picture->rgba.push_back(rim.ink[i]);
    }
    return picture;
}

// Read by whoever looks along its z axis.
std::shared_ptr<MeshData> Strip(float width, float height) {
    auto mesh = std::make_shared<MeshData>();
    for (const Vec2 at : {Vec2{0, 0}, {1, 0}, {1, 1}, {0, 1}})
        mesh->vertices.push_back({{(at.x - 0.5f) * width, (at.y - 0.5f) * height, 0},
                                  {0, 0, -1},
                                  0xffffff,
                                  Surface::Ink,
                                  {},
                                  {at.x, 1 - at.y}});
    mesh->lists[MeshData::Both] = {0, 2, 1, 0, 3, 2};
    return mesh;
}

} // namespace

void SignWords::Created() { Letters(); }

void SignWords::Frame() {
    // Waiting for zero seconds only asks whether the font is there, so no frame is held up by it.
    if (isStale_ && Letters().wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        Draw();
}

void SignWords::LateFrame() {
    const Camera* const camera = Game::Instance().visibility.Main();
    if (!camera) return;
    const Vec3 to = camera->object->Position() - object->Position(), scale = object->LocalScale();
    const float side = Dot(to, object->Forward()) > 0 ? -1.f : 1.f;
    // The width gets the sign of the side. With the camera ahead, a scale of 0.001 becomes -0.001,
    // and then nothing changes until the camera is on the other side.
    if (scale.x * side < 0) object->SetLocalScale({-scale.x, scale.y, scale.z});
}

void SignWords::Write(const std::string& text, bool hasOutline) {
    text_ = FirstLetters(text, kMost);
    hasOutline_ = hasOutline;
    isStale_ = true;
}

// Until it is drawn anew, it may share its material with others.
void SignWords::SetColor(Vec4 color) {
    color_ = color;
    isStale_ = true;
}

void SignWords::Draw() {
    isStale_ = false;
    const auto picture = PictureOf(text_, hasOutline_);
    // The strip has the same height whatever the picture's size: 580 by 116 pixels become 3 by
    // 0.6.
    const float metres = kHeight / float(picture->height);
    auto* strip = object->Get<MeshRenderer>();
    if (!strip) strip = &object->Add<MeshRenderer>();
    const float width = float(picture->width) * metres;
    strip->SetMesh(Strip(width, kHeight));
    // A collider, if there is one, follows the width of the words and keeps its height and depth.
    if (auto* solid = object->Get<BoxCollider>()) {
        solid->Size.x = width;
        solid->Refresh();
    }
    // A new material each time, so the colour of this sign does not change others.
    const auto material = std::make_shared<Material>("Words", Look::Unlit);
    material->Set("_MainTex", picture);
    material->Set("_Color", color_);
    strip->SetMaterial(material);
}
