/*
 * Answers each blow that its owner survives with a bubble. Created registers TookDamage for the
 * damage event, which picks a word by the share of life left and shows it under the owner's name.
 * Whoever has no CharacterStatus gets a "Mouth" of its own, made at the first blow and kept for
 * the later ones.
 */
#include "npc/fights/Groans.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "engine/physics/Collider.h"
#include "kit/characters/EventHub.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kHeard = 15, kShown = 6; // metres, seconds
constexpr float kOver = 0.4f;            // metres
constexpr float kHighest = 2.5f;         // metres above its feet, so that it is in the picture

constexpr struct {
    float left; // share of its life
    const char* word;
} kWords[] = {{0.25f, ".faint"}, {0.5f, ".hurt"}, {1, ".fresh"}};

} // namespace

void Groans::Created() {
    EventHub::Register(*object, events::OnHealthDamageDetails, *this, &Groans::TookDamage);
}

void Groans::TookDamage(float amount, Vec3, Vec3, Object*) {
    const auto& health = *object->Get<Health>();
    if (amount <= 0 || !health.IsAlive()) return;
    const float left = health.m_CurrentHealth / health.m_MaxHealth;
    const auto* word =
        std::ranges::find_if(kWords, [&](const auto& each) { return left <= each.left; });
    const auto* status = object->Get<CharacterStatus>();
    const auto* body = status ? nullptr : object->GetBelow<Collider>();
    if (body && !mouth_) {
        mouth_ = object->AddChild("Mouth");
        const Bounds hull = body->Bounds();
        Vec3 at = hull.Center();
        // A hull from 0 to 6 gets its mouth at 2.5, one from 0 to 1.8 at 1.8.
        at.y = std::min(hull.hi.y, hull.lo.y + kHighest);
        mouth_->SetPosition(at);
    }
    System().bubbles->Show(*object, status ? Localize::GetName(*status) : Localize::FindKey(Kind),
                           Localize::FindKey(std::string(Kind) + word->word), kOver, kHeard, kShown,
                           mouth_.Get());
}
