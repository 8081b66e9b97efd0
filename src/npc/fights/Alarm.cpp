#include "npc/fights/Alarm.h"

#include "actions/Companions.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/ChatEvent.h"
#include "conversation/ChatLongSetting.h"
#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/messages/Bubbles.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Arms.h"
#include "npc/fights/Bystanders.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/Flight.h"
#include "npc/fights/PoliceManager.h"
#include "npc/fights/Slips.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kHeard = 25, kEars = 1.8f; // metres
constexpr float kBattle = 18;              // metres around it that people leave
constexpr float kFloor = 2.5f;             // metres: nobody hears it through one
constexpr float kBetweenAlerts = 0.5f;     // seconds, of one person
constexpr float kFrightened = 12;          // seconds, of a face
constexpr float kAlmostWhole = 0.9f;       // of one's health
constexpr int kLikes = 11, kDisappoints = -3;
constexpr uint32_t kPeople = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy);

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

// In a scuffle a blow may land on one's own side.
bool AreMates(const CharacterAI& ai, const Object& other) {
    if (IsOfficer(*ai.object) && IsOfficer(other)) return true;
    const auto* mind = other.Get<CharacterAI>();
    return ai.DefendCharacter && mind && ai.DefendCharacter == mind->DefendCharacter;
}

bool IsOnSideOf(const CharacterAI& ai, const Object& fighter) {
    return ai.DefendCharacter.Get() == &fighter || AreMates(ai, fighter);
}

// Whoever fights has no ear for others, nor have animals. Enemies hear enemies alone, and nobody
// else does.
bool IsDeaf(const CharacterAI& ai, const Object& attacker, const Object& sender) {
    const Object& who = *ai.object;
    if (ai.m_CharacterStatus && ai.m_CharacterStatus->isAnimal) return true;
    if (&who == &attacker || !ai.IsAlive() || ai.IsPlayed() || ai.isAttacker()) return true;
    if (who.Get<Comrades>()) return true; // they call each other
    if (IsOnSideOf(ai, attacker)) return true;
    if (IsEnemy(who)) return IsEnemy(attacker) || !IsEnemy(sender);
    return IsEnemy(sender) && !IsEnemy(attacker);
}

// One blow empties no classroom, nor a wedding, and scatters no class on its way to the next one.
// No teacher leaves pupils alone with it, and whoever has asked something of the player waits.
bool GoesOnWithDay(const CharacterAI& ai) {
    const CharacterStatus* who = ai.m_CharacterStatus.Get();
    if (!who) return false;
    if (ai.object->Get<ChatLongSetting>()) return true;
    if (IsTeacher(*ai.object)) return IsAtSchool(ai.object->Position());
    const bool isPupil = who->ClassRoom > 0;
    if (!ai.m_Sit || !ai.m_Sit->m_Active)
        return isPupil && ai.Patrol && IsAtSchool(ai.object->Position());
    return isPupil || (who->MySeat && who->MySeat == ai.m_Sit->m_SitObject);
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

void RunFrom(CharacterAI& ai, Object& danger) {
    ai.AttackerAdd(&danger);
    RunawayStart(ai);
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
    ai.m_chatEvent->Chat(Localize::FindChat(words));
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
    if (AreMates(ai, *Attacker)) return;
    if (LooksLikeChild(*Attacker)) return TellOff(ai);
    if (!ai.IsPlayed() && ai.IsAlive() && Forgives(ai, *Attacker)) return;
    if (Object* danger = WhoIsToBlame(ai, *Attacker)) return RunFrom(ai, *danger);
    if (PayBack(ai, *Attacker)) return;
    CountBlow(ai, *Attacker);
    ai.AttackerAdd(Attacker);
    HasWeaponCheck(ai);
    if (Attacker->Get<CharacterStatus>()) {
        if (ai.isAttacker() || RevengeCheck(ai))
            StrikeBack(ai, *Attacker);
        else if (FriendlyF)
            RunFromBlow(ai, *Attacker);
    }
    auto* police = PoliceManager::Instance();
    if (police && IsOfficer(*ai.object)) police->KeikanChase(true, Attacker);
    if (FriendlyF) AlertCol(ai, kHeard);
}

// Also whoever is out of view.
void ClearOut(Object& danger, const Object& foe) {
    for (CharacterAI* mind : Game::Instance().world.FindAll<CharacterAI>())
        if (Distance(mind->object->Position(), foe.Position()) < kBattle &&
            !IsOfficer(*mind->object) && !mind->DefendHuman && !WaitsForPlayer(*mind) &&
            !IsDeaf(*mind, danger, danger) && !GoesOnWithDay(*mind))
            RunFrom(*mind, danger);
}

void AlertCol(CharacterAI& ai, float radius) {
    const Game& game = Game::Instance();
    Object* attacker = ai.GetAttacker();
    const auto now = float(game.time.Now);
    if (!attacker || now - ai.AlertCnt < kBetweenAlerts) return;
    ai.AlertCnt = now;
    std::vector<Object*> listeners = CompanionsOf(*ai.object); // also those behind the camera
    for (const Collider* near :
         game.physics.OverlapSphere(ai.object->Position() + Vec3{0, kEars, 0}, radius,
                                    {.mask = kPeople, .ignore = ai.object.Get()}))
        if (std::abs(near->object->Position().y - ai.object->Position().y) < kFloor)
            listeners.push_back(near->object.Get());
    for (const Object* each : listeners)
        if (auto* mind = each->Get<CharacterAI>()) AlertReceive(*mind, attacker, ai.object.Get());
}

void AlertReceive(CharacterAI& ai, Object* Attacker, const Object* Sender) {
    if (!Attacker || !Sender || IsDeaf(ai, *Attacker, *Sender)) return;
    HasWeaponCheck(ai);
    const bool isForFriend = IsCompanion(ai, *Sender);
    if (isForFriend || RevengeCheck(ai)) {
        JoinIn(ai, *Attacker, isForFriend);
    } else if (GoesOnWithDay(ai)) {
        ai.m_CharacterStatus->SetShapeAfraidEyeBrows(kFrightened);
        if (ai.m_chatEvent && !System().bubbles->AreEnough()) ai.m_chatEvent->Chat("！？", 10);
    } else if (ai.isMoveMode != MoveMode::Runaway) {
        RunFromBlow(ai, *Attacker);
        Say(ai, "！？", 10, "！？");
    }
}
