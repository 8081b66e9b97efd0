#include "npc/following/Company.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/moods/Zatudan.h"

namespace {

constexpr float kSilence[] = {22, 40}; // seconds
constexpr float kNear = 3.5f;          // metres

// Whoever goes along shares it: they take turns.
class Company : public ComponentOf<Company> {
public:
    double NextWord = Game::Instance().time.Now + kSilence[0];
};

bool IsTimeToTalk(Object& leader) {
    auto* company = leader.Get<Company>();
    if (!company) company = &leader.Add<Company>();
    const double now = Game::Instance().time.Now;
    if (now < company->NextWord || System().bubbles->Heard() > 0) return false;
    company->NextWord = now + Game::Instance().random.Range(kSilence[0], kSilence[1]);
    return true;
}

} // namespace

void ChatAlong(CharacterAI& companion) {
    Object& leader = *companion.DefendCharacter;
    auto* player = leader.Get<CharacterAI>();
    if (leader.tag != "Player" || !player || !player->m_chatEvent || !companion.m_chatEvent) return;
    if (companion.m_CharacterStatus->isAnimal) return;
    if (Distance(leader.Position(), companion.object->Position()) > kNear) return;
    if (!IsTimeToTalk(leader)) return;
    const CharacterStatus& who = *companion.m_CharacterStatus;
    const int drawn = Game::Instance().random.Range(0, 3);
    std::string words = drawn == 0 ? Memories::Recall(who) : "";
    if (drawn < 2 && words.empty()) words = Phrases::DrawNew(who, "chat");
    if (words.empty()) return TalkWith(companion, *player);
    companion.m_chatEvent->LookAt(player->m_CharacterStatus->Headtrm.Get(), kSilence[0] / 4);
    companion.m_chatEvent->Chat(words);
}
