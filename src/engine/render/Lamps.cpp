/*
 * Keeps Filament's lights in step with the world's: one entity for the sun that lasts as long as
 * the object, and one for each of the nearest lamps. Advance chooses the lamps anew each time, but
 * carries their entities over by light id in lit_, so that a lamp which stays is only updated.
 * Rehearse adds a lamp that the next Advance takes away, so it has to be called after the Advance
 * of the picture it is meant for.
 */
#include "engine/render/Lamps.h"

#include "engine/render/Border.h"

#include <filament/Engine.h>
#include <filament/LightManager.h>
#include <filament/Scene.h>
#include <utils/EntityManager.h>

#include <algorithm>

using filament::Engine;
using filament::LightManager;
using utils::Entity;

namespace {

constexpr float kFullUpTo = 0.7f; // of the way to the first lamp that is left out

// Any shadowFar switches shadows off altogether. Cascades that are not stable, and a single map
// bent towards the camera, draw saws on sunlit walls; they let the sun through ceilings, too.
LightManager::ShadowOptions ShadowsFor(const Lamps::Shadows& wanted) {
    constexpr float kSplits[] = {14, 75}; // metres
    LightManager::ShadowOptions shadow;
    shadow.mapSize = uint32_t(wanted.pixels);
    shadow.shadowCascades = uint8_t(std::size(kSplits) + 1);
    shadow.stable = true;
    shadow.polygonOffsetSlope = 0.8f;
    shadow.polygonOffsetConstant = 0.1f;
    shadow.normalBias = 1;
    // Filament wants the splits as parts of the range. A range of 100 m gives 0.14 and 0.75; with
    // 50 m the second would be 1.5 and is held at 1.
    for (size_t i = 0; i < std::size(kSplits); ++i)
        shadow.cascadeSplitPositions[i] = std::min(kSplits[i] / wanted.range, 1.f);
    return shadow;
}

} // namespace

Lamps::Lamps(Engine& engine, filament::Scene& scene)
    : engine_(engine), scene_(scene), sun_(Entity::smuggle(utils::EntityManager::get().create())) {
    LightManager::Builder(LightManager::Type::DIRECTIONAL)
        .castShadows(true)
        .build(engine, Entity::import(sun_));
    scene.addEntity(Entity::import(sun_));
}

// The engine and the scene are still used here, so they must outlive this object.
Lamps::~Lamps() {
    for (const auto& [id, entity] : lit_) Remove(entity, engine_, scene_);
    if (rehearsal_) Remove(rehearsal_, engine_, scene_);
    Remove(sun_, engine_, scene_);
}

// The first sun found counts; null if the world has none.
const Light* Lamps::SunOf(const Visibility& world) {
    const auto sun = std::ranges::find(world.Lights(), Light::Kind::Sun, &Light::Shines);
    return sun == world.Lights().end() ? nullptr : *sun;
}

const Light* Lamps::BeamNear(const Visibility& world, Vec3 eye) {
    const Light* nearest = nullptr;
    float least = kFarthest;
    for (const Light* light : world.Lights()) {
        const float away = Distance(light->object->Position(), eye);
        if (light->Shines != Light::Kind::Spot || !light->CastsShadow) continue;
        // The eye must be within the light's own reach, too: a spot that reaches 10 m is passed
        // over from 12 m away, even if no other is nearer.
        if (away > std::min(least, light->Reach)) continue;
        nearest = light, least = away;
    }
    return nearest;
}

void Lamps::Advance(const Visibility& world, const Light* sun, Vec3 eye, const Shadows& shadows) {
    TurnSun(sun, shadows);
    if (const int lamp = std::exchange(rehearsal_, 0)) Remove(lamp, engine_, scene_);
    struct Candidate {
        float distance, strength;
        const Light* light;
    };
    std::vector<Candidate> lamps;
    for (const Light* light : world.Lights()) {
        // A street lamp of strength 5 has 2 when night is 0.4. By day it has 0 and takes no place
        // among the lamps below.
        const float strength = light->Strength * (light->OnlyAtNight ? world.environment.night : 1);
        if (light->Shines != Light::Kind::Sun && strength > 0)
            lamps.push_back({Distance(light->object->Position(), eye), strength, light});
    }
    std::ranges::sort(lamps, {}, &Candidate::distance);
    // Must be read before the list is cut, since it is the distance of the 121st lamp, the first
    // without a place.
    const float end = std::min(lamps.size() > kMost ? lamps[kMost].distance : kFarthest, kFarthest);
    lamps.resize(std::min(lamps.size(), kMost));
    // If that lamp is 100 m away, the others are at full strength up to 70 m and fade towards 100
    // m. So one that loses its place to another is already dark and does not go out with a jump.
    for (Candidate& lamp : lamps) lamp.strength *= Ramp(end, end * kFullUpTo, lamp.distance);

    size_t spots = 0;
    std::map<Id, int> before = std::exchange(lit_, {});
    for (const Candidate& lamp : lamps) {
        // Moves the entry with its entity, which Set then finds instead of making a new one. What
        // stays in before belongs to lights that are gone, dark or no longer among the nearest.
        if (auto known = before.extract(lamp.light->id())) lit_.insert(std::move(known));
        const bool isSpot = lamp.light->Shines == Light::Kind::Spot;
        // The count goes up only for spots that cast shadows, as the conditions before it are
        // tested first. The list is sorted, so the nearest two get them.
        Set(*lamp.light, lamp.strength,
            isSpot && lamp.light->CastsShadow && spots++ < kShadowySpots);
    }
    for (const auto& [id, entity] : before) Remove(entity, engine_, scene_);
}

void Lamps::Rehearse(Vec3 eye) {
    // One is enough, however often this is called before the next Advance.
    if (rehearsal_) return;
    const Entity entity = utils::EntityManager::get().create();
    LightManager::Builder(LightManager::Type::POINT)
        .position(Mirrored(eye))
        .falloff(10)
        .intensityCandela(1e-4f)
        .build(engine_, entity);
    scene_.addEntity(entity);
    rehearsal_ = Entity::smuggle(entity);
}

// Without a sun the entity stays, with no intensity and no shadow. Its colour and direction are
// left as they were.
void Lamps::TurnSun(const Light* sun, const Shadows& shadows) {
    LightManager& lights = engine_.getLightManager();
    const auto self = lights.getInstance(Entity::import(sun_));
    // A matt white surface gives back 1/pi of the light that falls on it, so the factor makes a
    // strength of 1 come out as 1.
    lights.setIntensity(self, sun ? sun->Strength * kPi : 0);
    lights.setShadowCaster(self, sun && sun->CastsShadow && sun->Strength > 0);
    if (sun) {
        lights.setColor(self, Plain(Linear(sun->Tint)));
        lights.setDirection(self, Mirrored(sun->object->Forward()));
    }
    // Stores the new options while comparing with the old, so that Filament gets them only when
    // they change.
    if (shadows != std::exchange(shadows_, shadows))
        lights.setShadowOptions(self, ShadowsFor(shadows));
}

void Lamps::Set(const Light& light, float strength, bool castsShadow) {
    LightManager& lights = engine_.getLightManager();
    const bool isSpot = light.Shines == Light::Kind::Spot;
    auto [at, isNew] = lit_.try_emplace(light.id(), 0);
    if (isNew) {
        const Entity entity = utils::EntityManager::get().create();
        LightManager::Builder(isSpot ? LightManager::Type::SPOT : LightManager::Type::POINT)
            .build(engine_, entity);
        scene_.addEntity(entity);
        at->second = Entity::smuggle(entity);
    }
    const auto self = lights.getInstance(Entity::import(at->second));
    lights.setPosition(self, Mirrored(light.object->Position()));
    lights.setColor(self, Plain(Linear(light.Tint)));
    lights.setFalloff(self, light.Reach);
    if (isSpot) {
        lights.setDirection(self, Mirrored(light.object->Forward()));
        lights.setShadowCaster(self, castsShadow);
        // Angle is the whole width of the cone, but Filament measures from its axis: 60 degrees
        // end at 30, and the light begins to fade at 21.
        lights.setSpotLightCone(self, Rad(light.Angle) * 0.35f, Rad(light.Angle) * 0.5f);
    }
    // One metre away candela and lux are the same number, so pi serves here as it does for the
    // sun.
    lights.setIntensityCandela(self, strength * kPi);
}
