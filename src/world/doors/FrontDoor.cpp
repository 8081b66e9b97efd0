/*
 * Queues people through one door, giving each a turn that starts 0.9 seconds or more after the one
 * before. LetThrough books the turn and schedules Open, which schedules Close. Close then
 * schedules Vanish, unless the object has a DoorOpen, which takes over the closing.
 */
#include "world/doors/FrontDoor.h"

#include "engine/Game.h"
#include "kit/models/Opening.h"
#include "world/doors/DoorOpen.h"
#include "world/sound/Earshot.h"

namespace {

constexpr float kBetween = 0.9f, kPasses = 1.9f; // seconds, from one to the next and for each
constexpr float kCloses = 0.6f;

} // namespace

void FrontDoor::Created() {
    if (!object->Get<DoorOpen>()) object->Get<Opening>()->Speed = 1;
}

float FrontDoor::LetThrough() {
    const double now = Game::Instance().time.Now, turn = std::max(now, isFreeFrom_);
    isFreeFrom_ = turn + kBetween;
    closesAt_ = turn + kPasses;
    After(float(turn - now), &FrontDoor::Open);
    return float(turn - now);
}

void FrontDoor::Open() {
    if (auto* door = object->Get<DoorOpen>()) {
        door->OpenStart();
        return After(kPasses, &FrontDoor::Close);
    }
    Cancel(&FrontDoor::Vanish);
    if (!object->IsOwnActive()) PlayWithinEarshot("DoorOpen", *object);
    object->SetActive(true);
    object->Get<Opening>()->MoveTo(true);
    After(kPasses, &FrontDoor::Close);
}

void FrontDoor::Close() {
    // Arrivals at 10 and 10.2 get turns at 10 and 10.9, so closesAt_ is 12.8 and the first Close,
    // near 11.9, leaves the door open.
    if (Game::Instance().time.Now < closesAt_ - 0.1) return; // for somebody else
    if (auto* door = object->Get<DoorOpen>()) return void(door->DoorHitObjCheck());
    object->Get<Opening>()->MoveTo(false);
    After(kCloses, &FrontDoor::Vanish);
}

void FrontDoor::Vanish() {
    PlayWithinEarshot("DoorClose", *object);
    object->SetActive(false);
}
