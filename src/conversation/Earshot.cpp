/*
 * Has the player and whoever enters the sphere notice each other, and tells the latter when they
 * part.
 */
#include "conversation/Earshot.h"

#include "conversation/ChatEvent.h"
#include "npc/CharacterAI.h"
#include "npc/moods/Moods.h"
#include "npc/senses/Around.h"

namespace {

constexpr float kRadius = 2.5f; // metres

} // namespace

void Earshot::AddTo(Object& character) { AddAround<Earshot>(character, "Earshot", kRadius); }

void Earshot::TriggerEnter(Collider& other) {
    Object& player = *object->Parent();
    auto* voice = other.object->Get<ChatEvent>();
    // The parent's tag is checked at each event, so a sphere whose owner isn't the player just now
    // does nothing.
    if (player.tag != "Player" || !voice) return;
    player.Get<ChatEvent>()->Aisatu(other);
    voice->Aisatu(*player.Get<CapsuleCollider>());
    if (auto* mind = other.object->Get<CharacterAI>()) CheckMoodParticle(*mind);
}

void Earshot::TriggerExit(Collider& other) {
    if (auto* voice = other.object->Get<ChatEvent>(); voice && object->Parent()->tag == "Player")
        voice->PlayerLeft();
}
