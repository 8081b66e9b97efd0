/*
 * Turns the state of a running game into pictures through Filament, for the screen, for a photo or
 * for a caller that wants the pixels. Each picture takes two steps: Parts::Advance brings
 * everything drawn up to date with the game, then Parts::Draw renders the world with the interface
 * over it. Draw makes one attempt and may leave a picture out, while Pixels prepares patiently and
 * tries until it has one. Photos are rendered through Pixels by the calling thread, and only their
 * file is written by another. All of this shares one Parts, whose order of members decides what is
 * built first and destroyed last.
 */
#include "engine/render/Picture.h"

#include "engine/Game.h"
#include "engine/Hush.h"
#include "engine/Log.h"
#include "engine/objects/Scene.h"
#include "engine/objects/World.h"
#include "engine/render/DisplayGuest.h"
#include "engine/render/Dome.h"
#include "engine/render/Eyes.h"
#include "engine/render/Lamps.h"
#include "engine/render/Overlay.h"
#include "engine/render/Swarms.h"
#include "engine/render/Things.h"
#include "engine/ui/Layers.h"

#include <backend/PixelBufferDescriptor.h>
#include <filament/Engine.h>
#include <filament/Renderer.h>
#include <filament/Scene.h>
#include <filament/SwapChain.h>

#include <atomic>
#include <chrono>
#include <png.h>
#include <thread>
#include <unistd.h>

using filament::Engine;
using filament::Renderer;
using filament::SwapChain;

namespace {

using Clock = std::chrono::steady_clock;

constexpr float kSimpleNearness = 22; // metres: a processor pays for each corner, too
constexpr auto kBetweenMeasures = std::chrono::milliseconds(500);

Engine* Start(bool isBlind) {
    if (isBlind) return Engine::create(Engine::Backend::NOOP);
    const Hush hush(STDOUT_FILENO); // Filament introduces itself there; errors go elsewhere
    Engine* engine = Engine::create(Engine::Backend::OPENGL);
    if (!engine) throw NoPicture("The graphics driver does not start.");
    return engine;
}

// The graphics card catches up.
void Rest() { std::this_thread::sleep_for(std::chrono::milliseconds(1)); }

// The pixels must be packed, four bytes each and without gaps between rows, as the row stride of 0
// tells libpng. A failure is logged and returned, not thrown.
bool WritePng(const std::filesystem::path& file, Vec2 size, const std::vector<uint8_t>& pixels,
              uint32_t flags = 0) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = uint32_t(size.x);
    image.height = uint32_t(size.y);
    image.format = PNG_FORMAT_RGBA;
    image.flags = flags;
    if (png_image_write_to_file(&image, file.c_str(), 0, pixels.data(), 0, nullptr)) return true;
    LogError("the picture " + file.string() + " cannot be written: " + image.message);
    return false;
}

// Goes last, after all that belongs to Filament.
struct Studio {
    // The order of these members matters: the display is there before the engine starts and goes
    // after it, and renderer and scene are made from the engine above them.
    const std::unique_ptr<DisplayGuest> display;
    void* const window;
    Engine* engine;
    SwapChain* screen = nullptr;
    Renderer* renderer = engine->createRenderer();
    filament::Scene* scene = engine->createScene();

    explicit Studio(const Picture::Options& options)
        : display(options.isBlind ? nullptr : std::make_unique<DisplayGuest>()),
          window(options.window), engine(Start(options.isBlind)) {
        Resize(options.width, options.height);
    }
    ~Studio() {
        // These three are destroyed through the engine, so it has to go last.
        engine->destroy(scene);
        engine->destroy(renderer);
        engine->destroy(screen);
        Engine::destroy(&engine);
    }
    void Resize(int width, int height) {
        // A window gets its swap chain once, at the first call from the constructor. One in memory
        // has a fixed size and is made anew each time.
        if (window && screen) return; // follows its window
        engine->destroy(screen);
        // Without this flag the picture could not be read back from the swap chain.
        constexpr uint64_t flags = SwapChain::CONFIG_READABLE;
        screen = window ? engine->createSwapChain(window, flags)
                        : engine->createSwapChain(uint32_t(width), uint32_t(height), flags);
    }
};

} // namespace

// Members are built from top to bottom and destroyed from the bottom up. What takes the engine or
// the textures must stand below them, so that it is gone before Studio destroys the engine.
struct Picture::Parts {
    explicit Parts(const Options& options)
        : width(options.width), height(options.height), studio(options),
          overlay(*studio.engine, textures, options.letters,
                  {float(options.width), float(options.height)}) {}

    int width, height;
    PictureQuality quality;
    Ref<Visibility> world; // that was drawn last
    std::string scene;     // likewise
    Ref<Walls> walls;      // of that scene
    Studio studio;
    Textures textures{*studio.engine};
    Paints paints{*studio.engine, textures};
    Shapes shapes{*studio.engine};
    Dome dome{*studio.engine, *studio.scene};
    Lamps lamps{*studio.engine, *studio.scene};
    Eyes eyes{*studio.engine, *studio.scene, textures};
    Things things{*studio.engine, *studio.scene, shapes, paints};
    Swarms swarms{*studio.engine, *studio.scene, textures};
    Overlay overlay;
    std::atomic<bool> isPhotoLost = false;
    // Stands below isPhotoLost, which its thread writes: on destruction the thread is joined while
    // that still exists.
    std::jthread darkroom; // writes the last photo
    Clock::time_point measured;
    std::optional<float> cost; // of the last picture

    void Advance(Game& game, bool isPatient);
    bool Draw(std::vector<uint8_t>* pixels);
};

Picture::Picture(const Options& options) : parts_(std::make_unique<Parts>(options)) {}
Picture::~Picture() = default;

void Picture::Parts::Advance(Game& game, bool isPatient) {
    Visibility& now = game.visibility;
    now.pixels = game.layers.pixels = {float(width), float(height)};
    // Another Visibility means another game, whose things have nothing to do with those kept here.
    if (world != &now) things.Clear();
    world = now;

    // Nobody is to see a new scene half built.
    const std::string& name = game.world.ActiveScene().name;
    // Also true for the first picture of a named scene. It makes the eye patient, so this one
    // picture may take longer.
    const bool isNew = std::exchange(scene, name) != name;

    const Camera* main = now.Main();
    Things::Eye eye{.cameras = eyes.Cameras(now),
                    .isRoofed = now.environment.isRoofed,
                    .isPatient = isPatient || isNew};
    if (main) {
        eye.at = main->object->Position();
        eye.distance = main->LayerDistance;
        eye.detail = main->DetailDistance;
        // The height in metres that one pixel covers at a distance of 1 metre. If half the view is
        // 0.5 metres high there, 1000 pixels at half resolution give 2 * 0.5 / 500 = 0.002. At
        // least one pixel is assumed, to avoid dividing by zero.
        eye.pixel = 2 * main->HalfView(1).y / std::max(main->Pixels().y * quality.resolution, 1.f);
        if (quality.hasSimpleSurfaces) eye.nearness = kSimpleNearness;
    }
    const Light* sun = Lamps::SunOf(now);
    if (main) eye.shadows = ShadowFall(*main, sun, now.Lights());
    if (now.environment.isRoofed && !walls) walls = game.world.FindFirst<Walls>();
    // The outlook is worked out from the main camera's place alone, so it is not used when a
    // second camera looks from elsewhere.
    if (main && walls && now.Cameras().size() == 1) eye.outlook = Outlook(eye.at, *walls);
    if (const Camera* filming = now.Filming()) eye.other = filming->object->Position();
    dome.Advance(now.environment, sun);
    lamps.Advance(now, sun, eye.at,
                  {.range = main ? Eyes::ShadowReach(*main) : 1, .pixels = quality.shadowPixels});
    if (isNew) lamps.Rehearse(eye.at);
    // Set before paints and swarms advance, since both work with these textures.
    textures.areHalved = quality.hasHalfTextures;
    paints.Advance(now.environment, game.time.Now, quality.hasSimpleSurfaces,
                   Lamps::BeamNear(now, eye.at));
    things.Advance(now, eye);
    swarms.Advance(now);
    shapes.Forget();
    eyes.Advance(now, quality, game.time.RealNow);
    overlay.Advance(game.layers, width, height);
}

bool Picture::Parts::Draw(std::vector<uint8_t>* pixels) {
    Renderer& renderer = *studio.renderer;
    // Cost is known only right after a picture that was measured; after the others it is empty.
    cost.reset();
    // Measuring makes processor and graphics card wait for each other, so it is done at most every
    // half second, and not when pixels are read, which would count as well.
    const bool isMeasured = !pixels && Clock::now() > measured + kBetweenMeasures;
    if (isMeasured) studio.engine->flushAndWait(); // what came before does not count
    const Clock::time_point start = Clock::now();
    // Filament asks to skip this frame; endFrame must not follow then. The time of measuring stays
    // as it was, so the next attempt is measured instead.
    if (!renderer.beginFrame(studio.screen)) return false;
    eyes.Draw(renderer);
    renderer.render(&overlay.View());
    if (pixels) {
        pixels->resize(size_t(width) * size_t(height) * 4);
        // Has to come before endFrame. It only orders the copy: the vector must neither move nor
        // go away until the flushAndWait at the end has let the card fill it.
        renderer.readPixels(0, 0, uint32_t(width), uint32_t(height),
                            {pixels->data(), pixels->size(),
                             filament::backend::PixelDataFormat::RGBA,
                             filament::backend::PixelDataType::UBYTE});
    }
    if (isMeasured) { // before the picture waits for the screen's next turn
        studio.engine->flushAndWait();
        measured = Clock::now();
        cost = std::chrono::duration<float>(measured - start).count();
    }
    renderer.endFrame();
    if (pixels) studio.engine->flushAndWait();
    return true;
}

// As fine as can be, however quickly the game has to be drawn otherwise. Whoever waits for the file
// sees it whole.
void Picture::Photograph(Game& game) {
    // Taking the path out ends the request, so that the next Draw does not take the photo again.
    const std::filesystem::path file = std::exchange(game.visibility.photo, {});
    const PictureQuality usual = parts_->quality;
    parts_->quality = kHighQuality;
    parts_->quality.hasHalfTextures = usual.hasHalfTextures; // there is no time to load others
    game.layers.isForPhoto = true;
    std::vector<uint8_t> pixels = Pixels(game);
    game.layers.isForPhoto = false;
    parts_->quality = usual;
    // Read after Pixels, because its Advance sets this size to that of the picture just made.
    const Vec2 size = game.visibility.pixels;
    // The assignment joins the thread of the photo before, so a second one soon after holds up the
    // game until the first is written. The thread owns its pixels and borrows Parts, which joins
    // it before going away.
    parts_->darkroom = std::jthread([parts = parts_.get(), file, size, pixels = std::move(pixels)] {
        // Written under another name and renamed when complete, so that a half-written file never
        // bears the final name.
        std::filesystem::path unfinished = file;
        unfinished += ".part";
        std::error_code fault;
        const bool isWritten = WritePng(unfinished, size, pixels, PNG_IMAGE_FLAG_FAST);
        if (isWritten) std::filesystem::rename(unfinished, file, fault);
        // Atomic, because Draw reads and clears it in the game's thread. Writing and renaming can
        // each fail; either means that the photo is lost.
        parts->isPhotoLost = !isWritten || fault;
    });
}

bool Picture::Draw(Game& game) {
    // Passes on the failure of an earlier photo, as the writing thread does not touch the game
    // itself.
    if (parts_->isPhotoLost.exchange(false)) game.visibility.isPhotoLost = true;
    if (!game.visibility.photo.empty()) {
        Photograph(game);
        return true;
    }
    parts_->Advance(game, false);
    const bool isDrawn = parts_->Draw(nullptr);
    // Keeps a caller that tries again at once from using up the processor.
    if (!isDrawn) Rest();
    return isDrawn;
}

void Picture::Resize(int width, int height) {
    // A window may shrink to nothing, but a swap chain in memory and the sums with these sizes
    // need at least one pixel.
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (width == parts_->width && height == parts_->height) return;
    parts_->width = width;
    parts_->height = height;
    parts_->studio.Resize(width, height);
}

std::optional<float> Picture::Cost() const { return parts_->cost; }

void Picture::SetQuality(const PictureQuality& quality) { parts_->quality = quality; }

size_t Picture::MeshCount() const { return parts_->shapes.Alive(); }
size_t Picture::TriangleCount() const { return parts_->shapes.Triangles(); }

std::vector<uint8_t> Picture::Pixels(Game& game) {
    std::vector<uint8_t> pixels;
    // Prepared once, however many attempts the drawing takes: the game does not move on between
    // them.
    parts_->Advance(game, true);
    while (!parts_->Draw(&pixels)) Rest();
    // Alpha is every fourth byte, from index 3 on. What drawing left there would otherwise make
    // parts of the saved picture transparent.
    for (size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    return pixels;
}

// Unlike a photo, this is written by the calling thread, straight under its final name and with
// the usual compression.
bool Picture::SavePng(Game& game, const std::filesystem::path& file) {
    return WritePng(file, game.visibility.pixels, Pixels(game));
}
