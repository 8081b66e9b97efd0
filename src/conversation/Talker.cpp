#include "conversation/Talker.h"

#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "conversation/ChatEvent.h"
#include "kit/characters/CharacterController.h"
#include "npc/CharacterAI.h"

namespace {

constexpr float kStop = 3, kGesture = 2.1f; // seconds

} // namespace

Talker& Talker::Of(Object& character) {
    auto* talker = character.Get<Talker>();
    return talker ? *talker : character.Add<Talker>();
}

void Talker::Answer(const Object& other, const std::string& words) {
    if (auto* voice = object->Get<ChatEvent>()) voice->Chat(words);
    if (!IsHumanoid(*object)) object->Get<DanceGeneric>()->Naku(DanceGeneric::NakuType::Stand1);
    if (auto* mind = object->Get<CharacterAI>()) mind->StopTalkWait = kStop;
    Face(other);
}

void Talker::Face(const Object& other) {
    const auto* sit = object->Get<Sit>();
    if (sit && sit->m_Active) return;
    if (auto* controller = object->Get<CharacterController>())
        controller->m_AimAt = other.Position();
    Cancel(&Talker::GoOn);
    After(kStop, &Talker::GoOn);
}

void Talker::GoOn() {
    if (auto* controller = object->Get<CharacterController>()) controller->m_AimAt.reset();
}

void Talker::Gesture(const char* state, const char* base) {
    if (auto* anime = object->Get<GenericAnime>())
        anime->PlayFor(kGesture, base, state, true, true);
}
