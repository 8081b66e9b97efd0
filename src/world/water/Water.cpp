/*
 * Makes characters swim, or only wade where DontSwim is set, and answers where water and its shore
 * are. Entering may splash, and then runs the same step as staying, which tries again until the
 * character is able to swim. Swim and Dive are added to a character at the first touch of water.
 * At is the common test for a point, and ShoreOf builds on it.
 */
#include "world/water/Water.h"

#include "actions/water/Dive.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/ParticleSystem.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/abilities/ShortClimb.h"
#include "world/effects/ParticleManager.h"
#include "world/sound/SoundManager.h"

namespace {

// Compared with a squared distance, so it is about 28 metres.
constexpr float kHeardWithin = 800; // metres, squared
constexpr float kSwimDepthOfMen = 1.6f;
// Each hold but Navigation keeps a character from starting to swim.
constexpr uint32_t kBusy = ~uint32_t(Hold::Navigation); // a horse swims with its rider

CharacterController* ControllerOf(const Collider& collider) {
    // Triggers that a character carries do not count as its body.
    return collider.IsTrigger() ? nullptr : collider.object->GetAbove<CharacterController>();
}

Swim& SwimOf(Object& character) {
    if (auto* known = character.Get<Swim>()) return *known;
    Swim& swim = character.Add<Swim>();
    const auto* status = character.Get<CharacterStatus>();
    // Others keep the default depth of the ability.
    if (status && status->Sex == 0) swim.m_SwimDepth = kSwimDepthOfMen;
    character.Add<Dive>();
    return swim;
}

// Who wades climbs out as a swimmer does: by walking against the edge.
void ClimbBy(AbilityStartType start, const CharacterController* wader) {
    auto* climb = wader ? wader->object->Get<ShortClimb>() : nullptr;
    if (climb) climb->m_StartType = start;
}

} // namespace

const Water* Water::At(Vec3 point) {
    const Water* highest = nullptr;
    // A tiny sphere stands for the point. Where volumes overlap, the one with the highest surface
    // wins: of 2 and 3, the one at 3.
    for (const Collider* collider : Game::Instance().physics.OverlapSphere(
             point, 0.01f, {.mask = Layer::Bit(Layer::Water), .triggers = true})) {
        const auto* water = collider->object->Get<Water>();
        if (water && (!highest || water->FogHeight > highest->FogHeight)) highest = water;
    }
    return highest;
}

// Large waters are made of several volumes: passing from one into the next makes no splash.
void Water::TriggerEnter(Collider& other) {
    const CharacterController* controller = ControllerOf(other);
    // Asked before TriggerStay, which may start the swimming and so hide that the character has
    // only just come in.
    if (controller && !SwimOf(*controller->object).m_Active) Splash(*controller);
    if (DontSwim) ClimbBy(AbilityStartType::Automatic, controller);
    TriggerStay(other);
}

void Water::TriggerExit(Collider& other) {
    if (DontSwim) ClimbBy(AbilityStartType::ButtonDown, ControllerOf(other));
}

// Not everybody can swim at once: some are still rising, lie limp, or sit in a boat.
void Water::TriggerStay(Collider& other) {
    CharacterController* controller = DontSwim ? nullptr : ControllerOf(other);
    if (!controller || HeldBody::IsHeld(*controller->object, kBusy)) return;
    Swim& swim = SwimOf(*controller->object);
    // Asked before the other abilities are stopped, so that nobody loses what they are doing
    // without getting to swim.
    if (!controller->CanStart(swim)) return;
    controller->TryStopAllAbilities();
    controller->SetEnabled(true);
    controller->TryStartAbility(swim);
}

void Water::Splash(const CharacterController& controller) {
    const Vec3 at = controller.object->Position();
    // Without a SystemManager the distance is not checked.
    if (SystemManager::Instance() && System().GetDistancePlayer(at) > kHeardWithin) return;
    SoundManager::PlaySe("Splash");
    if (!m_EntrySplash && ParticleManager::Instance())
        m_EntrySplash = ParticleManager::Instance()->WaterSplashShare;
    // Only a fast fall throws up water, though the sound has played by now. With a limit of 2, a
    // vertical speed of -3 does and -1 does not; the sign of the limit does not matter.
    if (!m_EntrySplash || controller.Velocity().y >= -std::abs(m_EntrySplashVerticalVelocity))
        return;
    m_EntrySplash->object->SetPosition({at.x, FogHeight, at.z});
    m_EntrySplash->object->SetActive(true);
    m_EntrySplash->Play();
}

std::optional<Vec3> Water::ShoreOf(Vec3 point) {
    constexpr float kFarthest = 400, kAbove = 1.5f, kBelow = 0.3f, kAside = 0.3f; // metres
    constexpr int kSides = 12;
    const Water* water = At(point);
    if (!water) return {};
    const Game& game = Game::Instance();
    const auto dryAt = [&](Vec3 at) -> std::optional<Vec3> {
        // The ray starts 1.5 above the surface and is 1.8 long, so it finds ground from there down
        // to 0.3 below the surface.
        at.y = water->FogHeight + kAbove;
        const auto ground =
            game.physics.Raycast(at, {0, -1, 0}, kAbove + kBelow, {.mask = Layer::kGround});
        // Ground counts if it is not itself in water, belongs to nothing animated, and can be
        // walked to within 0.3 metres.
        const bool isShore = ground && !At(ground->point) &&
                             !ground->collider->object->GetAbove<Animator>() && // a boat
                             game.navigation.Nearest(ground->point, kAside);
        return isShore ? std::optional(ground->point) : std::nullopt;
    };
    // Searches in growing rings, a metre apart, with a direction every 30 degrees, so a near shore
    // is found before a far one. A direction counts only if the spot a metre further is dry too,
    // and that spot is returned. If none is found up to the limit, the result is empty.
    for (float far = 1; far < kFarthest; ++far)
        for (int side = 0; side < kSides; ++side) {
            const Vec3 way = Turned({0, 360.f / kSides * float(side), 0}) * Vec3{0, 0, 1};
            if (!dryAt(point + way * far)) continue;
            if (const auto place = dryAt(point + way * (far + 1))) return place; // off the edge
        }
    return {};
}
