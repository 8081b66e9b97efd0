/*
 * Lets those who follow a leader talk by turns, and gathers the words of those left at a door. A
 * Company on the leader holds the time of the next word and everybody's last turn, so that it
 * doesn't matter for which companion ChatAlong is called: it picks the speaker itself, and
 * SaySomething picks the words. SayThatItWaits lets one speak at once and leaves the subtitle for
 * all of them to a short delay.
 */
#include "npc/following/Company.h"

#include "actions/Companions.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "kit/characters/abilities/Ability.h"
#include "npc/CharacterAI.h"
#include "npc/following/Abreast.h"
#include "npc/moods/Zatudan.h"
#include "persistence/texts/Localize.h"

#include <algorithm>
#include <map>

namespace {

// The least comes first, then the most.
constexpr float kSilence[] = {22, 40}, kPause[] = {9, 16}; // seconds, on the way and standing
constexpr float kThinks = 2;                               // seconds, before the next one tries
constexpr float kNear = 3.5f;                              // metres
constexpr float kAnswer = 5;                               // seconds that somebody looks there

// Whoever goes along shares it: they take turns.
class Company : public ComponentOf<Company> {
public:
    double NextWord = Game::Instance().time.Now + kSilence[0];

    double LastTurnOf(const Object& who) const {
        // Who has had no turn yet counts as 0 and so comes before all who have.
        const auto turn = turns_.find(who.id());
        return turn == turns_.end() ? 0 : turn->second;
    }
    void NoteTurnOf(const Object& who) { turns_[who.id()] = Game::Instance().time.Now; }
    void TellWhoWaits(const std::string& words);

private:
    void Tell();

    std::string lastWords_; // of who waits outside
    std::map<Id, double> turns_;
};

Company& CompanyOf(Object& leader) {
    auto* company = leader.Get<Company>();
    return company ? *company : leader.Add<Company>();
}

// Several who stay behind at one door do so in the same moment.
void Company::TellWhoWaits(const std::string& words) {
    constexpr float kSoon = 0.3f; // seconds
    lastWords_ = words;
    // Each new call starts the wait afresh, so that three at one door make one subtitle, 0.3
    // seconds after the last of them.
    Cancel(&Company::Tell);
    After(kSoon, &Company::Tell);
}

void Company::Tell() {
    constexpr float kToldFor = 4; // seconds
    std::vector<std::string> names;
    // Asked only now, so that nobody is named who has stopped waiting in the meantime.
    for (const Object* each : CompanionsOf(*object))
        if (each->Get<CharacterAI>()->WaitsOutside)
            names.push_back(Localize::GetName(*each->Get<CharacterStatus>()));
    if (names.empty()) return;
    // One alone is quoted; several share a line that suits them all.
    const std::string words = names.size() > 1 ? Localize::FindKey("doorstep.all") : lastWords_;
    System().messages->JimakuNewText(Localize::List(names) + ": " + words, kToldFor);
}

// Nobody speaks of lunch then, nor the moment it is over.
bool IsInTrouble(const Object& leader) { return Battles::IsOn() || !Ability::CanAct(leader); }

bool IsTimeToTalk(const Object& leader, Company& company) {
    const double now = Game::Instance().time.Now;
    const auto& [least, most] = Stands(leader) ? kPause : kSilence;
    // Asking moves the time. Trouble puts it off again with each call, so that at least 9 seconds
    // of quiet follow it standing, or 22 on the way. Otherwise it is brought nearer if need be:
    // with 38 seconds left as the leader stops, 16 remain at most.
    company.NextWord = IsInTrouble(leader) ? now + least : std::min(company.NextWord, now + most);
    return now >= company.NextWord;
}

// All of these have a chat event, and callers use it without asking again.
std::vector<CharacterAI*> TalkersWith(const Object& leader) {
    std::vector<CharacterAI*> talkers;
    for (Object* each : CompanionsNear(leader, kNear))
        if (auto* mind = each->Get<CharacterAI>(); mind->m_chatEvent &&
                                                   mind->m_chatEvent->HasTimeToChat() &&
                                                   !mind->m_CharacterStatus->isAnimal)
            talkers.push_back(mind);
    return talkers;
}

// Another one who comes along, or none.
CharacterAI* Mate(const CharacterAI& companion) {
    // Needs somebody to follow: DefendCharacter must be set.
    std::vector<CharacterAI*> others = TalkersWith(*companion.DefendCharacter);
    std::erase(others, &companion);
    return others.empty() ? nullptr : Game::Instance().random.OneOf(others);
}

// Others don't talk of lessons and homework.
bool GoToSchool(const CharacterAI& one, const CharacterAI& other) {
    return one.m_CharacterStatus->ClassRoom > 0 && other.m_CharacterStatus->ClassRoom > 0;
}

// False: nothing comes to mind that has not been said.
bool SaySomething(CharacterAI& companion, CharacterAI& player) {
    const CharacterStatus& who = *companion.m_CharacterStatus;
    CharacterAI* mate = Mate(companion);
    // With a schoolmate near, four times in ten the two talk with each other and the player only
    // listens.
    if (mate && GoToSchool(companion, *mate) && Game::Instance().random.Chance(0.4f))
        return TalkWith(companion, *mate);
    const bool areSchoolmates = GoToSchool(companion, player);
    const int drawn = Game::Instance().random.Range(0, areSchoolmates ? 3 : 2);
    // A 0 tries a memory and, if there is none, goes on to a phrase like a 1. A 2 leaves the words
    // empty, which leads to a talk with the player.
    std::string words = drawn == 0 ? Memories::Recall(who) : "";
    if (drawn < 2 && words.empty()) words = Phrases::DrawNew(who, "chat");
    // Also reached when no new phrase is left; then only schoolmates still have something to talk
    // about.
    if (words.empty()) return areSchoolmates && TalkWith(companion, player);
    companion.m_chatEvent->LookAt(player.m_CharacterStatus->Headtrm.Get(), kAnswer);
    return companion.m_chatEvent->ChatIfNew(words);
}

} // namespace

// The door closes on their words, so that there is a subtitle, too: else nobody would know where
// they are.
void SayThatItWaits(const CharacterAI& companion) {
    constexpr float kCalls = 12; // metres
    // Without a voice there is no subtitle either, as it quotes what was said.
    if (!companion.m_chatEvent) return;
    const CharacterStatus& who = *companion.m_CharacterStatus;
    const std::string words = Phrases::Draw(who, "doorstep");
    companion.m_chatEvent->Chat(words, kCalls);
    CompanyOf(*companion.DefendCharacter).TellWhoWaits(words);
}

void ChatAlong(const CharacterAI& companion) {
    Object& leader = *companion.DefendCharacter;
    auto* player = leader.Get<CharacterAI>();
    if (leader.tag != "Player" || !player || !player->m_chatEvent) return;
    Company& company = CompanyOf(leader);
    if (!IsTimeToTalk(leader, company)) return;
    const std::vector<CharacterAI*> talkers = TalkersWith(leader);
    // NextWord stays as it is, so that once it is due, the first who comes near can speak at once.
    if (talkers.empty()) return;
    // Whoever has been silent longest; among those who never spoke, the first in the list.
    CharacterAI& speaker = **std::ranges::min_element(
        talkers, {}, [&](const CharacterAI* each) { return company.LastTurnOf(*each->object); });
    // Noted before it is known whether anything gets said: whoever has nothing to say goes to the
    // end of the line, and the next try, 2 seconds later, falls to another if there is one.
    company.NoteTurnOf(*speaker.object);
    const auto& [least, most] = Stands(leader) ? kPause : kSilence;
    const bool speaks = SaySomething(speaker, *player);
    company.NextWord =
        Game::Instance().time.Now + (speaks ? Game::Instance().random.Range(least, most) : kThinks);
}
