/*
 * Sends a police car with an officer after somebody, and decides in each frame whether to chase,
 * give up or go home. The mode is not stored apart: it follows from the target in AgentController,
 * and any target other than Home means a chase. GiveUp makes Home the target, after which Frame
 * leads to GoHome until the car can vanish unseen. Hide takes the officer along, while Wrecked
 * sends them on by foot.
 */
#include "vehicles/police/AgentPolice.h"

#include "characters/ModelKinds.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/fights/PoliceManager.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/Siren.h"
#include "vehicles/agents/AICarDriver.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/agents/RoadGuide.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/ramming/CarAttack.h"

namespace {

constexpr float kFar = 250, kLostFor = 20, kLongest = 180; // metres, seconds
constexpr float kNear = 5, kBumps = 8;                     // metres, and metres a second there
constexpr float kSlowing = 6;                              // metres a second squared
constexpr float kHomewards = 40;                           // kilometres an hour
constexpr float kHarmless = 3;                             // health
constexpr const char* kOfficer = "MobMan_KeikanCopy";
constexpr float kOutOfSight = 35, kAtHome = 8; // metres

bool Lies(const Object& prey) {
    const auto* ragdoll = prey.Get<RagdollGenerater>();
    return ragdoll && ragdoll->isRagDoll;
}

} // namespace

void AgentPolice::AddTo(Object& car) {
    AICarDriver::AddTo(car);
    car.Add<RoadGuide>();
    car.Add<AgentPolice>();
    auto& agent = *car.Get<AgentController>();
    agent.police = true;
    agent.reverseControl = {
        .canReverse = true, .minVelocityForReverseTimeOut = 0.8f, .reverseTimeOutIn = 0.4f};
    auto& ramming = *car.Get<CarAttack>();
    ramming.DamageMaxON = true;
    ramming.DamageMax = kHarmless;
    if (Object* reach = car.Below("Reach")) reach->SetActive(false); // an officer sits in it
}

void AgentPolice::Started() { myAIDriver = object->Get<AICarDriver>(); }

void AgentPolice::SendAfter(Object& attacker, const Object* point) {
    // The car is moved before the officer is made, because the officer appears at the car's
    // position and is then seated in it.
    if (point) ParkVehicle(*object, point->Position(), point->Angles().y);
    object->Get<AgentController>()->target = attacker;
    chasedFor_ = lostFor_ = 0;
    object->SetActive(true);
    Officer = AddCharacter(*PoliceManager::Instance()->PoliceParent, kOfficer, object->Position());
    DriveVehicle::SitAtWheel(*Officer, *object);
    Talker::Of(*Officer).GreetWith(Officer->Get<ChatEvent>()->str_AisatuBU); // and no small talk
}

void AgentPolice::Hide() {
    if (Officer) Officer->DestroyNow();
    object->SetActive(false);
}

// The officer goes on without it.
void AgentPolice::Wrecked() {
    if (Officer)
        PoliceManager::Instance()->GoOnFoot(*Officer, object->Get<AgentController>()->target.Get());
    // Letting go of the officer keeps a later Hide from destroying somebody who is by now on foot.
    Officer = nullptr;
    SetEnabled(false);
}

bool AgentPolice::AreWePolicing() const {
    const auto& target = object->Get<AgentController>()->target;
    // No target at all counts as not policing, so Frame may dereference the target once this has
    // said yes.
    return target && target != Home;
}

void AgentPolice::PlaySiren() { object->Get<Siren>()->SirenON(); }
void AgentPolice::StopSiren() { object->Get<Siren>()->SirenOFF(); }

void AgentPolice::Frame() {
    const auto* police = PoliceManager::Instance();
    if (police && !police->PoliceParent->IsActive()) return Hide(); // as the player has chosen
    if (!AreWePolicing()) return GoHome();
    const Object& prey = *object->Get<AgentController>()->target;
    IsOver(prey) ? GiveUp() : Chase(prey);
}

// They are down, have got away, or turn out to be small children.
bool AgentPolice::IsOver(const Object& prey) {
    // Asking moves both clocks on by a frame, so this must be called no more than once in each.
    const float seconds = Game::Instance().time.Delta;
    const auto* health = prey.Get<Health>();
    const bool isFar = Distance(prey.Position(), object->Position()) > kFar;
    // Only an unbroken stretch counts: after 15 seconds beyond 250 metres, one frame within them
    // starts it at 0 again. chasedFor_ has no such reset here, so a chase that stays close still
    // ends after 180 seconds.
    lostFor_ = isFar ? lostFor_ + seconds : 0;
    chasedFor_ += seconds;
    return !prey.IsActive() || LooksLikeChild(prey) || !health || !health->IsAlive() ||
           lostFor_ > kLostFor || chasedFor_ > kLongest;
}

// Like a bumper car: it slows down before it bumps, and lets people get up.
void AgentPolice::Chase(const Object& prey) {
    PlaySiren();
    myAIDriver->maxSpeed = patrolSpeed;
    // A reference, so the limit below lands in the controller itself. The component's kOrder puts
    // this after the agent has chosen its speed and before the driver acts on it.
    float& speed = object->Get<AgentController>()->speedAhead;
    const float away = Distance(prey.Position(), object->Position());
    const float room = std::max(away - kNear, 0.f), bump = Lies(prey) ? 0 : kBumps;
    // The speed from which braking at 6 metres a second squared still ends at the bump's speed. At
    // 8 metres away there are 3 of room: sqrt(64 + 36) = 10 metres a second, falling to 8 at 5
    // metres. For somebody lying down it is 6, then 0. The minimum keeps a lower speed the agent
    // chose, say for a bend.
    speed = std::min(speed, std::sqrt(bump * bump + 2 * kSlowing * room));
}

void AgentPolice::GiveUp() {
    StopSiren();
    object->Get<AgentController>()->target = Home;
    chasedFor_ = lostFor_ = 0;
}

// A moment later: the officer goes at once, and may still have to be told of the hours.
void AgentPolice::HoursPass() { After(0, &AgentPolice::Hide); }

void AgentPolice::GoHome() {
    if (!Home) return;
    myAIDriver->maxSpeed = kHomewards;
    const Vec3 at = object->Position();
    const bool isThere = Distance(at, Home->Position()) < kAtHome;
    if (isThere) object->Get<AgentController>()->speedAhead = 0;
    const bool isSeen = object->Get<VehicleController>()->IsSeen();
    // A car in view stays, even at home, where it waits at speed 0. Unseen, it goes either within
    // 8 metres of home or anywhere more than 35 from cPos, so it need not drive all the way.
    if (!isSeen && (isThere || Distance(at, System().cPos) > kOutOfSight)) Hide();
}
