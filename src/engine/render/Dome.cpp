/*
 * Draws the sky as one large triangle, paints the same sky into a cube map for reflections, and
 * sums its light into spherical harmonics for Filament's indirect light. Advance drives all three:
 * it makes a fresh Sky and compares it with two remembered ones, shown_, from which the present
 * light was made, and mirroredSky_, from which the cube map is painted. Costly work is done only
 * when the difference passes a threshold.
 */
#include "engine/render/Dome.h"

#include "engine/render/Border.h"
#include "engine/render/Light.h"
#include "engine/render/Packages.h"

#include <filament/Engine.h>
#include <filament/IndexBuffer.h>
#include <filament/IndirectLight.h>
#include <filament/Material.h>
#include <filament/MaterialInstance.h>
#include <filament/RenderableManager.h>
#include <filament/Scene.h>
#include <filament/Texture.h>
#include <filament/TextureSampler.h>
#include <filament/VertexBuffer.h>
#include <utils/EntityManager.h>

using filament::Engine;
using filament::IndexBuffer;
using filament::IndirectLight;
using filament::RenderableManager;
using filament::Texture;
using filament::TextureSampler;
using filament::VertexAttribute;
using filament::VertexBuffer;
namespace math = filament::math;
using utils::Entity;

namespace {

constexpr int kFace = 128; // texels
constexpr float kBounce = 0.8f, kBounceInRooms = 0.15f; // of the sunlight
constexpr float kBounceStep = 0.04f;                      // a picture

// Of a place on a face, -1..1, of OpenGL's cube map, in the game's space.
Vec3 DirectionOn(int face, float s, float t) {
    // This is OpenGL's table with the sign of z turned round. For its first face OpenGL has (1,
    // -t, -s), here it is (1, -t, s); its +z face, number 4, therefore looks along -z.
    const Vec3 all[6] = {{1, -t, s}, {-1, -t, -s}, {s, 1, -t},
                         {s, -1, t}, {s, -t, -1},  {-s, -t, 1}};
    return Normalize(all[face]);
}

// The texture is read as sRGB, so light is encoded with an approximate curve of 1 / 2.2: a linear
// 0.5 becomes 186. Values outside 0..1 are cut off first.
uint8_t Encoded(float linear) {
    return uint8_t(std::pow(std::clamp(linear, 0.f, 1.f), 1 / 2.2f) * 255 + 0.5f);
}

// The first nine spherical harmonics, in Filament's space.
std::array<float, 9> Basis(Vec3 d) {
    // The direction comes in the game's space, where z points the other way. Hence the terms with
    // a single z have the opposite of their customary sign, while z * z stays as it is.
    return {0.282095f,
            -0.488602f * d.y,
            -0.488602f * d.z,
            -0.488602f * d.x,
            1.092548f * d.x * d.y,
            1.092548f * d.y * d.z,
            0.315392f * (3 * d.z * d.z - 1),
            1.092548f * d.x * d.z,
            0.546274f * (d.x * d.x - d.y * d.y)};
}

// Whoever looks away from the sun sees the bright side of things.
Vec3 ThrownBack(Vec3 direction, const Sky& sky) {
    // The sun's direction turned round and laid flat. A view on the sun's side gets 0, a level one
    // with the sun right behind it gets 1.
    const Vec3 level{-sky.sun.x, 0, -sky.sun.z};
    const float away = std::max(Dot(direction, Normalize(level)), 0.f);
    return sky.glow * Vec3{1.0f, 0.86f, 0.70f} * (away * Ramp(0.6f, -0.2f, direction.y));
}

// What comes from there, without some of its blue.
Vec3 LightFrom(Vec3 direction, const Sky& sky, const Environment& environment, float bounce) {
    const Vec3 color = sky.At(direction);
    // The warm white that the colour is mixed with is scaled to the colour's own brightness, so
    // the blue goes without the light growing much darker.
    const float brightness = Dot(color, Vec3{0.21f, 0.72f, 0.07f});
    return Blend(color, Vec3{1.0f, 0.95f, 0.88f} * brightness, environment.neutral) *
               environment.ambient +
           ThrownBack(direction, sky) * bounce;
}

// Integrates the light over the whole sphere with 16 by 16 samples on each of six faces, 1536
// directions in all. A coarse grid will do, because nine harmonics hold only slow changes.
std::array<math::float3, 9> HarmonicsOf(const Sky& sky, const Environment& environment,
                                        float bounce) {
    constexpr int size = 16;
    std::array<math::float3, 9> sum{};
    for (int face = 0; face < 6; ++face)
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) {
                // Samples lie in the middle of their cells: x = 0 gives -0.9375 and x = 15 gives
                // 0.9375.
                const float s = (float(x) + 0.5f) * 2 / size - 1;
                const float t = (float(y) + 0.5f) * 2 / size - 1;
                const Vec3 direction = DirectionOn(face, s, t);
                // The solid angle of a cell, which shrinks towards the edges of the face: about
                // 0.0156 in the middle and 0.0034 in a corner. Without it the corners of the cube
                // would count too much.
                const float solid = 4.f / (size * size) / std::pow(1 + s * s + t * t, 1.5f);
                const Vec3 light = LightFrom(direction, sky, environment, bounce) * solid;
                const std::array<float, 9> basis = Basis(direction);
                for (size_t i = 0; i < 9; ++i) sum[i] += Plain(light * basis[i]);
            }
    return sum;
}

Texture* TextureOf(const CloudMap& clouds, Engine& engine) {
    Texture* texture = Texture::Builder()
                           .width(CloudMap::kSize)
                           .height(CloudMap::kSize)
                           .levels(1)
                           .format(Texture::InternalFormat::RG8)
                           .build(engine);
    texture->setImage(engine, 0,
                      HandOver<Texture::PixelBufferDescriptor>(clouds.Texels(), Texture::Format::RG,
                                                               Texture::Type::UBYTE));
    return texture;
}

// Eight levels lead from 128 texels down to a single one. Rough surfaces mirror the smaller
// levels, which generateMipmaps fills.
Texture* MakeMirror(Engine& engine) {
    return Texture::Builder()
        .width(kFace)
        .height(kFace)
        .levels(8)
        .sampler(Texture::Sampler::SAMPLER_CUBEMAP)
        .format(Texture::InternalFormat::SRGB8_A8)
        .build(engine);
}

} // namespace

// Members are initialised in the order of their declaration, so clouds_ is there before its
// texture and material_ before its instance. The faces start out as 255 because PaintFace writes
// three bytes of each four and leaves the alpha alone.
Dome::Dome(Engine& engine, filament::Scene& scene)
    : engine_(engine), scene_(scene), cloudTexture_(TextureOf(clouds_, engine)),
      mirrored_(MakeMirror(engine)), material_(LoadMaterial(engine, "sky")),
      paint_(material_->createInstance()), faces_(size_t(6 * kFace * kFace * 4), 255) {
    paint_->setParameter(
        "clouds", cloudTexture_,
        TextureSampler(TextureSampler::MinFilter::LINEAR, TextureSampler::MagFilter::LINEAR));
    Spread();
}

// One triangle, larger than the picture.
void Dome::Spread() {
    // The slanting side runs from (3, -1) to (-1, 3) and just touches (1, 1), so the square from
    // -1 to 1 is wholly covered.
    corners_ = VertexBuffer::Builder()
                   .vertexCount(3)
                   .bufferCount(1)
                   .attribute(VertexAttribute::POSITION, 0, VertexBuffer::AttributeType::FLOAT4)
                   .build(engine_);
    corners_->setBufferAt(
        engine_, 0, HandOver(std::vector<Vec4>{{-1, -1, 1, 1}, {3, -1, 1, 1}, {-1, 3, 1, 1}}));
    triangle_ = IndexBuffer::Builder()
                    .indexCount(3)
                    .bufferType(IndexBuffer::IndexType::USHORT)
                    .build(engine_);
    triangle_->setBuffer(engine_, HandOver(std::vector<uint16_t>{0, 1, 2}));
    const Entity entity = utils::EntityManager::get().create();
    // Priority 7 is Filament's last, so the sky is drawn after other things. It is not culled and
    // so gets by without a bounding box, and only views that include the layer kCameras show it.
    RenderableManager::Builder(1)
        .geometry(0, RenderableManager::PrimitiveType::TRIANGLES, corners_, triangle_)
        .material(0, paint_)
        .culling(false)
        .castShadows(false)
        .receiveShadows(false)
        .priority(7)
        .layerMask(0xff, kCameras)
        .build(engine_, entity);
    scene_.addEntity(entity);
    entity_ = Entity::smuggle(entity);
}

// Users go before what they use: the renderable before its paint and buffers, the instance before
// its material, and the indirect light before the cube map that it reflects.
Dome::~Dome() {
    Remove(entity_, engine_, scene_);
    scene_.setIndirectLight(nullptr);
    engine_.destroy(paint_);
    engine_.destroy(material_);
    engine_.destroy(corners_);
    engine_.destroy(triangle_);
    engine_.destroy(shine_);
    engine_.destroy(cloudTexture_);
    engine_.destroy(mirrored_);
}

// Only ShineFrom moves shown_ on. Small changes of the sky therefore add up against the same old
// one until they pass 0.002, and a slow sunset still renews the light. Mirror keeps its own
// account in mirroredSky_.
void Dome::Advance(const Environment& environment, const Light* sun) {
    const Sky sky(environment, sun);
    if (!shown_ || sky.Difference(*shown_) > 0 || sky.stars != shown_->stars) Paint(sky);
    paint_->setParameter("veil", environment.veil);
    paint_->setParameter("banks", math::float2{environment.banks, environment.drift});
    Mirror(sky);
    const float goal = sun ? (environment.isRoofed ? kBounceInRooms : kBounce) * sun->Strength *
                                 (1 - environment.night)
                           : 0;
    // The first picture starts at the goal, later ones go towards it in steps. A step of 0.04 is
    // above the threshold of 0.004 below, so the light is renewed until the goal is nearly
    // reached.
    const float bounce = shown_ ? Approach(bounce_, goal, kBounceStep) : goal;
    if (!shown_ || !shine_ || sky.Difference(*shown_) > 0.002f || ambient_ != environment.ambient ||
        neutral_ != environment.neutral || std::abs(bounce_ - bounce) > 0.004f)
        ShineFrom(sky, environment, bounce);
}

void Dome::Paint(const Sky& sky) {
    paint_->setParameter("zenith", Plain(sky.zenith));
    paint_->setParameter("horizon", Plain(sky.horizon));
    paint_->setParameter("ground", Plain(sky.ground));
    paint_->setParameter("sun", Plain(sky.sun));
    paint_->setParameter("glow", math::float4{Plain(sky.glow), sky.glowing});
    paint_->setParameter("white", Plain(sky.white));
    paint_->setParameter("shade", Plain(sky.shade));
    paint_->setParameter("cover", sky.cover);
    paint_->setParameter("stars", sky.stars);
    paint_->setParameter("gloom", sky.gloom);
}

// nextFace_ is the next face to paint, and 6 means that none is due. A difference of 0.1 starts a
// round that takes six calls, all from the one copy in mirroredSky_, so that the faces fit
// together at their edges. While a round is under way, only a leap of more than 0.2 starts it
// anew, and then all six faces are painted in one call. The very first call counts as a leap.
void Dome::Mirror(const Sky& sky) {
    constexpr float kSeen = 0.02f, kLeap = 0.2f;
    const float apart = mirroredSky_ ? sky.Difference(*mirroredSky_) : 1;
    const bool isLeap = apart > kLeap; // no puddle shines of the day that has been skipped
    if (isLeap || (nextFace_ == 6 && apart > kSeen)) {
        mirroredSky_ = sky;
        nextFace_ = 0;
    }
    if (nextFace_ == 6) return;
    do PaintFace(nextFace_++);
    while (isLeap && nextFace_ < 6);
    if (nextFace_ < 6) return;
    // The texture changes only when all six faces are ready, so no mixture of old and new sky is
    // ever mirrored. The smaller levels have to be made again after each upload.
    mirrored_->setImage(engine_, 0,
                        HandOver<Texture::PixelBufferDescriptor>(faces_, Texture::Format::RGBA,
                                                                 Texture::Type::UBYTE),
                        Texture::FaceOffsets(kFace * kFace * 4));
    mirrored_->generateMipmaps(engine_);
}

void Dome::PaintFace(int face) {
    // The faces lie one after another, 128 * 128 * 4 = 65536 bytes each. mirroredSky_ must be set
    // before this is called, which Mirror sees to.
    uint8_t* texel = &faces_[size_t(face * kFace * kFace * 4)];
    for (int y = 0; y < kFace; ++y)
        for (int x = 0; x < kFace; ++x, texel += 4) {
            const Vec3 c = mirroredSky_->At(DirectionOn(face, (float(x) + 0.5f) * 2 / kFace - 1,
                                                        (float(y) + 0.5f) * 2 / kFace - 1),
                                            clouds_);
            for (size_t i = 0; i < 3; ++i) texel[i] = Encoded(c[i]);
        }
}

// Builds a new light and hands it to the scene before the old one is destroyed, so that the scene
// does not point at a dead one. Three bands are nine coefficients, given as plain radiance.
// Whatever Advance compares with next time is noted down here.
void Dome::ShineFrom(const Sky& sky, const Environment& environment, float bounce) {
    IndirectLight* shine = IndirectLight::Builder()
                               .reflections(mirrored_)
                               .radiance(3, HarmonicsOf(sky, environment, bounce).data())
                               .intensity(1)
                               .build(engine_);
    scene_.setIndirectLight(shine);
    engine_.destroy(shine_);
    shine_ = shine;
    shown_ = sky;
    ambient_ = environment.ambient;
    neutral_ = environment.neutral;
    bounce_ = bounce;
}
