#include "conversation/Talker.h"

#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Phrases.h"
#include "engine/Game.h"
#include "kit/characters/CharacterController.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

namespace {

constexpr float kStop = 3, kGesture = 2.1f; // seconds
constexpr float kRead = 2;                  // seconds, of a short line
constexpr float kFarewell = 10;             // seconds, before a best friend comes along again

} // namespace

Talker& Talker::Of(Object& character) {
    auto* talker = character.Get<Talker>();
    return talker ? *talker : character.Add<Talker>();
}

void Talker::Answer(const Object& other, const std::string& words, bool sitsDown) {
    using enum DanceGeneric::NakuType;
    Cancel(&Talker::SayNext);
    if (auto* voice = object->Get<ChatEvent>()) voice->Chat(words);
    if (!IsHumanoid(*object)) object->Get<DanceGeneric>()->Naku(sitsDown ? Sit1 : Stand1);
    if (auto* mind = object->Get<CharacterAI>()) InterruptFor(*mind, kStop);
    Face(other);
}

void Talker::Add(const std::string& words) {
    next_ = words;
    Cancel(&Talker::SayNext);
    After(kRead, &Talker::SayNext);
}

void Talker::SayNext() {
    if (auto* voice = object->Get<ChatEvent>()) voice->Chat(next_);
}

void Talker::Face(const Object& other) {
    const auto* sit = object->Get<Sit>();
    if (sit && sit->m_Active) return;
    if (auto* controller = object->Get<CharacterController>())
        controller->m_AimAt = other.Position();
    Cancel(&Talker::LookAhead);
    After(kStop, &Talker::LookAhead);
}

void Talker::LookAhead() {
    if (auto* controller = object->Get<CharacterController>()) controller->m_AimAt.reset();
}

std::string Talker::OrNews(const std::string& greeting) {
    const auto* status = object->Get<CharacterStatus>();
    const bool isNew = !std::exchange(hasGreeted_, true);
    const std::string news = isNew || !status ? "" : Phrases::Draw(*status, "talk");
    return news.empty() ? greeting : news;
}

void Talker::Part() { parted_ = Game::Instance().time.Now; }
bool Talker::HasParted() const { return Game::Instance().time.Now < parted_ + kFarewell; }

void Talker::Gesture(const char* state, const char* base) {
    if (!IsHumanoid(*object)) return;
    if (auto* anime = object->Get<GenericAnime>())
        anime->PlayFor(kGesture, base, state, true, true);
}
