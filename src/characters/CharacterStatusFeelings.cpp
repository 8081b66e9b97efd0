/*
 * Changes how much a character likes another and how good its own mood is, and draws the
 * consequences. AddLike and ReturnLiking both end in ChangeLiking, which stores the clamped value,
 * queues it for saving and shows a mark. Only then does the AI react, by greeting anew, striking
 * back or making peace, since these steps compare the old value with the new. A mood is stored
 * even when nobody sees it, but its mark and the angry brows need a character on screen.
 */
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Friendship.h"
#include "core/SystemManager.h"
#include "core/hud/Popularity.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Alarm.h"
#include "npc/fights/Slips.h"
#include "npc/moods/Moods.h"
#include "persistence/settings/SettingManager.h"
#include "world/effects/HeadMarks.h"

#include <algorithm>

namespace {

// The charm halves what hurts, and doubles what pleases up to a limit.
int Charmed(int like) {
    // A loss of 5 becomes 2, as the division drops the fraction. A gain of 64 becomes 128; gains
    // of 65 to 100 become 100, and larger ones stay as they are.
    constexpr int kMostDoubled = 128, kBeyond = 100;
    if (like < 0) return like / 2;
    return like * 2 <= kMostDoubled ? like * 2 : std::max(like, kBeyond);
}

// A charm wins its wearer the hearts of others, not the other way round.
bool IsCharming(int id) {
    const auto* system = SystemManager::Instance();
    const Object* one = system ? system->GetCharacterObjFromID(id) : nullptr;
    const auto* status = one ? one->Get<CharacterStatus>() : nullptr;
    return status && status->TimeCharmON && status->TimeCharmLikabilityUp > 0;
}

// A best friend who is one no longer, or an enemy who has forgiven.
void GreetAnew(const CharacterAI& mind, int old, int now) {
    constexpr int kBest = SystemManager::LikeBestFriend;
    // Only crossing the border counts: from -3 to 0 is forgiveness, from -3 to -1 is not. Exactly
    // kBest is not yet a best friend.
    const bool isOther = (old > kBest && now <= kBest) || (old < 0 && now >= 0);
    if (isOther && mind.m_chatEvent) mind.m_chatEvent->ResetAisatu();
}

// Strikes only at a liking of -11 or less, and in funny mode only if it is below AngryLikeFunny as
// well. Without friendly fire nobody strikes back.
void Avenge(CharacterAI& mind, int id, int now) {
    constexpr int kAngry = -11;
    const Settings& settings = SettingManager::Chosen();
    const auto* system = SystemManager::Instance();
    if (!system || !mind.IsAlive() || !settings.FriendlyFire) return;
    if (now > kAngry || (settings.FunnyMode && now >= AngryLikeFunny)) return;
    if (Object* enemy = system->GetCharacterObjFromID(id)) StrikeBack(mind, *enemy);
}

// Ends the fight only if the one forgiven is the present attacker; a fight with somebody else goes
// on.
void MakePeace(CharacterAI& mind, int id) {
    Object* attacker = mind.GetAttacker();
    const auto* status = attacker ? attacker->Get<CharacterStatus>() : nullptr;
    if (!status || status->ID != id || !mind.IsAlive()) return;
    Settle(mind, *attacker);
    mind.ResetAim();
}

} // namespace

bool CharacterStatus::IsOnScreen() const {
    return object->IsActive() && (!m_SkinnedMeshBody || m_SkinnedMeshBody->IsSeen());
}

void CharacterStatus::AddLike(int id, int like) {
    ChangeLiking(id, IsCharming(id) ? Charmed(like) : like);
}

// The difference brings this liking to the friend's: 20 here and 50 there make +30, so 50. No
// charm is applied, or the two would not meet.
void CharacterStatus::ReturnLiking(const CharacterStatus& friendly) {
    ChangeLiking(friendly.ID, friendly.LikingOf(ID) - LikingOf(friendly.ID));
}

void CharacterStatus::ChangeLiking(int id, int like) {
    // The id is an index into Likability, so it is checked before use. Nobody has a liking for
    // themselves, and enemies keep none at all.
    if (id < 0 || size_t(id) >= Likability.size() || id == ID || object->tag == "Enemy") return;
    const int old = LikingOf(id), now = std::clamp(old + like, -kMostLikability, kMostLikability);
    Likability[size_t(id)] = int16_t(now);
    QueueForSaving();
    // The mark gets the change that was asked for, even if the clamp left less of it.
    ShowLikingMark(*this, like);
    const auto* system = SystemManager::Instance();
    const bool isPlayers =
        system && system->m_CharacterStatus && system->m_CharacterStatus->ID == id;
    if (isPlayers) {
        system->popularity->PopCalcBegin();
        friendship::Tell(*this);
    }
    if (auto* mind = object->Get<CharacterAI>()) {
        GreetAnew(*mind, old, now);
        // Avenge looks at the value reached, not at a crossing, so each further insult at a low
        // liking can start a fight again.
        if (like < 0 && Revenge) Avenge(*mind, id, now);
        if (isPlayers && old < 0 && now >= 0) MakePeace(*mind, id);
    }
    CheckMoodSoon();
}

void CharacterStatus::CheckMoodSoon() { After(4, &CharacterStatus::CheckMoodParticleInvoke); }

void CharacterStatus::CheckMoodParticleInvoke() {
    // This runs some time after it was asked for, so the player and the AI are looked up afresh.
    const auto* system = SystemManager::Instance();
    auto* mind = object->Get<CharacterAI>();
    if (mind && system && system->m_CharacterStatus) CheckMoodParticle(*mind);
}

void CharacterStatus::AddMood(int num, bool UpperZero) {
    if (!m_Health || !m_Health->IsAlive()) return;
    // With UpperZero the floor is 0, so a mood of -20 and a num of 5 give 0, not -15.
    isMood = std::clamp(isMood + num, UpperZero ? 0 : -kMostMood, kMostMood);
    QueueForSaving();
    if (!IsOnScreen()) return;
    ShowMoodMark(*this, num);
    if (isMood < 0) SetShapeAnger();
}
