/*
 * Gives each drawn camera an Eye, a Filament camera with its view, and keeps it from frame to
 * frame under the camera's id. Advance brings the eyes up to date and lines up those that are due
 * in order_, and Draw renders them in that order. order_ points into eyes_, so it holds only until
 * the next Advance. Cameras with a Target draw into a texture, upside down and without shadows,
 * occlusion or bloom.
 */
#include "engine/render/Eyes.h"

#include "engine/render/Border.h"
#include "engine/render/Dome.h"
#include "engine/render/Lamps.h"

#include <filament/Camera.h>
#include <filament/ColorGrading.h>
#include <filament/Engine.h>
#include <filament/RenderTarget.h>
#include <filament/Renderer.h>
#include <filament/Texture.h>
#include <filament/View.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

using filament::ColorGrading;
using filament::Engine;
using filament::Renderer;
using filament::RenderTarget;
using filament::Texture;
using filament::View;
namespace math = filament::math;
using utils::Entity;

// Members are initialised in this order, so entity has to stand before camera, which is made on
// it. The texture in color is borrowed from Textures and therefore not destroyed here, whereas
// target and depth are the eye's own.
struct Eyes::Eye {
    Engine& engine;
    Entity entity = utils::EntityManager::get().create();
    filament::Camera* camera = engine.createCamera(entity);
    View* view = engine.createView();
    // Of a camera that draws into a texture:
    RenderTarget* target = nullptr;
    Texture *color = nullptr, *depth = nullptr;
    double next = 0, afterwards = 0; // when it is drawn, in real seconds

    explicit Eye(Engine& engine) : engine(engine) {}
    ~Eye() {
        // The view uses the target and the target uses the depth texture, so they go in this
        // order.
        engine.destroy(view);
        engine.destroy(target);
        engine.destroy(depth);
        engine.destroyCameraComponent(entity);
        utils::EntityManager::get().destroy(entity);
    }
};

namespace {

constexpr float kLampsFrom = 5; // metres: nearer ones are sorted together

// Filament has eight layers, and one is the sky's.
std::span<Camera* const> DrawnCameras(const Visibility& world) {
    // A camera's position in this list is its bit in the layer masks. Both Cameras and Advance
    // take the list from here, so that they agree on the bits; cameras after the seventh are not
    // drawn.
    return {world.Cameras().data(), std::min<size_t>(world.Cameras().size(), 7)};
}

View::FogOptions FogOf(const Environment& e) {
    View::FogOptions fog;
    fog.enabled = e.fogDensity > 0;
    fog.density = e.fogDensity;
    fog.distance = e.fogFrom;
    fog.heightFalloff = 0.004f;
    fog.maximumOpacity = e.fogMost;
    fog.color = Plain(Linear(e.fog));
    return fog;
}

} // namespace

Eyes::Eyes(Engine& engine, filament::Scene& scene, Textures& textures)
    : engine_(engine), scene_(scene), textures_(textures),
      grading_(ColorGrading::Builder()
                   .quality(ColorGrading::QualityLevel::HIGH)
                   .toneMapping(ColorGrading::ToneMapping::LINEAR)
                   .contrast(1.06f)
                   .vibrance(1.08f)
                   .saturation(1.05f)
                   .build(engine)) {}

Eyes::~Eyes() {
    // The views refer to the grading, so they have to go first.
    eyes_.clear();
    engine_.destroy(grading_);
}

// The nearer they end, the finer they are.
float Eyes::ShadowReach(const Camera& camera) { return std::min(camera.Far, 350.f); }

// Turns the cameras' masks round: for each layer of the game, the result has a bit for each camera
// that sees it. If cameras 0 and 2 show layer 5, seenBy[5] is binary 101.
std::array<uint8_t, 32> Eyes::Cameras(const Visibility& world) const {
    std::array<uint8_t, 32> seenBy{};
    const auto cameras = DrawnCameras(world);
    for (size_t layer = 0; layer < 32; ++layer)
        for (size_t i = 0; i < cameras.size(); ++i)
            seenBy[layer] |= uint8_t((cameras[i]->LayerMask >> layer & 1) << i);
    return seenBy;
}

std::unique_ptr<Eyes::Eye> Eyes::Open() {
    auto eye = std::make_unique<Eye>(engine_);
    eye->camera->setExposure(1); // strengths of light are relative to white
    eye->view->setScene(&scene_);
    eye->view->setCamera(eye->camera);
    eye->view->setColorGrading(grading_);
    eye->view->setDithering(View::Dithering::NONE);
    eye->view->setDynamicLightingOptions(kLampsFrom, Lamps::kLit); // beyond, squares flash
    return eye;
}

void Eyes::Advance(const Visibility& world, const PictureQuality& quality, double now) {
    // Eyes of cameras that are still there are moved back out of this map. The others are
    // destroyed along with it at the end of the function.
    auto before = std::exchange(eyes_, {});
    order_.clear();
    // Doubles with each camera, from 1 to at most 64, and so matches the bits from Cameras. The
    // eighth, 0x80, is the sky's, and orthographic cameras go without it.
    uint8_t layer = 1;
    for (const Camera* each : DrawnCameras(world)) {
        const Camera& camera = *each;
        std::unique_ptr<Eye>& eye = eyes_[camera.id()] = std::move(before[camera.id()]);
        if (!eye) eye = Open();
        const uint8_t sky = camera.OrthographicSize > 0 ? 0 : Dome::kCameras;
        eye->view->setVisibleLayers(0xff, layer | sky);
        layer <<= 1;
        Aim(*eye, camera, world);
        Set(*eye, quality);
        // An eye that waits has still been aimed and set, but does not get into order_. With a
        // Rate of 2, one drawn at 10 s is due again at 10.5 s; without a Rate, next stays 0 and
        // the eye is due each time.
        if (now < eye->next) continue; // its last picture stays
        eye->afterwards = camera.Rate > 0 ? now + 1 / camera.Rate : 0;
        if (camera.Target)
            order_.insert(order_.begin(), eye.get()); // others may show its texture
        else
            order_.push_back(eye.get());
    }
}

void Eyes::Aim(Eye& eye, const Camera& camera, const Visibility& world) {
    // Only rotation and position are taken, so a scaled object does not distort the view.
    Mat4 pose{camera.object->Rotation()};
    pose[3] = {camera.object->Position(), 1};
    eye.camera->setModelMatrix(Mirrored(pose));
    const Vec2 pixels = camera.Pixels(), half = camera.HalfView(1);
    if (camera.OrthographicSize > 0)
        eye.camera->setProjection(filament::Camera::Projection::ORTHO, -half.x, half.x, -half.y,
                                  half.y, camera.Near, camera.Far);
    else {
        filament::Camera& lens = *eye.camera;
        lens.setScaling(math::double2{1}); // or its matrices would contain it
        // The first call works out the matrices from the field of view, the second passes the same
        // ones on with a shorter far distance. With a Far of 1000, things are seen up to 1000 m
        // and have shadows up to 350 m.
        lens.setProjection(camera.FieldOfView, double(pixels.x) / std::max(pixels.y, 1.f),
                           camera.Near, camera.Far);
        // What is seen goes by the matrices, what has a shadow by the distances.
        lens.setCustomProjection(lens.getProjectionMatrix(), lens.getCullingProjectionMatrix(),
                                 camera.Near, ShadowReach(camera));
    }
    // Textures begin with their top row, pictures with the lowest: those stand on their heads.
    eye.camera->setScaling(math::double2{1, camera.Target ? -1 : 1});
    SetTarget(eye, camera);
    // Filament counts the viewport from the lower left corner, the camera's rectangle from the
    // top. One that ends at 0.25 of a height of 1000 pixels begins at 750. Textures are filled
    // from their own corner at 0.
    const Vec2 corner = world.pixels * Vec2{camera.RectangleFrom.x, 1 - camera.RectangleTo.y};
    eye.view->setViewport({camera.Target ? 0 : int32_t(corner.x),
                           camera.Target ? 0 : int32_t(corner.y), uint32_t(std::max(pixels.x, 1.f)),
                           uint32_t(std::max(pixels.y, 1.f))});
    // The simple surfaces go by the density alone.
    eye.view->setFogOptions(camera.OrthographicSize > 0 ? View::FogOptions{.density = 0}
                                                        : FogOf(world.environment));
}

// Does nothing as long as the texture is the same, so the depth texture and the target are made
// only on a change. A camera that has lost its Target gets null here and draws on the screen
// again.
void Eyes::SetTarget(Eye& eye, const Camera& camera) {
    Texture* color = camera.Target ? textures_.Of(camera.Target, Textures::For::Screen) : nullptr;
    if (color == eye.color) return;
    // The view must let go of the target before that is destroyed.
    eye.view->setRenderTarget(nullptr);
    engine_.destroy(eye.target);
    engine_.destroy(eye.depth);
    eye.target = nullptr;
    eye.depth = nullptr;
    eye.color = color;
    // The picture is drawn upside down, which reverses the winding of its triangles. Without this,
    // front faces would be taken for back faces.
    eye.view->setFrontFaceWindingInverted(color);
    if (!color) return;
    // The depth has to be as large as the colour texture that it is used with.
    eye.depth = Texture::Builder()
                    .width(uint32_t(camera.Target->width))
                    .height(uint32_t(camera.Target->height))
                    .levels(1)
                    .format(Texture::InternalFormat::DEPTH24)
                    .usage(Texture::Usage::DEPTH_ATTACHMENT)
                    .build(engine_);
    eye.target = RenderTarget::Builder()
                     .texture(RenderTarget::AttachmentPoint::COLOR, color)
                     .texture(RenderTarget::AttachmentPoint::DEPTH, eye.depth)
                     .build(engine_);
    eye.view->setRenderTarget(eye.target);
}

void Eyes::Set(Eye& eye, const PictureQuality& quality) {
    View& view = *eye.view;
    // Relies on the target, so Aim has to run before this.
    const bool isSmall = eye.target; // a map or a portrait
    // With 0 samples there is neither multisampling nor FXAA; with 1 there is FXAA alone, and
    // above that both.
    view.setSampleCount(uint8_t(std::max(quality.samples, 1)));
    view.setAntiAliasing(quality.samples ? View::AntiAliasing::FXAA : View::AntiAliasing::NONE);
    view.setShadowingEnabled(quality.hasShadows && !isSmall);
    View::AmbientOcclusionOptions occlusion;
    occlusion.enabled = quality.hasOcclusion && !isSmall;
    occlusion.resolution = 1;
    occlusion.radius = 0.35f;
    occlusion.power = 1.3f;
    occlusion.intensity = 1.1f;
    occlusion.bias = 0.003f; // thinner steps are the depth's own
    occlusion.quality = View::QualityLevel::HIGH;
    occlusion.lowPassFilter = View::QualityLevel::HIGH;
    occlusion.upsampling = View::QualityLevel::HIGH;
    view.setAmbientOcclusionOptions(occlusion);
    View::BloomOptions bloom;
    bloom.enabled = quality.hasBloom && !isSmall;
    bloom.strength = 0.12f;
    view.setBloomOptions(bloom);
    View::DynamicResolutionOptions resolution;
    resolution.enabled = quality.resolution < 1 && !isSmall;
    // Equal limits leave Filament nothing to adjust, so the scale is fixed: 0.5 draws half the
    // width and half the height, a quarter of the pixels.
    resolution.minScale = resolution.maxScale = math::float2{quality.resolution};
    resolution.homogeneousScaling = true;
    resolution.quality = quality.samples ? View::QualityLevel::MEDIUM : View::QualityLevel::LOW;
    view.setDynamicResolutionOptions(resolution);
}

void Eyes::Draw(Renderer& renderer) {
    for (Eye* eye : order_) {
        renderer.render(eye->view);
        // The next time is set only once the eye has really been drawn. If Draw is not called
        // after an Advance, the eye is still due in the following one.
        eye->next = eye->afterwards; // a frame that is left out does not count
    }
}
