/*
 * Gives each townsperson who stays in the trigger a free place on the stage and holds the body to
 * it while the stage turns. TriggerStay fills rbccS and switches the frames on; Frame lets off
 * those who may no longer ride, and switches itself off when nobody is left. A stage started with
 * RunFor ends in RunDown, after its time or when hours are skipped.
 */
#include "world/rides/RollingEnterTrigger.h"

#include "actions/DanceGeneric.h"
#include "kit/Layers.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/Townsperson.h"
#include "world/rides/Rider.h"

#include <algorithm>

namespace {

constexpr const char* kState = "RollingStage";
constexpr Vec3 kPlaces[] = {{0, 0, 0},     {0.5f, 0, 0},     {0.5f, 0, 0.5f},
                            {0, 0, 0.5f},  {-0.5f, 0, 0},    {-0.5f, 0, -0.5f},
                            {0, 0, -0.5f}, {-0.5f, 0, 0.5f}, {0.5f, 0, -0.5f}};

// Asked again in every frame of the ride, so the hold that the stage itself takes must not count
// among these three, or each rider would be let off at once.
bool MayRide(const Object& who) {
    return who.IsActive() && IsTownsperson(who) &&
           !HeldBody::IsHeld(who, Hold::Weight | Hold::Physics | Hold::Shape);
}

} // namespace

const std::vector<NamedCall> RollingEnterTrigger::kCalls = {
    {"HoursPass", &RollingEnterTrigger::HoursPass}};

RollingEnterTrigger& RollingEnterTrigger::AddTo(Object& stage, float radius) {
    stage.SetLayer(Layer::IgnoreRaycast); // whoever stands on it is carried by nothing else
    stage.Add<SphereCollider>([&](SphereCollider& middle) {
        middle.Center = {0, 0.8f, 0};
        middle.Radius = radius;
        middle.SetTrigger(true);
    });
    return stage.Add<RollingEnterTrigger>();
}

void RollingEnterTrigger::Created() {
    AnimeRotate::Created();
    // This stops the turning only: TriggerStay has to arrive even while the component is off,
    // since it is what switches it on.
    SetEnabled(false);
}

void RollingEnterTrigger::RunFor(float seconds) {
    runsDown_ = true;
    After(seconds, &RollingEnterTrigger::RunDown);
}

void RollingEnterTrigger::HoursPass() {
    if (runsDown_) RunDown();
}

void RollingEnterTrigger::RunDown() {
    // The riders hang on the stage, so they have to be let go before it is destroyed along with
    // its parent.
    for (auto& rider : rbccS)
        if (rider) LetOff(rider);
    object->Parent()->Destroy();
}

void RollingEnterTrigger::TriggerStay(Collider& other) {
    auto* rider = RiderOf(other);
    // Stay comes repeatedly for the same person, who must not get a second place.
    if (!rider || !MayRide(*rider->object) || std::ranges::find(rbccS, rider) != rbccS.end())
        return;
    // The index of the free entry also picks the spot in kPlaces, so both need the same length.
    // The entry with index 4 stands at x -0.5.
    const auto place = std::ranges::find_if(rbccS, [](auto& taken) { return !taken; });
    if (place == rbccS.end()) return;
    *place = rider;
    HeldBody::Take(*rider->object, *this, {.parent = object.Get()});
    rider->SetPosition(object->ToWorld(kPlaces[place - rbccS.begin()]));
    if (IsHumanoid(*rider->object)) // horses just stand there
        rider->TryStartGenericAnime(kState, kState, true, false, true, false);
    SetEnabled(true);
}

void RollingEnterTrigger::TriggerExit(Collider& other) {
    // An empty place has to be ruled out first: RiderOf gives null for a trigger that somebody
    // carries, and that would match it.
    for (auto& rider : rbccS)
        if (rider && rider.Get() == RiderOf(other)) LetOff(rider);
}

// Whoever is played now, topples or vanishes leaves without an exit.
void RollingEnterTrigger::Frame() {
    for (auto& rider : rbccS)
        if (rider && !MayRide(*rider->object)) LetOff(rider);
    if (std::ranges::none_of(rbccS, [](auto& rider) { return bool(rider); }))
        return SetEnabled(false);
    AnimeRotate::Frame();
}

void RollingEnterTrigger::LetOff(Ref<RigidbodyCharacterController>& rider) {
    HeldBody::LetGo(*rider->object, *this);
    // The parameter is the entry in rbccS itself, so emptying it frees the place; the old
    // reference is still needed to stop the motion.
    std::exchange(rider, {})->TryStopGenericAnime(false);
}
