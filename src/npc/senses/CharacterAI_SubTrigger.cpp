#include "npc/senses/CharacterAI_SubTrigger.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "engine/physics/Collider.h"
#include "kit/Layers.h"
#include "kit/characters/abilities/Ability.h"

namespace {

constexpr float kRadius = 7;    // metres
constexpr float kGlance = 2.5f; // seconds

} // namespace

void CharacterAI_SubTrigger::AddTo(Object& character) {
    Object& around = character.AddChild("Noticed from here", {0, 1, 0});
    around.SetLayer(Layer::Doorway);
    around.Add<CharacterAI_SubTrigger>();
    around.Add<SphereCollider>([](SphereCollider& sphere) {
        sphere.Radius = kRadius;
        sphere.SetTrigger(true);
    });
}

void CharacterAI_SubTrigger::TriggerEnter(Collider& other) {
    const Object &player = *object->Parent(), &who = *other.object;
    auto* voice = who.Get<ChatEvent>();
    if (player.tag != "Player" || !voice || !Ability::CanAct(who)) return;
    const bool isAhead = who.ToLocal(player.Position()).z > 0;
    if (isAhead) voice->LookAt(player.Get<CharacterStatus>()->Headtrm.Get(), kGlance);
}
