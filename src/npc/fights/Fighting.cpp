#include "npc/fights/Fighting.h"

#include "actions/DamageVisualization.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/ReservedRoom.h"
#include "conversation/ChatEvent.h"
#include "conversation/Memories.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/messages/Hearsay.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/fights/Arms.h"
#include "npc/fights/Bystanders.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Slips.h"
#include "npc/following/WaitsOutside.h"
#include "npc/moods/Moods.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kTemper = 20, kOnDuty = 120; // seconds after the last offence
constexpr float kGotAway = 12, kForgets = 4; // metres, and how much sooner anger passes from there
constexpr float kMakesUpMind = 0.8f;         // seconds, before its first blow
constexpr float kHeardOut = -0.2f;           // seconds before that blow, a teacher speaks up
constexpr float kBetweenBlows = 1.2f;        // seconds, and up to half as long again
constexpr float kBossRests = 2.5f;           // times as long, who shrugs off every blow
constexpr float kLoads = 2.5f;               // times as long, who shoots from afar
constexpr float kStrikes = 0.5f;             // seconds, until a blow has landed
constexpr float kBrawl = 2.5f;               // metres, in which fists fly
constexpr float kLetsRun = 6;                // metres, who can shoot from afar
constexpr float kBurst = 0.4f;               // seconds, of what shoots by itself
constexpr float kTaunt = 12;                 // metres, within which it is read
constexpr float kBetweenCheers = 4;          // seconds, more or less
constexpr const char* kCheers[] = {"aprouds01_boy", "banzai", "taunt_01"};

// Officers are called from far away, and enemies need no reason.
float TemperOf(const CharacterAI& ai) {
    return IsOfficer(*ai.object) || ai.object->tag == "Enemy" ? kOnDuty : kTemper;
}

// Nobody strikes whom another blow has just hit.
bool Reels(const Object& foe) {
    const auto* jolt = foe.Get<DamageVisualization>();
    const auto* ragdoll = foe.Get<RagdollGenerater>();
    return (jolt && jolt->m_Active) || (ragdoll && ragdoll->isRagDoll);
}

// Nobody shoots into a brawl of their own people.
bool IsInBrawl(const CharacterAI& ai, const Object& foe) {
    const auto* battles = Battles::Instance();
    if (!battles || !HoldsFire(ai) || &foe != System().m_Character.Get()) return false;
    const Object* nearest = battles->FoeWithin(kBrawl);
    return nearest && nearest != ai.object.Get();
}

// Nor into a lift, where nobody can get out of the way, unless shots come out of it.
bool IsInLift(const CharacterAI& ai, const Object& foe) {
    const auto* comrades = ai.object->Get<Comrades>();
    return comrades && !comrades->IsProvoked() && HoldsFire(ai) &&
           IsIn("TowerLift", foe.Position());
}

// Nor do several strike the player at once: the first blow leaves a moment to get away.
bool IsOthersTurn(const CharacterAI& ai, const Object& foe) {
    const auto* battles = Battles::Instance();
    if (!battles || &foe != System().m_Character.Get()) return false;
    return std::ranges::any_of(battles->Foes(), [&](const Object* other) {
        const auto* mind = other->Get<CharacterAI>();
        return mind && mind != &ai && mind->waitcnt >= 0 && mind->waitcnt < kStrikes &&
               Reaches(*mind, foe);
    });
}

// Who is down or away is no foe any more.
Object* AttackerCheck(CharacterAI& ai) {
    auto& foes = ai.m_Attacker;
    const auto rest = std::ranges::stable_partition(
        foes, [](const Ref<Object>& foe) { return foe && CanFight(*foe); });
    std::ranges::fill(rest, nullptr);
    return ai.GetAttacker();
}

void CalmDown(CharacterAI& ai, const Object& foe) {
    const bool isFar = Distance(foe.Position(), ai.object->Position()) > kGotAway;
    ai.AttackTime += ai.Seconds() * (isFar && !IsOfficer(*ai.object) ? kForgets : 1);
    ai.waitcnt += ai.Seconds();
}

// None: the fight is over.
Object* FoeOf(CharacterAI& ai) {
    Object* foe = AttackerCheck(ai);
    if (foe) CalmDown(ai, *foe);
    const bool isCalledOff = foe && ai.waitcnt > kHeardOut && IsCalledToOrder(*ai.object, *foe);
    const bool isEven = foe && ai.waitcnt > std::min(kStrikes, ai.AttackWait) && IsEven(ai, *foe);
    const bool isSafe = foe && IsSafeFrom(*foe, *ai.object);
    if (foe && !isCalledOff && !isEven && !isSafe && ai.AttackTime < TemperOf(ai)) return foe;
    if (isCalledOff) Settle(ai, *foe);
    ai.ResetAim();
    return nullptr;
}

// In view of a fight.
void CheerOn(const CharacterAI& ai) {
    Random& random = Game::Instance().random;
    if (random.Chance(ai.Seconds() / kBetweenCheers))
        Talker::Of(*ai.object).Gesture(random.OneOf(kCheers));
}

bool StandsBy(const CharacterAI& ai, const Object& foe) {
    const auto* comrades = ai.object->Get<Comrades>();
    return comrades && comrades->StandsBy(foe);
}

// Foes greet nobody: this is when the player hears what they have to say.
void Taunt(const CharacterAI& ai, const Object& foe) {
    if (foe.tag != "Player" || IsPeaceful(*ai.object) || !ai.m_chatEvent) return;
    const std::string words = Localize::FindChat(ai.m_chatEvent->str_AisatuBU);
    if (!Hearsay::HasSaid(*ai.object, words)) ai.m_chatEvent->ChatIfNew(words, kTaunt);
}

// A robber has no time for more than a few blows.
bool HasToGetAway(CharacterAI& ai) {
    if (ai.isPurposeMode != PurposeMode::Goutou || ++ai.GoutouAttackCnt < ai.GoutouAttackMax)
        return false;
    ai.GoutouAttackCnt = 0;
    return true;
}

} // namespace

bool CanFight(const Object& who) {
    const auto* health = who.Get<Health>();
    return who.IsActive() && health && health->IsAlive() && !health->m_Invincible &&
           !LooksLikeChild(who) && !IsIn("Kindergarten", who.Position());
}

// Not yet on the doorstep, be it before the house or in a corridor.
bool IsSafeFrom(const Object& foe, const Object& who) {
    const Vec3 at = foe.Position();
    return !IsOnDoorstep(at) && IsIndoors(at + Vec3{0, 1, 0}) && WaitsOutside(who, foe, at);
}

void AttackStart(CharacterAI& ai, Object& gobj) {
    ai.AttackerAdd(&gobj);
    ai.IsOverBlow = false;
    AttackerStart(ai);
}

void AttackerStart(CharacterAI& ai) {
    if (!ai.IsAlive() || ai.IsPlayed() || !ai.GetAttacker()) return;
    ai.AttackTime = 0;
    const auto* comrades = ai.object->Get<Comrades>();
    if (!ai.isAttacker())
        ai.waitcnt = -kMakesUpMind;
    else // whoever is struck has waited long enough, and a boss isn't put off by it either
        ai.waitcnt = comrades && comrades->IsBoss ? std::max(ai.waitcnt, -kMakesUpMind) : 0;
    if (ai.isAttacker()) return;
    if (ai.DefendHuman && ai.m_CharacterStatus) Memories::Keep(*ai.m_CharacterStatus, "fight");
    Interrupt(ai, MoveMode::Attack);
    if (ai.m_IsRendered) ai.m_IsRendered->LookAgain();
    Draw(ai, *ai.GetAttacker());
    CheckMoodParticle(ai);
    if (ai.m_CharacterStatus) ai.m_CharacterStatus->SetShapeAnger(kTemper);
}

void Attack(CharacterAI& ai) {
    Object* foe = FoeOf(ai);
    if (!foe) return;
    if (ai.m_RigidbodyCC) ai.m_RigidbodyCC->m_AimAt = foe->Position();
    if (!Reaches(ai, *foe)) {
        if (StandsBy(ai, *foe)) return CheerOn(ai);
        if (!HoldsFire(ai)) ai.ChangeMoveMode(MoveMode::Chase);
        return;
    }
    if (ai.waitcnt > kBurst && ai.waitcnt - ai.Seconds() <= kBurst) EndBurst(ai);
    if (ai.waitcnt <= ai.AttackWait || Reels(*foe) || IsOthersTurn(ai, *foe) ||
        IsInBrawl(ai, *foe) || IsInLift(ai, *foe) || !Strike(ai, *foe))
        return;
    Taunt(ai, *foe);
    auto* comrades = ai.object->Get<Comrades>();
    ai.AttackWait = kBetweenBlows * Game::Instance().random.Range(1.f, 1.5f) *
                    (HoldsFire(ai)                  ? kLoads
                     : comrades && comrades->IsBoss ? kBossRests
                                                    : 1);
    ai.waitcnt = 0;
    if (comrades) comrades->HasStruck();
    CheckMoodParticle(ai);
    if (HasToGetAway(ai)) ai.ResetAim();
}

bool Chase(CharacterAI& ai) {
    Object* foe = FoeOf(ai);
    if (!foe) return true;
    ai.Agent_Target = foe;
    if (ai.isSniper && Distance(foe->Position(), ai.object->Position()) > kLetsRun) Draw(ai, *foe);
    if (!HoldsFire(ai) && !Reaches(ai, *foe) && !StandsBy(ai, *foe)) return false;
    ai.ChangeMoveMode(MoveMode::Attack);
    return true;
}

void LowerFists(CharacterAI& ai) {
    EndBurst(ai);
    if (ai.m_RigidbodyCC) ai.m_RigidbodyCC->m_AimAt.reset();
}
