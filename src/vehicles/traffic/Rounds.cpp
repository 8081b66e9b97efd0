/*
 * Keeps a car with a driver of its own on its way round. Every few seconds Look puts a driver who
 * stands beside the empty car back at the wheel, and starts the round anew if the car is stuck or
 * a new day has found it switched off. Such a start waits until MayBegin finds the player far
 * enough away and the car's home free.
 */
#include "vehicles/traffic/Rounds.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/following/Following.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/fleet/CarKinds.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/ramming/CarAttack.h"
#include "vehicles/traffic/USR_AICar.h"
#include "vehicles/traffic/USR_WaypointTracker.h"

namespace {

constexpr float kEvery = 5, kStuck = 60;     // seconds; signals take less
constexpr float kMoves = 2;                  // metres
constexpr float kOutOfSight = 35, kFar = 80; // metres from the player: it goes, and comes
constexpr float kRoom = 10;                  // metres

bool IsAway(Vec3 place, float far) { return Distance(place, System().cPos) > far; }

// Whoever has come along with somebody stays with them, whatever the day.
bool MayDrive(const Object& driver) {
    const auto* mind = driver.Get<CharacterAI>();
    return driver.Get<Health>()->IsAlive() && !(mind && IsFollowing(*mind));
}

} // namespace

const std::vector<NamedCall> Rounds::kCalls = {{"WeekdayChanged", &Rounds::BeginDay}};

void Rounds::Started() { Every(kEvery, kEvery, &Rounds::Look); }

// Once due it stays due, over several days if need be, until Begin clears it.
void Rounds::BeginDay() { isDue_ = isDue_ || !car->IsEnabled(); }

void Rounds::Look() {
    if (!car || !car->object->Parent()->IsActive()) return;
    if (IsLeftBesideIt()) DriveVehicle::SitAtWheel(*car->Driver, *car->object);
    // GetsNowhere comes first because it also keeps the time of the last move; behind isDue_ it
    // would be skipped and its clock would go stale.
    if ((GetsNowhere() || isDue_) && MayBegin()) Begin();
}

bool Rounds::IsLeftBesideIt() const {
    constexpr float kBeside = 4; // metres
    const Object *driver = car->Driver.Get(), &body = *car->object;
    const auto* mind = driver ? driver->Get<CharacterAI>() : nullptr;
    // CarAttack names the vehicle itself as attacker while nobody drives it.
    const bool isEmpty = body.Get<CarAttack>()->GetAttacker() == &body;
    return car->IsDriverOut() && isEmpty && !car->vehicleController->BrokenFlag &&
           MayDrive(*driver) && !IsInterrupted(*mind) && mind->StopTalkWait <= 0 &&
           Distance(driver->Position(), body.Position()) < kBeside;
}

bool Rounds::GetsNowhere() {
    const double now = Game::Instance().time.Now;
    const Vec3 at = car->object->Position();
    // at_ changes only after more than 2 metres, so slow creeping adds up: 3 metres in 40 seconds
    // count as moving, 1 metre in 61 seconds as stuck. A car that is switched off restarts the
    // clock at each look and so isn't stuck.
    if (!car->IsEnabled() || Distance(at, at_) > kMoves) {
        at_ = at;
        moved_ = now;
    }
    return now - moved_ > kStuck;
}

bool Rounds::MayBegin() const {
    const Object& body = *car->object;
    const Object* driver = car->Driver.Get();
    const ParkedVehicle* place = FindParked(body.name);
    if (!place || !driver || !MayDrive(*driver)) return false;
    const bool isSeen = body.IsActive() && car->vehicleController->IsSeen();
    // The car and its driver must be over 35 metres from the player, and its home over 80, so that
    // nobody sees them vanish or turn up.
    if (isSeen || !IsAway(body.Position(), kOutOfSight) ||
        !IsAway(driver->Position(), kOutOfSight) || !IsAway(place->home, kFar))
        return false;
    // Another vehicle within 10 metres of the home puts the start off until a later look.
    return Game::Instance()
        .physics
        .OverlapSphere(place->home, kRoom,
                       {.mask = Layer::Bit(Layer::Vehicle), .ignore = car->object.Get()})
        .empty();
}

// Needs a yes from MayBegin, which has checked that there is a driver. The car is emptied and
// repaired and its tracker set back to the start before the driver sits down, so that they set off
// with all of it in order.
void Rounds::Begin() {
    isDue_ = false;
    LeaveVehicle(*car->object);
    CarManager::Instance()->CarRepair(*car->object, true);
    car->tracker->waypointTarget = start;
    DriveVehicle::SitAtWheel(*car->Driver, *car->object);
}
