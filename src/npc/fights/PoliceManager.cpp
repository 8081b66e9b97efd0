/*
 * Sends police after a troublemaker and withdraws them afterwards. KeikanChase turns to the
 * officers of the town; PoliceDie sends cars and help, first from PoliceObjs and, if nobody there
 * is free, by making two new officers. PoliceCnt limits how often help comes in a day,
 * PolicePoolCnt how often new officers are made. PoliceDie sets Attacker before it calls anybody,
 * because CallBack and MakeOfficer read it. Watch looks every second whether officers can be
 * switched off and whether the player is to hear that the chase is over.
 */
#include "npc/fights/PoliceManager.h"

#include "actions/CharacterRespawner.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "core/places/OutOfSight.h"
#include "core/places/Places.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/VehicleDamage.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/actions/HandWork.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/Slips.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"
#include "props/Props.h"
#include "vehicles/CarHealth.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/police/AgentPolice.h"

namespace {

// Compared with GetDistancePlayer, which is squared as well: 200 is about 14 metres, 800 about 28.
constexpr float kNear = 200, kFar = 800; // squares of metres
constexpr float kLain = 5;               // of the RagdollCount, before the fallen come again
constexpr float kLiesFor = 240;          // until they get up by themselves
constexpr float kApart = 1.5f;           // between two of them
constexpr float kShout = 20;             // metres
constexpr float kLooks = 1;              // seconds, whether a chase is over
constexpr const char* kWarning = "平和を乱すやつは許さないよ！";

struct Origins {
    std::string cars, officers; // points: a car at each of the first two, a man, and a woman
};

Object& ManPoint(const std::string& from) { return PointNamed(from + "[2]"); }
Object& WomanPoint(const std::string& from) { return PointNamed(from + "[3]"); }

bool IsByPoliceBox(Vec3 at) {
    const Vec3 away = at - ManPoint("SpawnPointKoban").Position();
    // The area is not centred on the point: 30 metres below it in z is still inside, 30 above is
    // not. Height does not count.
    return away.x > -28.7f && away.x < 27 && away.z > -51 && away.z < 23;
}

Origins WhereHelpComesFrom() {
    const PlaceID place = System().places->m_CharaPlace;
    const bool isAtSchool =
        place == PlaceID::SchoolIn || place == PlaceID::SchoolGym || place == PlaceID::SchoolGround;
    if (isAtSchool) return {"SpawnPointSchool", "SpawnPointSchool"};
    if (IsByPoliceBox(System().cPos)) return {"SpawnPointKoban", "SpawnPointKoban"};
    // An index is added to these names later: "[0]" and "[1]" for cars, "[2]" and "[3]" for
    // officers. A new origin needs the points that go with its use.
    return {"SpawnPoint", "SpawnPointSchool"};
}

bool HasFallen(const Object& officer) { return !officer.Get<CharacterAI>()->IsAlive(); }

// Neither fights nor follows anybody, nor poses.
bool IsDone(const Object& officer) {
    const auto& mind = *officer.Get<CharacterAI>();
    return mind.IsAlive() && !mind.IsPlayed() && !IsInterrupted(mind) && !mind.DefendHuman &&
           !mind.m_CharacterStatus->PoseMode;
}

bool GoesUnnoticed(const Object& officer) {
    const Vec3 at = officer.Position();
    // Being out of sight is not enough: an officer close behind the player must stay as well.
    return System().GetDistancePlayer(at) > kNear && IsOutOfSight(at);
}

// Has slept it off, or has nothing to do.
bool IsFree(const Object& officer) {
    // An officer whom Dismiss has switched off passes too, since IsDone does not ask whether it is
    // active. That is how CallBack finds it again.
    return HasFallen(officer) ? officer.Get<RagdollGenerater>()->RagdollCount >= kLain
                              : IsDone(officer);
}

// Whoever was having lunch brings it along.
void SetOutAfter(CharacterAI& officer, Object& attacker) {
    StrikeBack(officer, attacker);
    officer.ShootableWeaponNow = true;
    SetOut(officer, {.left = PropType::Sandwich}, false);
    if (officer.m_chatEvent) officer.m_chatEvent->str_Aisatu = kWarning;
}

} // namespace

const std::vector<NamedCall> PoliceManager::kCalls = {{"WeekdayChanged", &PoliceManager::BeginDay},
                                                      {"HoursPass", &PoliceManager::HoursPass}};

bool PoliceManager::KeikanChase(bool near, Object* attacker) {
    const auto* town = StudentManager::Instance();
    if (!town || !attacker || LooksLikeChild(*attacker)) return false;
    bool isComing = false;
    for (const Ref<Object>& officer : town->Polices) {
        // An officer can be the attacker, and is not sent after itself.
        if (!officer || !officer->IsActive() || officer == attacker || HasFallen(*officer))
            continue;
        if (near && System().GetDistancePlayer(officer->Position()) > kNear) continue;
        ChangeChaseMode(*officer, *attacker);
        // Also counts an officer whom ChangeChaseMode leaves as it is, for instance because it is
        // already after this attacker. So TakeReport does not call up more while one is on the
        // way.
        isComing = true;
    }
    return isComing;
}

void PoliceManager::ChangeChaseMode(Object& officer, Object& attacker) {
    auto* mind = officer.Get<CharacterAI>();
    if (!mind || !mind->IsAlive() || mind->IsPlayed()) return;
    // Returning here keeps a second report from starting the chase anew and from repeating the
    // shout.
    if (mind->isAttacker() && mind->GetAttacker() == &attacker) return; // is on the way
    SetOutAfter(*mind, attacker);
    if (mind->m_chatEvent) mind->m_chatEvent->Chat(Localize::FindChat(kWarning), kShout);
}

// Officers come, or more of them if none is left; not so many for a slip.
void PoliceManager::TakeReport(const CharacterAI& victim, bool near) {
    // The victim must have an attacker, for it is dereferenced when nobody comes. Those who report
    // ask HasToReport first, which makes sure of it.
    Object* attacker = victim.GetAttacker();
    if (KeikanChase(near, attacker))
        System().messages->MessageAdd(Localize::FindKey("警察に通報された！注意！"), 3);
    else if (!IsOverSlip(victim, *attacker))
        PoliceDie(attacker);
}

void PoliceManager::PoliceDie(Object* attacker) {
    if (!attacker || LooksLikeChild(*attacker)) return;
    // Counts down before it compares: from 4, three calls bring help and the fourth reaches 0 and
    // brings none. While PoliceParent is switched off nothing is used up.
    if (!PoliceParent->IsActive() || --PoliceCnt < 1) return;
    Attacker = attacker;
    const Origins from = WhereHelpComesFrom();
    PatoCarMake(*attacker, from.cars);
    if (!CallBack(from.officers)) {
        // With PoolMax at 3 new officers are made twice; the third time the count reaches 3 and it
        // ends here, without the message, though the cars have been sent. ClearPolice sets the
        // count back.
        if (++PolicePoolCnt >= PoolMax) return;
        Start(StartPoliceMake(from.officers));
    }
    System().messages->MessageAdd(Localize::FindKey("警察の増援が来た！注意！"), 3);
}

void PoliceManager::GetPatoCarsReady() {
    while (PatoCars.size() < PatoCarHomes.size()) {
        // Cars and homes share their index, so the next home is the one at PatoCars.size(). An
        // entry whose car is gone still counts, and its home gets no new one.
        const Ref<Object>& home = PatoCarHomes[PatoCars.size()];
        const Ref<Object> car = AddProp(*object, "Scene/PatoCar(AI)", home->Position());
        PatoCars.push_back(car);
        car->SetActive(false);
        car->Get<AgentPolice>()->Home = home;
    }
}

// All that wait; the first two come to the points.
bool PoliceManager::PatoCarMake(Object& attacker, const std::string& from) {
    GetPatoCarsReady();
    int sent = 0;
    for (const Ref<Object>& car : PatoCars) {
        // Being switched on marks a car as out already. sent counts only those that go now, so if
        // the first car is out the second one takes point "[0]".
        if (!car || car->IsOwnActive()) continue;
        RepairPatoCar(*car);
        const bool hasPoint = sent < 2;
        car->Get<AgentPolice>()->SendAfter(
            attacker, hasPoint ? &PointNamed(from + "[" + std::to_string(sent) + "]") : nullptr);
        ++sent;
    }
    return sent > 0;
}

void PoliceManager::RepairPatoCar(Object& car) {
    if (auto* dents = car.Get<VehicleDamage>()) dents->Repair();
    auto& health = *car.Get<CarHealth>();
    health.Heal(health.m_MaxHealth);
}

void PoliceManager::GoOnFoot(Object& officer, Object* attacker) {
    officer.Get<CharacterRespawner>()->m_RespawnTime = kLiesFor;
    // From here on it is treated like those called up: Dismiss, CallBack and ClearPolice all go
    // through this list.
    PoliceObjs.emplace_back(officer);
    // Somebody without a CharacterStatus is not chased on foot.
    if (attacker && attacker->Get<CharacterStatus>())
        SetOutAfter(*officer.Get<CharacterAI>(), *attacker);
}

bool PoliceManager::AreAngryWith(const Object& who) const {
    const auto isAngry = [&](const Ref<Object>& officer) {
        const auto* mind = officer ? officer->Get<CharacterAI>() : nullptr;
        // An officer who is down or switched off no longer counts, even if it still has its
        // attacker.
        return mind && officer->IsActive() && mind->IsAlive() && mind->GetAttacker() == &who;
    };
    const auto* town = StudentManager::Instance();
    return std::ranges::any_of(PoliceObjs, isAngry) ||
           (town && std::ranges::any_of(town->Polices, isAngry));
}

void PoliceManager::Started() { Every(kLooks, kLooks, &PoliceManager::Watch); }

void PoliceManager::Watch() {
    Dismiss(false);
    TellEnd();
}

// Whoever was called up goes when it is over; they are the first to come again.
void PoliceManager::Dismiss(bool isSeen) {
    // Switched off, not destroyed, so they stay in the list for CallBack. The fallen are not done
    // and remain lying; the town's own officers are not in this list.
    for (const Ref<Object>& officer : PoliceObjs)
        if (officer && IsDone(*officer) && (isSeen || GoesUnnoticed(*officer)))
            officer->SetActive(false);
}

// A moment later: by then all are calm.
void PoliceManager::HoursPass() { After(0, &PoliceManager::DismissAll); }

// The player hears when it is over, unless that is plain to see.
void PoliceManager::TellEnd() {
    const Ref<Object> player = System().m_Character;
    if (!player) return;
    const bool isChased = AreAngryWith(*player) || !CarsAfter(*player).empty();
    // Keeps who was chased at the last look. The message needs a chase then, none now, and the
    // same character still played and alive; after a change of character nothing is said.
    const Ref<Object> before = std::exchange(chased_, isChased ? player : nullptr);
    if (!isChased && before == player && player->Get<Health>()->IsAlive())
        System().messages->MessageAdd(Localize::FindKey("police.over"), 3);
}

std::vector<Object*> PoliceManager::CarsAfter(const Object& prey) const {
    std::vector<Object*> cars;
    for (const Ref<Object>& car : PatoCars)
        if (car && car->IsActive() && car->Get<CarHealth>()->IsAlive() &&
            car->Get<AgentController>()->target == &prey)
            cars.push_back(car.Get());
    return cars;
}

// Their cars go home.
void PoliceManager::CallOff(const Object& forgiven) {
    // One angry officer on foot is enough to keep the cars on the chase.
    if (AreAngryWith(forgiven)) return;
    for (const Ref<Object>& car : PatoCars)
        if (car && car->Get<AgentController>()->target == &forgiven)
            car->Get<AgentPolice>()->GiveUp();
}

// Two at most: one comes to each point.
bool PoliceManager::CallBack(const std::string& from) {
    // Taken from the back: the man's point goes first, then the woman's, whoever the officer is.
    std::vector<const Object*> points = {&WomanPoint(from), &ManPoint(from)};
    for (const Ref<Object>& officer : PoliceObjs) {
        if (points.empty()) break;
        if (!officer || !IsFree(*officer)) continue;
        // Only the fallen and those switched off are set down at the point. One who is up and
        // about sets out from where it stands, but uses up a point all the same.
        if (HasFallen(*officer) || !officer->IsOwnActive()) {
            officer->SetActive(true);
            officer->Get<CharacterRespawner>()->SpawnLocal(points.back()->Position(),
                                                           points.back()->Rotation());
        }
        points.pop_back();
        SetOutAfter(*officer->Get<CharacterAI>(), *Attacker);
    }
    // True as soon as one has come; PoliceDie then makes no new ones, even if the other point is
    // still free.
    return points.size() < 2;
}

// from is taken by value because the routine still needs it after the pause, when the caller's
// string is gone.
Routine PoliceManager::StartPoliceMake(std::string from) {
    MakeOfficer("MobMan_KeikanCopy", ManPoint(from));
    co_await Seconds(kApart);
    MakeOfficer("MobGirl_KeikanCopy", WomanPoint(from));
}

// Afterwards they go back to where they have come from. Nobody comes while the player hides them.
void PoliceManager::MakeOfficer(const char* who, Object& point) {
    // Asked for each of the two, as the attacker may have gone, or PoliceParent been switched off,
    // during the pause between them.
    if (!Attacker || !PoliceParent->IsActive()) return;
    Object& officer = AddCharacter(*PoliceParent, who, point.Position(), point.Angles().y);
    officer.Get<CharacterStatus>()->DefaultPoint = point;
    officer.Get<CharacterRespawner>()->m_RespawnTime = kLiesFor;
    SetOutAfter(*officer.Get<CharacterAI>(), *Attacker);
    PoliceObjs.emplace_back(officer);
}

void PoliceManager::BeginDay() {
    ResetPoliceMaxCnt();
    ClearPolice();
}

void PoliceManager::ClearPolice() {
    std::erase_if(PoliceObjs, [](const Ref<Object>& officer) {
        if (!officer) return true;
        const bool isFar = System().GetDistancePlayer(officer->Position()) > kFar;
        // Those on duty stay, however far away, and so do the fallen within about 28 metres of the
        // player, who would see them vanish.
        const bool isGone = !officer->IsOwnActive() || (isFar && HasFallen(*officer));
        if (isGone) officer->Destroy();
        return isGone;
    });
    // A single officer left over keeps the count as it is.
    if (PoliceObjs.empty()) PolicePoolCnt = 0; // others can be called up
}
