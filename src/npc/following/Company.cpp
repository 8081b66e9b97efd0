#include "npc/following/Company.h"

#include "actions/Companions.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Ability.h"
#include "npc/CharacterAI.h"
#include "npc/moods/Zatudan.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kSilence[] = {22, 40}, kPause[] = {9, 16}; // seconds, on the way and standing
constexpr float kNear = 3.5f;                              // metres
constexpr float kAnswer = 5;                               // seconds that somebody looks there

// Whoever goes along shares it: they take turns.
class Company : public ComponentOf<Company> {
public:
    double NextWord = Game::Instance().time.Now + kSilence[0];
};

bool Stands(const Object& leader) {
    constexpr float kStands = 0.3f; // metres a second
    const auto* controller = leader.Get<CharacterController>();
    return controller && Length(Level(controller->Velocity())) < kStands;
}

// Nobody speaks of lunch then, nor the moment it is over.
bool IsInTrouble(const Object& leader) { return Battles::IsOn() || !Ability::CanAct(leader); }

bool IsTimeToTalk(Object& leader) {
    auto* company = leader.Get<Company>();
    if (!company) company = &leader.Add<Company>();
    const double now = Game::Instance().time.Now;
    const auto& [least, most] = Stands(leader) ? kPause : kSilence;
    company->NextWord = IsInTrouble(leader) ? now + least : std::min(company->NextWord, now + most);
    if (now < company->NextWord || System().bubbles->AreEnough()) return false;
    company->NextWord = now + Game::Instance().random.Range(least, most);
    return true;
}

// Another one who comes along, or none.
CharacterAI* Mate(const CharacterAI& companion) {
    std::vector<Object*> others = CompanionsNear(*companion.DefendCharacter, kNear);
    std::erase_if(others, [&](const Object* other) {
        const auto* its = other->Get<CharacterAI>();
        return its == &companion || !its->m_chatEvent || its->m_CharacterStatus->isAnimal;
    });
    return others.empty() ? nullptr : Game::Instance().random.OneOf(others)->Get<CharacterAI>();
}

// Others don't talk of lessons and homework.
bool GoToSchool(const CharacterAI& one, const CharacterAI& other) {
    return one.m_CharacterStatus->ClassRoom > 0 && other.m_CharacterStatus->ClassRoom > 0;
}

} // namespace

// Through a wall, too: else nobody would know where they are.
void SayThatItWaits(const CharacterAI& companion) {
    constexpr float kCalls = 12, kToldFor = 4; // metres, seconds
    if (!companion.m_chatEvent) return;
    const CharacterStatus& who = *companion.m_CharacterStatus;
    const std::string words = Phrases::Draw(who, "doorstep");
    companion.m_chatEvent->Chat(words, kCalls);
    Talker::Of(*companion.object).NoteTalk(); // no greeting takes its place
    if (!System().bubbles->IsHeard(*companion.object))
        System().messages->JimakuNewText(Localize::GetName(who) + ": " + words, kToldFor);
}

void ChatAlong(CharacterAI& companion) {
    Object& leader = *companion.DefendCharacter;
    auto* player = leader.Get<CharacterAI>();
    if (leader.tag != "Player" || !player || !player->m_chatEvent || !companion.m_chatEvent) return;
    if (companion.m_CharacterStatus->isAnimal) return;
    if (Distance(leader.Position(), companion.object->Position()) > kNear) return;
    if (!IsTimeToTalk(leader)) return;
    const CharacterStatus& who = *companion.m_CharacterStatus;
    CharacterAI* mate = Mate(companion);
    if (mate && GoToSchool(companion, *mate) && Game::Instance().random.Chance(0.4f))
        return TalkWith(companion, *mate);
    const bool areSchoolmates = GoToSchool(companion, *player);
    const int drawn = Game::Instance().random.Range(0, areSchoolmates ? 3 : 2);
    std::string words = drawn == 0 ? Memories::Recall(who) : "";
    if (drawn < 2 && words.empty()) words = Phrases::DrawNew(who, "chat");
    if (words.empty() && areSchoolmates) return TalkWith(companion, *player);
    if (words.empty()) return;
    companion.m_chatEvent->LookAt(player->m_CharacterStatus->Headtrm.Get(), kAnswer);
    companion.m_chatEvent->Chat(words);
}
