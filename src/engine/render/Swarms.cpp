/*
 * Rebuilds the quads of all visible particle systems each time Advance is called. An Onlooker
 * holds the main camera's place and axes; QuadsOf passes each particle through Add, which sizes
 * and fades it, and Sides, which turns its quad. The corners then go to a Swarm, which owns the
 * buffers, material instance and entity of one system. Swarms are carried over from one call to
 * the next as long as their system is drawn and fits.
 */
#include "engine/render/Swarms.h"

#include "engine/render/Border.h"
#include "engine/render/Camera.h"
#include "engine/render/Packages.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Visibility.h"
#include "math/Bounds.h"

#include <filament/Box.h>
#include <filament/IndexBuffer.h>
#include <filament/Material.h>
#include <filament/MaterialInstance.h>
#include <filament/RenderableManager.h>
#include <filament/TextureSampler.h>
#include <filament/VertexBuffer.h>

#include <bit>

using filament::IndexBuffer;
using filament::RenderableManager;
using filament::TextureSampler;
using filament::VertexAttribute;
using filament::VertexBuffer;
using utils::Entity;
using Form = ParticleSystem::Shape;
using Particle = ParticleSystem::Particle;

namespace {

constexpr auto kTriangles = RenderableManager::PrimitiveType::TRIANGLES;
constexpr float kPetalsWhole = 2.5f; // metres from the lens
constexpr uint8_t kOverWater = 5;    // and over glass: those have the priority 4

struct Corner {
    filament::math::float3 at;
    std::array<uint8_t, 4> color;
    Vec2 uv; // -1..1
};

struct Quads {
    std::vector<Corner> corners;
    // Inside out, so that the first quad joined to it sets both ends. It is no valid box until
    // then, which is why Advance leaves out systems without quads before Show reads it.
    Bounds box{Vec3{1e9f}, Vec3{-1e9f}};
};

struct Onlooker {
    Vec3 at, right, up, forward;
    float pixel;  // its width a metre away
    float corner; // how far beside the middle of the view a corner is there

    // If the view is 1 m high a metre away and has 1,000 pixels, a pixel is 1 mm wide there. The
    // lower limit of 1 avoids a division by zero.
    explicit Onlooker(const Camera& camera)
        : at(camera.object->Position()), right(camera.object->Right()), up(camera.object->Up()),
          forward(camera.object->Forward()),
          pixel(2 * camera.HalfView(1).y / std::max(camera.Pixels().y, 1.f)),
          corner(Length(camera.HalfView(1))) {}

    // Tests a ball around the system against a cone that encloses the corners of the view. With a
    // corner of 1, a reach of 2 and 10 m ahead, it may be 13 m beside the axis (11 < 12), but not
    // 15 (13 > 12).
    bool MaySee(const ParticleSystem& system) const {
        const Vec3 way = system.object->Position() - at;
        const float reach = system.Reach(), ahead = Dot(way, forward);
        return Length(way) < system.SeenFrom + reach &&
               Length(way - forward * ahead) - reach < (ahead + reach) * corner;
    }
};

// From the middle of a quad to its right and its upper edge.
std::pair<Vec3, Vec3> Sides(const ParticleSystem& system, const Particle& p, float half,
                            const Onlooker& eye) {
    const Form form = system.Form;
    // The order matters: a system that sticks keeps its own axes, whatever its form.
    if (system.Sticks) return {system.object->Right() * half, system.object->Up() * half};
    // Lies flat on the ground, along x and z.
    if (form == Form::Ring) return {{half, 0, 0}, {0, 0, half}};
    // Without a length there is no direction to cross with, so such a streak becomes a plain
    // square that faces the camera.
    if (form == Form::Streak && p.at != p.tail) {
        const Vec3 along = (p.at - p.tail) / 2, toEye = eye.at - p.at;
        const Vec3 across = Normalize(Cross(along, toEye)) * half;
        // The second cross product points along the streak and is as long as half its width, so
        // the quad reaches that much beyond both ends.
        return {across, along + Cross(Normalize(toEye), across)};
    }
    const bool turns = !system.Sprite && (form == Form::Star || form == Form::Petal ||
                                          form == Form::Flake || form == Form::Mist);
    if (!turns) return {eye.right * half, eye.up * half};
    const float c = std::cos(p.turn) * half, s = std::sin(p.turn) * half;
    // The width of a petal swings between 0.3 and 1 of the whole, three times in each turn, as if
    // it tumbled.
    const float tumbled = form == Form::Petal ? 0.65f + 0.35f * std::sin(3 * p.turn) : 1;
    return {(eye.right * c + eye.up * s) * tumbled, eye.up * c - eye.right * s};
}

void Add(Quads& to, const ParticleSystem& system, const Particle& p, const Onlooker& eye) {
    const float ahead = Dot(p.at - eye.at, eye.forward);
    // Beside or behind the lens the least size below would be zero or negative.
    if (ahead <= 0) return;
    // What is finer than a pixel would flicker, and what touches the lens would hide all else.
    const float size = std::max(p.size, 2 * eye.pixel * ahead);
    // A petal is small, but big before the lens.
    const float clear = system.Form == Form::Petal ? kPetalsWhole : 0.6f + p.size;
    // What was widened gets paler in return: if a pixel is 1 mm at 1 m, a flake of 1 cm at 20 m is
    // drawn 4 cm wide with a quarter of its alpha. Nearer than 0.2 m nothing is left.
    const float alpha = p.alpha * p.size / size * Ramp(0.2f, clear, ahead);
    // Clamped first, since a float beyond the range of a byte has no defined conversion.
    const auto byte = [](float x) { return uint8_t(std::clamp(x, 0.f, 1.f) * 255); };
    const std::array color{byte(p.color.x), byte(p.color.y), byte(p.color.z), byte(alpha)};
    const auto [x, y] = Sides(system, p, size / 2, eye);
    // The corners are the middle plus or minus x and y, so the sum of their absolute values is
    // just the half extent of the box around them.
    const Vec3 middle = (p.at + p.tail) / 2, reach = Abs(x) + Abs(y);
    // The corners go round the quad, as MakeTriangles expects. Only they are mirrored here; the
    // box stays unmirrored until Show.
    for (const Vec2 uv : {Vec2{-1, -1}, Vec2{1, -1}, Vec2{1, 1}, Vec2{-1, 1}})
        to.corners.push_back({Mirrored(middle + x * uv.x + y * uv.y), color, uv});
    to.box = Joined(to.box, {middle - reach, middle + reach});
}

Quads QuadsOf(const ParticleSystem& system, const Onlooker& eye) {
    const std::vector<Particle> particles = system.InAir();
    Quads quads;
    quads.corners.reserve(4 * particles.size());
    for (const Particle& particle : particles) Add(quads, system, particle, eye);
    return quads;
}

// Rooms have lamps.
Vec3 LightOn(const ParticleSystem& system, const Environment& air) {
    // The first case that fits decides, so a glowing sprite is lit as glowing.
    if (system.Glows) return Blend(1.1f, 1.8f, air.night);
    if (system.Sprite) return 1;
    if (air.isRoofed) return Blend(1, 0.7f, air.night);
    // By day the light is white; as night grows it takes on the colour of the horizon, and beyond
    // 0.85 it turns to a dim blue.
    const Vec3 dusk = Blend(Linear(air.horizon), Vec3{1}, 0.3f);
    return Blend(Vec3{1}, Blend(dusk, {0.17f, 0.2f, 0.3f}, Ramp(0.85f, 1, air.night)), air.night);
}

VertexBuffer* MakeCorners(filament::Engine& engine, size_t quads) {
    using Type = VertexBuffer::AttributeType;
    constexpr uint8_t size = sizeof(Corner);
    return VertexBuffer::Builder()
        .vertexCount(uint32_t(4 * quads))
        .bufferCount(1)
        .attribute(VertexAttribute::POSITION, 0, Type::FLOAT3, offsetof(Corner, at), size)
        .attribute(VertexAttribute::COLOR, 0, Type::UBYTE4, offsetof(Corner, color), size)
        .normalized(VertexAttribute::COLOR)
        .attribute(VertexAttribute::UV0, 0, Type::FLOAT2, offsetof(Corner, uv), size)
        .build(engine);
}

IndexBuffer* MakeTriangles(filament::Engine& engine, size_t quads) {
    std::vector<uint32_t> all;
    // Quad 3 gets 12, 13, 14 and 12, 14, 15. The pattern is the same for every frame, so it is
    // written once for the whole room and Show draws only its beginning.
    for (uint32_t quad = 0; quad < quads; ++quad)
        for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) all.push_back(4 * quad + corner);
    IndexBuffer* triangles = IndexBuffer::Builder()
                                 .indexCount(uint32_t(all.size()))
                                 .bufferType(IndexBuffer::IndexType::UINT)
                                 .build(engine);
    triangles->setBuffer(engine, HandOver(std::move(all)));
    return triangles;
}

} // namespace

class Swarms::Swarm {
public:
    // Takes more room than asked for, so that a growing system seldom needs new buffers: 10 quads
    // get 64, and 40 get 128. The box is only a placeholder, and the corners are empty, until Show
    // is called.
    Swarm(Swarms& all, size_t quads)
        : all_(all), room_(std::bit_ceil(quads + 32)), corners_(MakeCorners(all.engine_, room_)),
          triangles_(MakeTriangles(all.engine_, room_)), paint_(all.material_->createInstance()) {
        RenderableManager::Builder(1)
            .geometry(0, kTriangles, corners_, triangles_)
            .material(0, paint_)
            .boundingBox({{}, {1}})
            .priority(kOverWater)
            .castShadows(false)
            .receiveShadows(false)
            .build(all.engine_, entity_);
        all.scene_.addEntity(entity_);
    }
    ~Swarm() {
        // The renderable goes first, because it still refers to the material instance and the
        // buffers destroyed after it.
        Remove(Entity::smuggle(entity_), all_.engine_, all_.scene_);
        all_.engine_.destroy(paint_);
        all_.engine_.destroy(corners_);
        all_.engine_.destroy(triangles_);
    }
    bool Holds(size_t quads) const { return quads <= room_; }

    void Show(Quads quads, uint8_t cameras) {
        RenderableManager& renderables = all_.engine_.getRenderableManager();
        const auto self = renderables.getInstance(entity_);
        // Four corners make six indices. What lies in the buffers beyond this count is left over
        // and not drawn.
        renderables.setGeometryAt(self, 0, kTriangles, corners_, triangles_, 0,
                                  quads.corners.size() / 4 * 6);
        // The centre is mirrored like the corners, but the half extent is not, as it must stay
        // positive.
        renderables.setAxisAlignedBoundingBox(
            self, {Mirrored(quads.box.Center()), Plain(quads.box.Half())});
        // Clears all eight layer bits and sets those given, so that quads turned towards one
        // camera are not shown to another.
        renderables.setLayerMask(self, 0xff, cameras);
        // Comes last, since it gives away the corners whose number is needed above.
        corners_->setBufferAt(all_.engine_, 0, HandOver(std::move(quads.corners)));
    }

    void Paint(const ParticleSystem& system, const Environment& air) {
        // -1 tells the material to use the sprite instead of a form.
        paint_->setParameter("shape", system.Sprite ? -1 : int(system.Form));
        paint_->setParameter("sprite", all_.textures_.Of(system.Sprite),
                             TextureSampler(TextureSampler::MinFilter::LINEAR_MIPMAP_LINEAR,
                                            TextureSampler::MagFilter::LINEAR));
        // Mere added light would be lost against the bright day.
        const float covers = system.Glows ? Blend(0.9f, 0.5f, air.night) : 1;
        paint_->setParameter("light", filament::math::float4{Plain(LightOn(system, air)), covers});
    }

private:
    Swarms& all_;
    // Declared before the buffers, because members are initialised in this order and both are
    // sized by it.
    const size_t room_;
    VertexBuffer* const corners_;
    IndexBuffer* const triangles_;
    filament::MaterialInstance* const paint_;
    const Entity entity_ = utils::EntityManager::get().create();
};

Swarms::Swarms(filament::Engine& engine, filament::Scene& scene, Textures& textures)
    : engine_(engine), scene_(scene), textures_(textures),
      material_(LoadMaterial(engine, "particle")) {}

Swarms::~Swarms() {
    // Each swarm holds an instance of the material, so they must be gone before it. Left to
    // itself, the map would die only after this body.
    swarms_.clear();
    engine_.destroy(material_);
}

void Swarms::Advance(const Visibility& world) {
    // What is not moved back into swarms_ below dies with this map on return: systems that are
    // gone, unseen or empty, and all of them if there is no main camera.
    auto before = std::exchange(swarms_, {});
    const Camera* main = world.Main();
    if (!main) return;
    const Onlooker eye(*main);
    // One bit by the camera's place in the list: the third gives 4. A byte has room for eight.
    const auto its =
        uint8_t(1 << (std::ranges::find(world.Cameras(), main) - world.Cameras().begin()));
    for (const ParticleSystem* system : world.Particles()) {
        if (!(main->LayerMask >> system->object->Layer() & 1) || !eye.MaySee(*system)) continue;
        Quads quads = QuadsOf(*system, eye);
        const size_t count = quads.corners.size() / 4;
        if (!count) continue;
        // For a system that was not drawn last time, before[] yields an empty pointer, and the
        // next line makes a swarm. One that has become too small is replaced; one that is too
        // large is kept.
        std::unique_ptr<Swarm>& swarm = swarms_[system->id()] = std::move(before[system->id()]);
        if (!swarm || !swarm->Holds(count)) swarm = std::make_unique<Swarm>(*this, count);
        swarm->Show(std::move(quads), its);
        swarm->Paint(*system, world.environment);
    }
}
