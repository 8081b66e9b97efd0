/*
 * Watches each frame for the player close in front of the object, and starts a greeting if one is
 * due. Greet halts the walk, smiles, waves and speaks, then books GoOn, which undoes aim, gesture
 * and halt after kStop. Both hang on quietUntil_, which keeps Frame from greeting again meanwhile.
 */
#include "scenes/proving/Greeter.h"

#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "kit/characters/abilities/Ability.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kNear = 2.4f;              // metres
constexpr float kStop = 1.8f, kSpeech = 3; // seconds
constexpr float kPause = 45;               // before the next hello

} // namespace

void Greeter::Frame() {
    const auto* system = SystemManager::Instance();
    const auto* controller = object->Get<RigidbodyCharacterController>();
    if (!system || !system->m_Character || Game::Instance().time.Now < quietUntil_) return;
    // In the object's own space, z above 0 means ahead of it; a player 2 metres behind its back
    // gets no hello.
    const Vec3 player = object->ToLocal(system->m_Character->Position());
    const bool isInSight = player.z > 0 && Length(player) < kNear;
    const bool isFree = std::ranges::none_of(
        controller->m_Abilities, [](auto& ability) { return ability && ability->m_Active; });
    if (isInSight && isFree && Ability::CanAct(*object)) Greet();
}

void Greeter::Greet() {
    // Set before the rest: Frame stays quiet for 45 seconds, so GoOn, due after 1.8, comes long
    // before another greeting.
    quietUntil_ = Game::Instance().time.Now + double(kPause);
    auto* status = object->Get<CharacterStatus>();
    auto* controller = object->Get<RigidbodyCharacterController>();
    status->SetShapeSmile(kSpeech);
    status->MouthTalk(kStop);
    object->Get<NavAgent>()->Stop();
    controller->TryStartGenericAnime("", "byebye", true, true, false, false);
    controller->m_AimAt = SystemManager::Instance()->m_Character->Position();
    System().bubbles->ChatNewText(object.Get(), Localize::GetGreeting(*status));
    After(kStop, &Greeter::GoOn);
}

void Greeter::GoOn() {
    auto* controller = object->Get<RigidbodyCharacterController>();
    controller->m_AimAt.reset();
    controller->TryStopGenericAnime(false);
    object->Get<NavAgent>()->Resume();
}
