/*
 * Keeps the cast of an event. Enter puts somebody into members and notes the kind in kinds_;
 * MustFall also lists a member in foes_ and makes comrades of all who are there. Fallen and
 * HasFallen read the outcome from foes_ alone. Leave clears everybody away at once, while
 * LeaveUnseen takes only those out of sight and finishes when nobody is in view any more.
 */
#include "events/kit/Troupe.h"

#include "actions/CharacterRespawner.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "art/people/Somebody.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/People.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "events/kit/HoldsGround.h"
#include "kit/Layers.h"
#include "kit/characters/Glide.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/Groans.h"
#include "npc/moods/Moods.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

#include <algorithm>
#include <limits>

namespace {

constexpr const char* kPeaceful = "Character 1"; // as everybody in the town
constexpr float kSleepsItOff = 4;                // seconds, once the quarrel is over
constexpr float kHeard = 12;                     // metres
constexpr float kChanges = 0.25f;                // chance that somebody turns to something else
constexpr float kTurns = 0.3f;                   // seconds

// Whoever is gone or switched off counts as down. Somebody without Health can be down in no other
// way.
bool IsDown(const Ref<Object>& foe) {
    if (!foe || !foe->IsOwnActive()) return true;
    const auto* health = foe->Get<Health>();
    return health && !health->IsAlive();
}

bool IsSeen(const Ref<Object>& member) {
    const auto* body = member ? member->GetBelow<IsRendered>() : nullptr;
    return body && body->_isRendered;
}

void Forgive(const Object& foe) {
    if (auto* voice = foe.Get<ChatEvent>()) voice->Reset();
    auto* who = foe.Get<CharacterStatus>();
    if (!who) return;
    const int player = System().m_CharacterStatus->ID;
    // Lifts only a grudge: a liking of -30 gets 30 added, one of 20 gets nothing.
    who->AddLike(player, -std::min(who->LikingOf(player), 0));
    who->isMood = std::max(who->isMood, 1);
    auto* mind = foe.Get<CharacterAI>();
    if (!mind) return;
    if (mind->m_ParticleAnger) mind->m_ParticleAnger->Destroy();
    CheckMoodParticle(*mind);
}

} // namespace

Object& Troupe::Enter(Object& group, const std::string& who, Object& at) {
    Object& member = AddCharacter(group, who, at.Position(), at.Angles().y);
    if (auto* status = member.Get<CharacterStatus>()) status->DefaultPoint = at;
    members.emplace_back(member);
    kinds_.insert(who);
    return member;
}

void Troupe::LookDifferent(Object& member, uint32_t number, Color dye) {
    const auto* wardrobe = CharacterBaseManager::Instance();
    auto* looks = member.Get<Looks>();
    const auto* status = member.Get<CharacterStatus>();
    if (!wardrobe || !looks || !status) return;
    // Copied before Own is replaced, since sex, outfit and dyes are carried over from it; a given
    // dye then changes only the first.
    const art::Person before = looks->Own;
    looks->Own = art::Somebody(*wardrobe->Wardrobe, number, before.female, float(status->Age),
                               before.outfit);
    looks->Own.dyes = before.dyes;
    if (dye) looks->Own.dyes[0] = dye;
    wardrobe->ResetCloth(member);
}

// Where nobody may hurt the town's people, these can be hurt all the same.
void Troupe::MustFall(Object& member, bool isEnemy) {
    const bool isOneOfMany = !isEnemy && SettingManager::Chosen().FriendlyFire;
    member.tag = isOneOfMany ? kPeaceful : "Enemy";
    // The longest wait there is, so that a fallen foe does not rise and drop out of the count.
    // GetUp sets a short one again.
    if (auto* respawner = member.Get<CharacterRespawner>())
        respawner->m_RespawnTime = std::numeric_limits<float>::max();
    // Leave destroys only members, so a foe has to have come through Enter as well.
    foes_.emplace_back(member);
    if (!member.Get<Comrades>()) member.Add<Comrades>();
    if (!member.Get<HoldsGround>()) member.Add<HoldsGround>();
    // Goes over all foes, not just the new one, so that those marked earlier get a list with the
    // newcomer in it.
    for (const Ref<Object>& foe : foes_)
        if (foe) foe->Get<Comrades>()->Friends = foes_;
}

// The maximum goes down with the amount, so the member is weaker but at full health.
void Troupe::Weaken(Object& member, float health) {
    auto& own = *member.Get<Health>();
    own.m_MaxHealth = health;
    own.SetHealthAmount(health);
}

void Troupe::MakeBoss(Object& foe) {
    // MustFall adds the Comrades, so it has to come first.
    foe.Get<Comrades>()->IsBoss = true;
    foe.Add<Groans>();
}

void Troupe::SpeakUp(const Object& member) {
    const auto* mind = member.Get<CharacterAI>();
    if (!mind || !mind->IsAlive() || IsInterrupted(*mind) || !mind->m_chatEvent) return;
    mind->m_chatEvent->Chat(Localize::FindChat(mind->m_chatEvent->str_AisatuBU), kHeard);
}

void Troupe::KeepBusy(std::span<const char* const> states) const {
    Random& random = Game::Instance().random;
    for (const Ref<Object>& member : members) {
        auto* mind = member ? member->Get<CharacterAI>() : nullptr;
        if (!mind || !mind->IsAlive() || IsLed(*mind) || !Ability::CanAct(*member)) continue;
        GenericAnime& work = *mind->m_GenericAnime;
        const char* const next = random.OneOf(states);
        // Whoever is idle starts at once. Whoever is at work goes on if the draw is what it does
        // already, and otherwise changes in one call out of four.
        if (work.m_Active && (work.Keeps(next) || !random.Chance(kChanges))) continue;
        if (const Object* place = mind->m_CharacterStatus->DefaultPoint.Get()) {
            Glide::Begin(*member, kTurns);
            mind->m_RigidbodyCC->SetRotation(place->Rotation());
        }
        mind->m_RigidbodyCC->TryStartGenericAnime(next, "", false, false, false, false);
    }
}

// No foes at all is no victory. Nor is it one if somebody slipped away: with two of three down and
// the third removed unseen, the remaining two would otherwise pass for everybody.
bool Troupe::HasFallen() const {
    return !hasDeserters_ && !foes_.empty() && Fallen() == int(foes_.size());
}

int Troupe::Fallen() const { return int(std::ranges::count_if(foes_, IsDown)); }

bool Troupe::IsInView() const { return std::ranges::any_of(members, IsSeen); }

bool Troupe::IsFighting() const {
    return std::ranges::any_of(members, [](const Ref<Object>& member) {
        const auto* mind = member ? member->Get<CharacterAI>() : nullptr;
        return mind && mind->IsAlive() && mind->isAttacker();
    });
}

void Troupe::GetUp() {
    for (const Ref<Object>& foe : foes_) {
        if (!foe || !foe->IsOwnActive()) continue;
        foe->tag = kPeaceful;
        if (auto* mind = foe->Get<CharacterAI>()) mind->ResetAim();
        auto& respawner = *foe->Get<CharacterRespawner>();
        respawner.m_RespawnTime = kSleepsItOff;
        // Those switched off were passed over above, so down means out of health here. The new
        // wait is already set.
        if (IsDown(foe)) respawner.SpawnThere();
        Forgive(*foe);
    }
    // From here on nobody counts as a foe, but all stay in members, so Leave still finds them.
    foes_.clear();
}

// The reset at the end empties every list, so the same troupe can be filled again for the next
// showing.
void Troupe::Leave() {
    for (const Ref<Object>& member : members)
        if (member) member->Destroy();
    for (const std::string& kind : kinds_) ForgetTemplate(kind);
    *this = {};
}

bool Troupe::LeaveUnseen() {
    for (Ref<Object>& member : members) {
        if (!member || IsSeen(member)) continue;
        // Must come before the exchange, which empties member. Only foes still standing are struck
        // off; a fallen one stays listed and keeps counting.
        if (!IsDown(member) && std::erase(foes_, member) > 0) hasDeserters_ = true;
        // Leaves an empty place instead of shortening the list, so the loop can go on; later calls
        // skip it.
        std::exchange(member, nullptr)->Destroy();
    }
    // False means that somebody is still being looked at, and the caller has to try again later.
    if (IsInView()) return false;
    Leave();
    return true;
}

void SendAfterPlayer(Object& foe, const char* words) {
    auto* mind = foe.Get<CharacterAI>();
    // For a player who looks like a child there is neither a fight nor a threat.
    if (!mind || LooksLikeChild(*System().m_Character)) return;
    AttackStart(*mind, *System().m_Character);
    // The words go through Comrades; somebody without it attacks in silence.
    if (auto* gang = foe.Get<Comrades>()) gang->Threaten(Localize::FindChat(words));
}
