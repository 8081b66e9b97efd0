/*
 * Shows what people feel for the player through marks over their heads, faces and words.
 * CheckMoodParticle chooses: anger in a fight, nothing for who flees or is knocked out, ShowMood
 * up to LikeBestFriend, and WelcomeFriend beyond it. The marks are kept in the AI, and while the
 * one for a welcome is there, nobody is welcomed again. Talker's Closeness remembers which level
 * of friendship has been spoken of, so that a higher one is news.
 */
#include "npc/moods/Moods.h"

#include "actions/DanceGeneric.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/ChatEvent.h"
#include "conversation/Friendship.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/following/Duties.h"
#include "npc/following/Following.h"
#include "npc/moods/FaceMarks.h"
#include "persistence/settings/SettingManager.h"
#include "world/effects/HeadMarks.h"
#include "world/effects/ParticleManager.h"

namespace {

constexpr float kShown = 10;               // seconds, of a mark
constexpr float kOverHeart = 0.35f;        // metres, of the bubble
constexpr float kHeard = 10;               // metres
constexpr int kClose = 90, kClosest = 100; // of best friends
constexpr int kMuch = 70, kGlad = 10;      // that a drink adds to likings and moods

using Mark = Ref<Object> AIThings::*;

void Drop(CharacterAI& ai, std::initializer_list<Mark> marks) {
    for (const Mark mark : marks)
        if (ai.*mark) (ai.*mark)->Destroy();
}

void Show(CharacterAI& ai, Mark mark, Ref<Object> ParticleManager::*original) {
    const auto* effects = ParticleManager::Instance();
    Object* head = HeadOf(*ai.m_CharacterStatus);
    // One of a kind at a time: a mark that is still there is neither doubled nor made to last
    // longer.
    if (ai.*mark || !effects || !head || !SettingManager::Chosen().ParticleChara) return;
    ai.*mark = Game::Instance().world.Copy(*(effects->*original), {.parent = head});
    (ai.*mark)->Destroy(kShown);
}

int ClosenessOf(int liking) {
    // Counts the thresholds reached, from 0 to 3. If LikeBestFriend is below 90, a liking of 95
    // passes two of them and gives 2. The first has to be exceeded, the others only reached.
    return (liking > SystemManager::LikeBestFriend) + (liking >= kClose) + (liking >= kClosest);
}

const char* WordsForLevel(const CharacterStatus& who, int liking) {
    if (liking < kClose) return "仲良しだね。";
    if (liking < kClosest) return "親友だね♪";
    // From 100 on. The first line is for everybody; otherwise Sex 0 has a single line, and the
    // rest have two between which the draw decides.
    const int drawn = Game::Instance().random.Range(0, 3);
    if (drawn == 0) return "一緒だと楽しすぎる！";
    if (who.Sex == 0) return "お前は最高の親友だ";
    return drawn == 1 ? "ずっと友達でいようね" : "あなたは一番の親友だよ";
}

bool HasComeCloser(const CharacterAI& ai, int liking) {
    const int told = Talker::Of(*ai.object).Closeness;
    // A negative Closeness means that nothing has been noted yet: the first meeting only notes the
    // level and is no news. From 1, a liking of 92 gives 2 and is.
    return told >= 0 && ClosenessOf(liking) > told;
}

bool IsQuiet(const CharacterAI& ai, int liking) {
    // Below kClose, whoever defends the player still speaks.
    const bool isOnGuard = liking >= kClose && ai.isMoveMode == MoveMode::Defend;
    return !ai.m_chatEvent || isOnGuard || Talker::Of(*ai.object).HasParted();
}

std::string WordsOf(const CharacterStatus& who, int liking) {
    constexpr float kOften = 0.3f; // of old times
    std::string words;
    if (!friendship::IsToldTo(who)) // it was all talk so far
        words = Phrases::DrawNew(who, "invite");
    else if (Game::Instance().random.Chance(kOften))
        words = Memories::Recall(who);
    // Each source may come up empty, and so may the draw for old times. Then follow the phrases
    // for friends, and last the words for the level, which always exist.
    if (words.empty()) words = Phrases::Draw(who, "friend");
    return words.empty() ? Phrases::InOwnManner(who, WordsForLevel(who, liking)) : words;
}

void SpeakToFriend(CharacterAI& ai, int liking) {
    // Returns before Closeness is noted, so that the news is kept for when they may speak.
    if (IsQuiet(ai, liking)) return;
    ChatEvent& voice = *ai.m_chatEvent;
    const CharacterStatus& who = *ai.m_CharacterStatus;
    // Has to be asked before the new level is noted, or nobody would ever have come closer.
    const bool isCloser = HasComeCloser(ai, liking);
    Talker::Of(*ai.object).Closeness = ClosenessOf(liking);
    if (isCloser)
        voice.GreetOnce(Phrases::InOwnManner(who, WordsForLevel(who, liking)));
    else if (voice.HasUsualGreeting())
        voice.GreetOnce(WordsOf(who, liking));
    // The setting only concerns the bubble. The greeting itself has been set by now and waits for
    // a talk.
    if (!SettingManager::Chosen().ChatGreeting) return;
    const std::string words = Phrases::AtThisHour(voice.str_Aisatu);
    if (isCloser) // that is news, whoever has just said the same
        voice.Chat(words, kHeard, -1, kOverHeart);
    else
        voice.ChatIfNew(words, kHeard, -1, kOverHeart);
}

// Cats and dogs are glad in their own way.
void BeGlad(const CharacterStatus& who) {
    if (who.isAnimal && who.m_RigidbodyCC && !IsHumanoid(*who.object))
        who.m_RigidbodyCC->TryStartGenericAnime("Caress_idle", "", false, false, true, false);
}

// A grown-up is glad to see a pupil or a child without hearts and blushing.
bool IsOfPlayersAge(const CharacterAI& ai) { return AreOfAge(*ai.object, *System().m_Character); }

// They get along, but are no best friends.
int AsToldTo(const CharacterAI& ai, int liking) {
    // 95 becomes 89, so they stay below kClose in what they say and in the level that is noted.
    return IsOfPlayersAge(ai) ? liking : std::min(liking, kClose - 1);
}

void WelcomeFriend(CharacterAI& ai, int liking) {
    CharacterStatus& who = *ai.m_CharacterStatus;
    const bool isAlike = IsOfPlayersAge(ai);
    // CheckMoodParticle looks for the same mark by the same question. If the two differed, it
    // would take them for not yet welcomed.
    if (!isAlike)
        Show(ai, &AIThings::m_ParticleFun, &ParticleManager::Fun);
    else if (!who.PoseModeFaceEffect)
        Show(ai, &AIThings::m_ParticleHeart, &ParticleManager::Heart);
    if (isAlike) MakeBlush(who, false);
    SpeakToFriend(ai, AsToldTo(ai, liking));
    // By the true liking, not by the one cut down for their words.
    if (liking >= kClosest) BeGlad(who);
    if (!who.PoseModeFace) who.SetShapeMouthSmile();
    const bool isFree = ai.StopTalkWait <= 0 && !WaitsForPlayer(ai) && !who.PoseMode &&
                        !IsFollowing(ai) && !Talker::Of(*ai.object).HasParted() &&
                        !HasToBeElsewhere(ai);
    if (isFree && TagsAlong(ai)) TagAlong(ai, *System().m_Character);
}

void ShowMood(CharacterAI& ai, int liking) {
    CharacterStatus& who = *ai.m_CharacterStatus;
    // Not a negative value: once they are friends again, that counts as having come closer and is
    // spoken of.
    Talker::Of(*ai.object).Closeness = 0;
    RemoveBlushFace(who);
    // Dislike or a bad mood goes before a good one. With a liking of 0 and a mood of 0 no mark is
    // added.
    if (liking < 0 || who.isMood < 0)
        Show(ai, &AIThings::m_ParticleAnger, &ParticleManager::Anger);
    else if (who.isMood > 0)
        Show(ai, &AIThings::m_ParticleFun, &ParticleManager::Fun);
}

} // namespace

void CheckMoodParticle(CharacterAI& ai) {
    if (!ai.IsEnabled() || !ai.m_CharacterStatus) return;
    const MoveMode mode = ai.isMoveMode;
    // Before the liking is looked at, as even a best friend may be fighting.
    if (ai.IsAlive() && (mode == MoveMode::Chase || mode == MoveMode::Attack)) return ShowAnger(ai);
    if (!ai.IsAlive() || mode == MoveMode::Runaway) // nor does who is knocked out greet anybody
        return Drop(
            ai, {&AIThings::m_ParticleAnger, &AIThings::m_ParticleFun, &AIThings::m_ParticleHeart});
    const int liking = ai.m_CharacterStatus->LikingOf(System().m_CharacterStatus->ID);
    if (liking <= SystemManager::LikeBestFriend)
        ShowMood(ai, liking);
    else if (!(IsOfPlayersAge(ai) ? ai.m_ParticleHeart : ai.m_ParticleFun))
        WelcomeFriend(ai, liking);
    else if (const int told = AsToldTo(ai, liking); HasComeCloser(ai, told) && !IsQuiet(ai, told))
        ai.m_CharacterStatus->CheckMoodSoon(); // once that mark is gone
}

bool TagsAlong(const CharacterAI& ai) {
    const auto* system = SystemManager::Instance();
    // May be asked before there is a system or a player, and is false then.
    return system && system->m_CharacterStatus && ai.m_CharacterStatus &&
           SettingManager::Chosen().BestFriendFollowMe && IsOfPlayersAge(ai) &&
           ai.m_CharacterStatus->LikingOf(system->m_CharacterStatus->ID) >
               SystemManager::LikeBestFriend;
}

void ShowAnger(CharacterAI& ai) {
    // The friendly marks go first, so that they don't hang beside the anger.
    Drop(ai, {&AIThings::m_ParticleFun, &AIThings::m_ParticleHeart});
    Show(ai, &AIThings::m_ParticleAnger, &ParticleManager::Anger);
}

void RemoveMoodMarks() {
    for (CharacterAI* ai : Game::Instance().world.FindAll<CharacterAI>(Among::All))
        RemoveMoodMarks(*ai);
}

void RemoveMoodMarks(CharacterAI& ai) {
    Drop(ai, {&AIThings::m_ParticleAnger, &AIThings::m_ParticleFun, &AIThings::m_ParticleHeart});
    // The arrows and faces belong to the status and not to the AI, so Drop can't reach them.
    if (const Ref<CharacterStatus>& who = ai.m_CharacterStatus)
        for (const Ref<Object>& mark : {who->m_ParticleArrowUp, who->m_ParticleArrowDown,
                                        who->m_ParticleMarkFaceSmile, who->m_ParticleMarkFaceAngry})
            if (mark) mark->Destroy();
}

void LikeUpInstant(CharacterAI& ai) {
    CharacterStatus &who = *ai.m_CharacterStatus, &player = *System().m_CharacterStatus;
    // The larger of what is lacking up to LikeBestFriend and 70. Who is 100 short of it gets 100,
    // who is 20 short gets 70. The player's own liking rises by a plain 70.
    who.AddLike(player.ID,
                std::max(SystemManager::LikeBestFriend - who.LikingOf(player.ID), kMuch));
    player.AddLike(who.ID, kMuch);
    for (CharacterStatus* each : {&who, &player}) each->AddMood(kGlad, true);
    // Comes last, as it reads the liking and mood just raised.
    CheckMoodParticle(ai);
}
