/*
 * Keeps a bubble in step with the m_Muteki flag of its invader's Health. Frame compares the two
 * each time and makes or destroys the bubble when they differ; a hit taken meanwhile brings a
 * sound, particles and, once for each bubble, a message. The flag itself is set by UFO_AI, from
 * wave to wave.
 */
#include "events/invaders/Shield.h"

#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "events/invaders/Invaders.h"
#include "kit/characters/EventHub.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "persistence/texts/Localize.h"
#include "world/effects/ParticleManager.h"

namespace {

constexpr float kRoomy = 1.25f; // times as wide as who is in it
constexpr float kTold = 5;      // seconds

} // namespace

// A dead invader counts as unshielded even with the flag still set, so Frame takes the bubble off
// a wreck.
bool Shield::IsUp() const {
    const auto* health = object->Get<Health>();
    return health && health->m_Muteki && health->IsAlive();
}

bool Shield::Protects(const Object& part) {
    const auto* shield = part.GetAbove<Shield>();
    return shield && shield->IsUp();
}

void Shield::Created() {
    EventHub::Register(*object, events::OnHealthDamageDetails, *this, &Shield::TookDamage);
}

void Shield::TookDamage(float, Vec3 position, Vec3, Object*) {
    if (!IsUp()) return;
    Game::Instance().audio.PlayAt("Tin", position);
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(*object, ParticleManager::Ptype::Sphere1, true, false);
    Tell();
}

void Shield::Tell() {
    if (!std::exchange(isTold_, true))
        System().messages->MessageAdd(Localize::FindKey(News), kTold);
}

void Shield::Frame() {
    if (IsUp() == bool(bubble_)) return;
    if (bubble_) {
        isTold_ = false;
        return bubble_->Destroy();
    }
    Game& game = Game::Instance();
    const Bounds body = ExtentOf(*object);
    const Vec3 size = body.Size();
    bubble_ = game.world.Copy(*Ref(game.resources.Find("Effect/Shield")),
                              {.parent = object.Get(), .position = body.Center()});
    // The bubble inherits its parent's scale, so that is divided out: a body 4 metres across at
    // scale 2 gets 4 * 1.25 / 2 = 2.5.
    bubble_->SetLocalScale(Vec3{std::max({size.x, size.y, size.z}) * kRoomy} /
                           object->WorldScale());
}
