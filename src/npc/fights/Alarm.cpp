#include "npc/fights/Alarm.h"

#include "actions/Companions.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/ChatEvent.h"
#include "conversation/ChatLongSetting.h"
#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/places/TownMap.h"
#include "core/places/Walls.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Arms.h"
#include "npc/fights/Bystanders.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Flight.h"
#include "npc/fights/PoliceManager.h"
#include "npc/fights/Sides.h"
#include "npc/fights/Slips.h"
#include "npc/school/InClass.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kHeard = 25;           // metres
constexpr float kBattle = 18;          // metres around it that people leave
constexpr float kFloor = 2.5f;         // metres: nobody sees it through one
constexpr float kBetweenAlerts = 0.5f; // seconds, of one person
constexpr float kFrightened = 12;      // seconds, of a face
constexpr float kAlmostWhole = 0.9f;   // of one's health
constexpr int kLikes = 11, kDisappoints = -3;

bool IsEnemy(const Object& who) { return who.tag == "Enemy"; }

int LikingOf(const CharacterAI& ai, const Object& other) {
    const auto* whom = other.Get<CharacterStatus>();
    return whom && whom->ID >= 0 ? ai.m_CharacterStatus->LikingOf(whom->ID) : 0;
}

bool TakesForGame(const CharacterAI& ai, int liking) {
    return SettingManager::Chosen().FunnyMode && !IsEnemy(*ai.object) && liking >= AngryLikeFunny;
}

// A friend may do it, an acquaintance does not mean it twice.
bool Forgives(const CharacterAI& ai, const Object& attacker) {
    const auto* other = attacker.Get<CharacterStatus>();
    if (!other || other->ID < 0 || !ai.m_CharacterStatus) return false;
    const int liking = LikingOf(ai, attacker);
    const Health* health = ai.m_Health.Get();
    const bool isHurt = health && health->m_CurrentHealth < kAlmostWhole * health->m_MaxHealth;
    return TakesForGame(ai, liking) || (liking >= SystemManager::LikeAcquaintance &&
                                        (isHurt || liking >= SystemManager::LikeFriend));
}

bool IsCompanion(const CharacterAI& ai, const Object& of) {
    return ai.DefendReturned && ai.DefendCharacter.Get() == &of;
}

// In a scuffle a blow may land on one's own side, but the player knocks nobody out by mistake.
bool IsStray(const CharacterAI& ai, const Object& attacker) {
    return IsOnSideOf(*ai.object, attacker) && (ai.IsAlive() || attacker.tag != "Player");
}

// Whoever fights has no ear for others, nor have animals. Enemies hear enemies alone, and nobody
// else does.
bool IsDeaf(const CharacterAI& ai, const Object& attacker, const Object& sender) {
    const Object& who = *ai.object;
    if (ai.m_CharacterStatus && ai.m_CharacterStatus->isAnimal) return true;
    if (&who == &attacker || !ai.IsAlive() || ai.IsPlayed() || ai.isAttacker()) return true;
    if (who.Get<Comrades>()) return true; // they call each other
    if (IsOnSideOf(who, attacker)) return true;
    if (IsEnemy(who)) return IsEnemy(attacker) || !IsEnemy(sender);
    return IsEnemy(sender) && !IsEnemy(attacker);
}

bool HasClass(const Object& who) { return IsTeacher(who) && Teaches(who); }

// No teacher leaves a class alone with it, and whoever has asked something of the player waits.
bool StaysThere(const CharacterAI& ai) {
    return ai.object->Get<ChatLongSetting>() || HasClass(*ai.object);
}

bool IsInView(Vec3 what, Vec3 from) {
    return std::abs(what.y - from.y) < kFloor && IsSameSpace(what, from);
}

// No foe can be reached from there: it comes after its leader first.
bool IsOnAnotherFloor(const Object& who, const Object& leader) {
    constexpr Vec3 kBreast{0, 1.2f, 0}; // metres
    const Vec3 here = who.Position(), there = leader.Position();
    return std::abs(here.y - there.y) > kFloor && IsWallBetween(here + kBreast, there + kBreast);
}

// Also behind the camera. Whoever is at a wheel, in the saddle or in bed stays there.
std::vector<CharacterAI*> WhoSeesFight(Vec3 at, float metres) {
    std::vector<CharacterAI*> seeing = Game::Instance().world.FindAll<CharacterAI>();
    std::erase_if(seeing, [&](const CharacterAI* each) {
        const Vec3 where = each->object->Position();
        return Distance(where, at) > metres || !IsInView(at, where) || IsAway(*each->object);
    });
    return seeing;
}

// Townspeople leave the police to their work, and officers strike nobody of them over a quarrel
// among themselves.
bool TakesOn(const CharacterAI& ai, const Object& attacker) {
    if (IsOfficer(*ai.object)) return attacker.tag == "Player" || !IsPeaceful(attacker);
    return RevengeCheck(ai) && (IsEnemy(*ai.object) || !IsOfficer(attacker));
}

void Say(const CharacterAI& ai, const char* words, float heard, const char* greeting) {
    if (!ai.m_chatEvent) return;
    ai.m_chatEvent->Chat(Localize::FindChat(words), heard);
    ai.m_chatEvent->str_Aisatu = Localize::FindChat(greeting);
}

void JoinIn(CharacterAI& ai, Object& attacker, bool isForFriend) {
    const bool isMan = ai.m_CharacterStatus && ai.m_CharacterStatus->Sex == 0;
    Say(ai, "省省吧!", 5, isMan ? "你以为我是谁?!" : "你怎么敢!");
    if (isForFriend || LikingOf(ai, attacker) < kLikes) {
        StrikeBack(ai, attacker);
        return;
    }
    auto* other = attacker.Get<CharacterStatus>();
    ai.m_CharacterStatus->AddLike(other->ID, kDisappoints);
    other->AddLike(ai.m_CharacterStatus->ID, kDisappoints);
}

// In the middle of a battle a stray shot is the enemies' fault.
Object* WhoIsToBlame(const CharacterAI& ai, const Object& attacker) {
    const bool isStray = attacker.tag == "Player" && !IsEnemy(*ai.object) &&
                         !ai.object->Get<Comrades>() && !IsOfficer(*ai.object);
    return isStray ? Battles::DangerTo(*ai.object) : nullptr;
}

// With a smile: it is only a small child, and foes play along.
void TellOff(const CharacterAI& ai) {
    if (ai.IsPlayed() || !ai.m_chatEvent) return;
    const char* words = !ai.IsAlive()         ? "まいった！強いなあ、ちびっこ！"
                        : IsEnemy(*ai.object) ? "あはは、くすぐったい！"
                                              : "こらこら、たたいちゃダメだよ。";
    ai.m_chatEvent->Answer(Localize::FindChat(words));
}

} // namespace

bool RevengeCheck(const CharacterAI& ai) {
    const CharacterStatus* who = ai.m_CharacterStatus.Get();
    if (!who) return false;
    const bool isAggressive = who->isPersonality == CharacterRecord::Personality::Kougeki;
    return isAggressive || ai.object->Get<Comrades>() ||
           (ai.HasWeapon && (who->isMood < 0 || who->Revenge));
}

void OnDamage(CharacterAI& ai, Object* Attacker, bool FriendlyF) {
    if (!Attacker || Attacker == ai.object.Get()) return;
    if (!ai.FriendlyFire && IsEnemy(*ai.object) && IsEnemy(*Attacker)) return;
    if (IsStray(ai, *Attacker)) return;
    if (LooksLikeChild(*Attacker)) return TellOff(ai);
    if (!ai.IsPlayed() && ai.IsAlive() && Forgives(ai, *Attacker)) return;
    if (Object* danger = WhoIsToBlame(ai, *Attacker)) {
        ai.AttackerAdd(danger);
        return RunawayStart(ai);
    }
    if (PayBack(ai, *Attacker)) return;
    CountBlow(ai, *Attacker);
    ai.AttackerAdd(Attacker);
    HasWeaponCheck(ai);
    if (FriendlyF && ai.DefendHuman) AlertCol(ai, kHeard); // before it runs from its company
    const bool strikesBack = ai.isAttacker() || RevengeCheck(ai);
    const bool speaksUp =
        !strikesBack && HasClass(*ai.object) && IsCalledToOrder(*ai.object, *Attacker);
    if (Attacker->Get<CharacterStatus>() && !speaksUp) {
        if (IsOfficer(*ai.object) && !ai.isAttacker())
            PoliceManager::ChangeChaseMode(*ai.object, *Attacker); // and says why
        else if (strikesBack)
            StrikeBack(ai, *Attacker);
        else if (FriendlyF)
            RunFromBlow(ai, *Attacker);
    }
    auto* police = PoliceManager::Instance();
    if (police && IsOfficer(*ai.object)) police->KeikanChase(true, Attacker);
    if (FriendlyF) AlertCol(ai, kHeard);
    if (speaksUp) ai.AttackerReset();
}

void ClearOut(Object& danger, const Object& foe) {
    for (CharacterAI* mind : WhoSeesFight(foe.Position(), kBattle))
        if (!IsOfficer(*mind->object) && !mind->DefendHuman && !WaitsForPlayer(*mind) &&
            !IsDeaf(*mind, danger, danger) && !StaysThere(*mind)) {
            mind->AttackerAdd(&danger);
            TakeFright(*mind);
        }
}

void AlertCol(CharacterAI& ai, float radius) {
    Object* attacker = ai.GetAttacker();
    const auto now = float(Game::Instance().time.Now);
    if (!attacker || now - ai.AlertCnt < kBetweenAlerts) return;
    ai.AlertCnt = now;
    for (const Object* each : CompanionsOf(*ai.object)) // wherever they have fallen behind
        if (auto* mind = each->Get<CharacterAI>(); mind && !IsOnAnotherFloor(*each, *ai.object))
            AlertReceive(*mind, attacker, ai.object.Get());
    for (CharacterAI* each : WhoSeesFight(ai.object->Position(), radius))
        AlertReceive(*each, attacker, ai.object.Get());
}

void AlertReceive(CharacterAI& ai, Object* Attacker, const Object* Sender) {
    if (!Attacker || !Sender || IsDeaf(ai, *Attacker, *Sender)) return;
    HasWeaponCheck(ai);
    const bool isForFriend = IsCompanion(ai, *Sender) || GoAlongTogether(*ai.object, *Sender);
    const bool stays = StaysThere(ai);
    if (isForFriend || (!stays && TakesOn(ai, *Attacker))) {
        JoinIn(ai, *Attacker, isForFriend);
    } else if (stays || IsOfficer(*ai.object)) {
        ai.m_CharacterStatus->SetShapeAfraidEyeBrows(kFrightened);
        if (ai.m_chatEvent) ai.m_chatEvent->Remark("！？", 10);
    } else {
        if (ai.isMoveMode != MoveMode::Runaway) Say(ai, "！？", 10, "！？");
        RunFromBlow(ai, *Attacker, true); // and calls for help
    }
}
