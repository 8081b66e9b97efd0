/*
 * Makes one Filament renderable out of a Shape and a Paint and keeps it in step with them. The
 * constructor builds it outside the scene; Show chooses its near or far triangles, follows changes
 * of the paint and adds it to the scene, and Hide takes it out again. manner_ is the upper limit:
 * shadows asked for in Show are granted only as far as it allows. Matrices and boxes are mirrored
 * on their way to Filament.
 */
#include "engine/render/Drawing.h"

#include "engine/render/Border.h"

#include <filament/Box.h>
#include <filament/Engine.h>
#include <filament/RenderableManager.h>
#include <filament/Scene.h>
#include <filament/TransformManager.h>
#include <utils/EntityManager.h>

using filament::Box;
using filament::Engine;
using filament::RenderableManager;
using filament::TransformManager;
namespace math = filament::math;
using utils::Entity;

namespace {

constexpr auto kTriangles = RenderableManager::PrimitiveType::TRIANGLES;
// What fades covers whatever is drawn later, so water and glass, which have 4, come before it.
constexpr uint8_t kUsual = 4, kFading = 5, kFadingInside = 6;

uint8_t Priority(const Properties& over) {
    if (!over.Has("_Fade")) return kUsual;
    return over.Has("_Inside") ? kFadingInside : kFading;
}

// Also around a single point there is some room: nothing without any can be drawn.
Box Mirrored(const Bounds& box) {
    constexpr Vec3 kLeast{0.001f}; // metres
    // Each axis is widened on its own: a flat box with half sizes (1, 0, 1) gets (1, 0.001, 1).
    return {Mirrored(box.Center()), Plain(Max(box.Half(), kLeast))};
}

} // namespace

Drawing::Drawing(Engine& engine, filament::Scene& scene, std::shared_ptr<Shape> itsShape,
                 std::shared_ptr<Paint> itsPaint, const Manner& manner)
    : shape(std::move(itsShape)), paint(std::move(itsPaint)), engine_(engine), scene_(scene),
      manner_(manner), entity_(Entity::smuggle(utils::EntityManager::get().create())) {
    // The material can only take shadows away, never add any that the manner rules out. Ground
    // takes shadows but casts none.
    const Look look = paint->material->look;
    manner_.castsShadow &= look == Look::Solid;
    manner_.receivesShadow &= look == Look::Solid || look == Look::Ground;
    isNear_ = shape->Seen(true).count;
    Build();
}

// The number of primitives is fixed when a renderable is built, so Show calls this again when a
// rim has come or gone; Filament then replaces the entity's old component. Primitive 0 is the
// surface, and 1 draws the same triangles once more with the rim.
void Drawing::Build() {
    hasRim_ = paint->rim;
    surface_ = paint->surface;
    const Shape::Part part = shape->Seen(isNear_);
    RenderableManager::Builder builder(hasRim_ ? 2 : 1);
    for (size_t i = 0; i < size_t(hasRim_) + 1; ++i)
        builder.geometry(i, kTriangles, shape->vertices, shape->indices, part.from, part.count)
            .material(i, i ? paint->rim : paint->surface);
    builder.boundingBox(Mirrored(manner_.box))
        .priority(Priority(paint->over))
        .castShadows(Casts())
        .receiveShadows(Takes())
        .layerMask(0xff, manner_.cameras)
        .skinning(manner_.bones)
        .build(engine_, Entity::import(entity_));
}

Drawing::~Drawing() { Remove(entity_, engine_, scene_); }

void Drawing::MoveTo(const Mat4& at) {
    TransformManager& transforms = engine_.getTransformManager();
    transforms.setTransform(transforms.getInstance(Entity::import(entity_)), ::Mirrored(at));
}

void Drawing::Bend(std::span<const Mat4> bones) {
    math::mat4f mirrored[kMostBones];
    // Bones beyond those the renderable was built for are ignored. manner_.bones must not exceed
    // kMostBones, the length of the array above.
    const size_t count = std::min(bones.size(), manner_.bones);
    std::transform(bones.begin(), bones.begin() + std::ptrdiff_t(count), mirrored,
                   [](const Mat4& m) { return ::Mirrored(m); });
    RenderableManager& all = engine_.getRenderableManager();
    if (count) all.setBones(all.getInstance(Entity::import(entity_)), mirrored, count);
}

void Drawing::ShowTo(uint8_t cameras) {
    if (cameras == std::exchange(manner_.cameras, cameras)) return;
    RenderableManager& all = engine_.getRenderableManager();
    all.setLayerMask(all.getInstance(Entity::import(entity_)), 0xff, cameras);
}

void Drawing::Hide() {
    if (isShown_) scene_.remove(Entity::import(entity_));
    isShown_ = false;
}

void Drawing::Show(bool isNear, Shadows shadows) {
    const Shape::Part part = shape->Seen(isNear);
    if (!part.count) return Hide();
    // Build still uses the old isNear_ and shadows_; the comparisons below then bring the new
    // component up to date. As it has taken over the surface too, nothing counts as repainted
    // after it.
    if (hasRim_ != bool(paint->rim)) Build();
    const bool isRepainted = std::exchange(surface_, paint->surface) != paint->surface;
    if (isShown_ && isNear == isNear_ && shadows == shadows_ && !isRepainted) return;
    RenderableManager& all = engine_.getRenderableManager();
    const auto self = all.getInstance(Entity::import(entity_));
    if (isRepainted) all.setMaterialInstanceAt(self, 0, paint->surface);
    if (isNear != std::exchange(isNear_, isNear))
        for (size_t i = 0; i < size_t(hasRim_) + 1; ++i)
            all.setGeometryAt(self, i, kTriangles, shape->vertices, shape->indices, part.from,
                              part.count);
    // shadows_ has to change first, since Casts and Takes read it.
    if (shadows != std::exchange(shadows_, shadows)) {
        all.setCastShadows(self, Casts());
        all.setReceiveShadows(self, Takes());
    }
    if (!isShown_) scene_.addEntity(Entity::import(entity_));
    isShown_ = true;
}
