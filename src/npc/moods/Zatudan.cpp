/*
 * Lets pupils who are walking about speak when the player is near enough: to somebody dazed close
 * by, else to a classmate beside them, else to themselves. The regular check notices when earshot
 * changes and passes on to the start, which filters the occasion and picks one of the three. A
 * talk draws a topic that suits speaker, hour and listener, and favours what has not been heard
 * for longest. One counter shared by all characters spaces the talks: speaking raises it, and
 * later occasions first have to count it down.
 */
#include "npc/moods/Zatudan.h"

#include "actions/Die.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Phrases.h"
#include "core/SystemManager.h"
#include "core/clock/Timetable.h"
#include "core/clock/TownClock.h"
#include "core/hud/Battles.h"
#include "core/messages/Hearsay.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

constexpr float kEarshot = 60;           // squared metres from the player
constexpr float kBeside = 1.2f;          // metres
constexpr float kHeard = 10;             // metres
constexpr float kCares = 4;              // metres, for somebody who has been knocked out
constexpr float kOpener = 7, kReply = 8; // seconds
constexpr float kRaised = 0.3f;          // so that the bubbles stay apart
constexpr float kAgain = 0.05f;          // the chance to say again what was heard today
constexpr int kSilent = 5;               // of the thoughts that come up, beside the lines

// Boys say some things differently.
constexpr int kForBoys[][2] = {{29, 28}, {30, 28}, {33, 32}, {42, 41}, {46, 45}, {53, 52}, {4, 3}};

// Of school and meals nobody speaks at another time.
constexpr struct {
    int topic;
    double from, until;
    bool isOfSchool = false;
} kTimes[] = {{1, At(5), At(15), true},  {32, At(5), At(15), true}, {43, At(5), At(15), true},
              {45, At(5), At(15), true}, {65, At(5), At(12)},       {72, At(12, 30), At(17)}};

// What one has seen, eaten or visited: the player knows that better. Nor does the player turn a
// friend away, or make fun of one.
constexpr int kNotForPlayer[] = {0,  3,  7,  8,  9,  31, 34, 35, 36, 42,
                                 47, 49, 53, 54, 57, 61, 62, 63, 69, 70};

// The shy want no fuss and the gruff no praise, nobody craves cake right after a meal, and whoever
// learns well likes to.
constexpr int kBold[] = {33, 42, 53, 59, 60, 66}, kSoft[] = {20, 22, 31, 44, 45, 56, 59, 60, 69},
              kHungry[] = {27, 37, 38, 43}, kIdle[] = {1, 32, 64};

template <class List> bool Has(const List& topics, int topic) {
    return std::ranges::find(topics, topic) != std::end(topics);
}

// Low hunger and high intelligence rule topics out for every personality. After that Kougeki is
// held to kSoft alone, Kurai and Otonasii to kBold alone, and the rest may say anything.
bool IsLike(const CharacterStatus& speaker, int topic) {
    using enum CharacterRecord::Personality;
    constexpr int kCraves = 10;     // hunger
    constexpr float kStudious = 15; // intelligence
    const auto self = speaker.isPersonality;
    if (speaker.Hungry < kCraves && Has(kHungry, topic)) return false;
    if (speaker.Intelligence >= kStudious && Has(kIdle, topic)) return false;
    if (self == Kougeki) return !Has(kSoft, topic);
    return (self != Kurai && self != Otonasii) || !Has(kBold, topic);
}

// A topic without a row fits at any time, and just the first row of a topic is looked at. The
// start belongs to the span, the end does not: 72 fits at 12:30, but no longer at 17:00.
bool IsInPlace(int topic) {
    const auto found =
        std::ranges::find(kTimes, topic, [](const auto& each) { return each.topic; });
    if (found == std::end(kTimes)) return true;
    const TownClock& clock = *System().clock;
    const double now = clock.GameTime();
    return now >= found->from && now < found->until &&
           (!found->isOfSchool || IsSchoolDay(clock.week()));
}

// Several topics can end up as the same one: with Sex 0, both 29 and 30 become 28, which is then
// in the draw more than once and comes up more easily.
int AsSaidBy(const CharacterStatus& speaker, int topic) {
    if (speaker.Sex == 0)
        for (const auto& [girls, boys] : kForBoys)
            if (topic == girls) return boys;
    return topic;
}

// The later of opener and reply, so a topic counts as heard as soon as either was. The result is
// negative only if both are.
int LastHeard(int topic) {
    return std::max(Hearsay::LastHeard(ChatEvent::GetChatZatudan(topic, 0)),
                    Hearsay::LastHeard(ChatEvent::GetChatZatudan(topic, 1)));
}

// Whoever speaks: each topic is heard once before any comes again, and then in another order.
int DrawTopic(const CharacterStatus& speaker, bool toPlayer) {
    std::vector<std::pair<int, int>> topics; // by when they were heard
    for (int i = 0; i < ChatEvent::GetChatZatudanMax(); ++i) {
        const int topic = AsSaidBy(speaker, i);
        if (!IsInPlace(topic) || !IsLike(speaker, topic)) continue;
        if (!toPlayer || !Has(kNotForPlayer, topic)) topics.push_back({LastHeard(topic), topic});
    }
    // Longest unheard first, with the unheard ones, which are negative, in front. Reading the
    // front relies on at least one topic having passed the filters.
    std::ranges::sort(topics);
    const bool isAnyNew = topics.front().first < 0;
    // As long as anything is new, -1 keeps just the new ones. Otherwise the time at a third of the
    // list is the bound: of 30 topics that is index 10, so the 11 longest unheard stay, with any
    // heard at the same time as the last of them.
    const int longAgo = isAnyNew ? -1 : topics[topics.size() / 3].first;
    std::erase_if(topics, [&](const auto& each) { return each.first > longAgo; });
    // Something is always left to draw from, since the front entry is within either bound.
    return Game::Instance().random.OneOf(topics).second;
}

bool IsThought(int line, const CharacterStatus& who) {
    const double now = System().clock->GameTime();
    const bool isSchoolDay = IsSchoolDay(System().clock->week()), hasBegun = now >= At(8, 40);
    switch (line) {
    case 0:
        return hasBegun && isSchoolDay;
    case 1:
        return hasBegun && now <= At(15) && isSchoolDay;
    case 2:
        return hasBegun && who.Intelligence >= 20;
    case 3:
        return who.Hungry >= 10;
    case 7:
        return now <= At(12, 30);
    case 8:
        return now >= At(14);
    default:
        return true;
    }
}

// The distance is compared squared, so 60 means a little over 7.7 metres. Without a SystemManager
// nobody is heard.
bool IsHeard(const CharacterAI& ai) {
    const auto* system = SystemManager::Instance();
    return system && system->GetDistancePlayer(ai.object->Position()) <= kEarshot;
}

// The speaker needs a status, which the caller has checked. The player shares the layer with the
// others and is told apart by the tag. The first that fits is taken, not the nearest, and just the
// speaker's liking is asked, not the other's.
CharacterAI* ClassmateBeside(const CharacterAI& ai) {
    const CharacterStatus& who = *ai.m_CharacterStatus;
    for (const Collider* body : Game::Instance().physics.OverlapSphere(
             ai.object->Position() + Vec3{0, 1, 0}, kBeside,
             {.mask = Layer::Bit(Layer::Player), .ignore = ai.object.Get()})) {
        auto* other = body->object->Get<CharacterAI>();
        const auto* status = body->object->Get<CharacterStatus>();
        if (other && status && other->m_chatEvent && other->Patrol &&
            body->object->tag != "Player" && status->ClassRoom == who.ClassRoom &&
            who.LikingOf(status->ID) >= 0)
            return other;
    }
    return nullptr;
}

// The colliders are parts of a body, so Die is looked for further up. The first dazed one decides:
// if it has no ChatEvent the result is null, and the search does not go on.
ChatEvent* DazedNear(const CharacterAI& ai) {
    for (const Collider* hips : Game::Instance().physics.OverlapSphere(
             ai.object->Position(), kCares, {.mask = Layer::Bit(Layer::Ragdoll)})) {
        const auto* down = hips->object->GetAbove<Die>();
        if (down && down->IsDazed()) return down->object->Get<ChatEvent>();
    }
    return nullptr;
}

// The counter goes up whether or not the question is spoken; the answer comes only if it was.
void AskHowItIs(const CharacterAI& ai, ChatEvent& dazed) {
    ZatudanCnt += 5;
    if (ai.m_chatEvent->ChatIfNew(Localize::FindChat("まだフラフラする？"), kHeard, kOpener,
                                  kRaised))
        dazed.Reply(Localize::FindChat("お星さまが見える…。"), kHeard, kReply);
}

void TalkToItself(CharacterAI& ai) {
    ZatudanCnt += 2;
    const int lines = ChatEvent::GetChatHitorigotoMax();
    // The draw reaches beyond the lines so that some occasions stay silent: with 10 lines, a 10 or
    // more says nothing. The counter has gone up by 2 even then.
    const int drawn = Game::Instance().random.Range(0, lines + kSilent);
    if (drawn >= lines || !IsThought(drawn, *ai.m_CharacterStatus)) return;
    std::string thought = ChatEvent::GetChatHitorigoto(drawn);
    // A line that has gone stale is not dropped but replaced by a new phrase for this character.
    if (Hearsay::IsStale(thought)) thought = Phrases::DrawNew(*ai.m_CharacterStatus, "thought");
    ai.m_chatEvent->ChatIfNew(thought, kHeard);
}

} // namespace

// Both need a ChatEvent and a status, as neither is checked here. False can also mean that
// ChatIfNew declined; by then both have been told to look at each other and the counter has gone
// up.
bool TalkWith(CharacterAI& ai, CharacterAI& partner) {
    const int topic = DrawTopic(*ai.m_CharacterStatus, partner.IsPlayed());
    const std::string opener = ChatEvent::GetChatZatudan(topic, 0);
    // Only followers are held to this. An old opener gets through one time in twenty, and a
    // refusal returns before the counter is raised, so it costs the others no occasion.
    const bool isOld = IsFollowing(ai) && Hearsay::IsStale(opener, 1);
    if (isOld && !Game::Instance().random.Chance(kAgain)) return false;
    ZatudanCnt += 5;
    ChatEvent &own = *ai.m_chatEvent, &theirs = *partner.m_chatEvent;
    own.LookAt(partner.m_CharacterStatus->Headtrm.Get(), kReply);
    theirs.LookAt(ai.m_CharacterStatus->Headtrm.Get(), kReply);
    if (!own.ChatIfNew(opener, kHeard, kOpener, kRaised)) return false;
    theirs.Reply(ChatEvent::GetChatZatudan(topic, 1), kHeard, kReply);
    return true;
}

void ZatudanCheck(CharacterAI& ai) {
    // isHeard holds the state of the last check. Only a change gets past this line, so somebody
    // who stays within earshot gets one occasion from here and not one at every check.
    if (!ai.m_chatEvent || ai.m_chatEvent->isHeard == IsHeard(ai)) return;
    ai.m_chatEvent->isHeard = !ai.m_chatEvent->isHeard;
    if (ai.m_chatEvent->isHeard)
        ZatudanStart(ai);
    else
        ai.m_chatEvent->PlayerLeft(); // perhaps while nobody looked
}

void ZatudanStart(CharacterAI& ai) {
    if (!ai.Patrol) return;
    // This comes before the tests for pupil and earshot, so anybody on patrol helps to count down:
    // with the counter at 5, the next five occasions pass in silence and the sixth may be used.
    if (ZatudanCnt > 0) {
        --ZatudanCnt;
        return;
    }
    const bool isPupil = ai.m_CharacterStatus && ai.m_CharacterStatus->ClassRoom > 0;
    if (!isPupil || !ai.m_chatEvent) return;
    if (!IsHeard(ai) || !ai.m_chatEvent->HasTimeToChat()) return;
    // Asked before the battle check, so somebody knocked out is still spoken to during a fight,
    // while other chatter stops.
    if (ChatEvent* dazed = DazedNear(ai)) return AskHowItIs(ai, *dazed);
    if (Battles::IsOn()) return;
    if (CharacterAI* partner = ClassmateBeside(ai))
        TalkWith(ai, *partner);
    else
        TalkToItself(ai);
}
