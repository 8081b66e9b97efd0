/*
 * Two references hold the state of the car: landing_ is where its doors can open, evDoorOutside is
 * where it is bound. Act shuts the doors and asks for a floor, and GotoStart sets the goal. From
 * then on each Step works at shutting the doors and, once they are shut, lets Travel move the car
 * by one stride. The first stride clears landing_, and Arrive makes the goal the new landing and
 * opens up.
 */
#include "world/lift/EV.h"

#include "actions/Companions.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/choices/SentakuManager.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/models/Opening.h"
#include "npc/CharacterAI.h"
#include "world/doors/DoorOpen.h"
#include "world/doors/Visitors.h"
#include "world/sound/Earshot.h"

namespace {

constexpr float kClearOfDoor = 0.3f; // metres, of a passenger's middle
constexpr float kToCorner = 1.7f;    // metres, from the middle of the car
constexpr float kStepsIn = 0.4f;     // seconds

bool IsShut(const DoorOpen& door) { return door.object->Get<Opening>()->IsShut(); }

bool IsLedByTheHand(const Object& who) {
    const auto* mind = who.Get<CharacterAI>();
    const auto* hands = HoldHandsIKManager::Instance();
    return mind && hands && hands->Keeps(*mind);
}

bool ComesAlong(const Object& player, const Object& who) {
    return IsCompanionOf(player, who) || IsLedByTheHand(who);
}

// Of others.
bool IsFree(Vec3 place, const Object& who) {
    // With these the sphere reaches from 0.7 to 1.3 metres above the place.
    constexpr float kGirth = 0.3f, kBreast = 1; // metres
    return Game::Instance()
        .physics
        .OverlapSphere(place + Vec3{0, kBreast, 0}, kGirth, {.mask = kVisitorLayers, .ignore = &who})
        .empty();
}

} // namespace

void EV::Created() {
    doorOpen = object->Get<DoorOpen>();
    // Although the component is switched off, SetDoors goes on working the door through it.
    doorOpen->SetEnabled(false);
}

bool EV::CanAct(const Object& player) const {
    return !evDoorOutside && object->ToLocal(player.Position()).z < Door() - kClearOfDoor;
}

// Who thinks better of it is let out again.
void EV::Act(Object&) {
    // No goal is set while the question is open, so Step leaves the doors alone until there is an
    // answer.
    SetDoors(false);
    std::vector<Answer<EV>> floors = {{kNoAnswer, &EV::OpenDoors}};
    for (const Ref<EVdoor>& door : evDoors)
        floors.push_back({std::to_string(door->Floor), &EV::GotoStart, *door});
    ShowSentakusi(*this, "", floors);
}

void EV::GotoStart(EVdoor& evdoor) {
    // A later call simply replaces the goal, even under way. If it is the floor where the car
    // stands, the doors shut, the first stride finds no way left, and they open again.
    evDoorOutside = evdoor;
    const bool up = object->Position().y <= evdoor.EVtrm->Position().y;
    RefreshUpDownLight(up, !up);
}

void EV::RefreshFloorLight(int floor) {
    NowFloor = floor;
    LiftLamps::RefreshFloorLight(floor);
    for (const Ref<EVdoor>& door : evDoors) door->RefreshFloorLight(floor);
}

void EV::Step() {
    if (evDoorOutside && ShutDoors()) Travel();
}

void EV::SetDoors(bool open) {
    // Between landings nothing can open. The test below matters because ShutDoors comes here in
    // each step, and a door should get its order only once.
    if (!landing_) return;
    for (const Ref<DoorOpen>& door : {doorOpen, landing_->DoorOutside})
        if (door->Open != open) open ? door->OpenStart() : door->DoorClose();
}

// Four fill the car: the last of them would stand in the doorway for ever.
void EV::LetIn(Object& companion) const {
    Vec3 place = object->ToLocal(companion.Position());
    const float inside = Door() - kClearOfDoor;
    // Only the depth changes. If Door() is 1.3, the limit is 1.0: a companion at 1.2 is set back
    // to 1.0, and one at 0.8 stays put.
    if (place.z <= inside) return;
    place.z = inside;
    Glide::Begin(companion, kStepsIn);
    companion.Get<CharacterController>()->SetPosition(object->ToWorld(place));
}

bool EV::IsAboard(const Object& who) const {
    const Vec3 at = object->ToLocal(who.Position());
    return Length(at) < kToCorner && at.z < Door();
}

bool EV::Keeps(const Object& who) const {
    const Object& player = *System().m_Character;
    // Whoever is led by the hand shares the player's fate. With no landing_, only a car that has a
    // goal keeps anybody. In the open car just the height is compared, within 1.7 metres, so
    // standing in the doorway counts too.
    if (IsLedByTheHand(who)) return Keeps(player);
    if (!landing_) return evDoorOutside && who.IsBelow(*object);
    const bool isInCar = std::abs(who.Position().y - object->Position().y) < kToCorner;
    return isInCar && (&who == &player || IsCompanionOf(player, who));
}

bool EV::IsDoorwayFree() const {
    const Object& player = *System().m_Character;
    const bool isAboard = IsAboard(player);
    // The loop does not end at the first obstacle, so that all companions in the doorway are let
    // in. They count as obstacles themselves while the player is outside.
    bool isFree = true;
    for (const Collider* each :
         Game::Instance().physics.OverlapBox(object->ToWorld(Threshold.Center()), Threshold.Size(),
                                             object->Rotation(), {.mask = kVisitorLayers}))
        if (isAboard && ComesAlong(player, *each->object))
            LetIn(*each->object);
        else
            isFree = false;
    return isFree;
}

bool EV::ShutDoors() {
    if (!landing_) return true;
    // Asked anew in each step, so that doors already closing open again for somebody who walks in.
    // The answer comes from the leaves, as an order to close is not yet a shut door.
    SetDoors(!IsDoorwayFree());
    return IsShut(*doorOpen) && IsShut(*landing_->DoorOutside);
}

// Nobody stands with their back to a door that is about to open. Right before it there is room for
// the view behind the player, so that it shows the way out.
void EV::TurnToDoor(Object& player) const {
    Glide::Begin(player, kStepsIn);
    // This is 0.33 metres from the door, a little more than the 0.3 that CanAct demands, so the
    // player can use the panel from there. If the place is taken, the player is only turned.
    const Vec3 before{0, object->ToLocal(player.Position()).y, Door() - 1.1f * kClearOfDoor};
    if (IsFree(object->ToWorld(before), player))
        player.Get<CharacterController>()->SetPosition(object->ToWorld(before));
    player.Get<CharacterController>()->SetRotation(object->Rotation());
    System().cameras->m_CameraController->ImmediatePosition(); // there is no room to swing round
}

void EV::Travel() {
    Object& player = *System().m_Character;
    // The exchange has to come first: it clears landing_ whether or not the player is aboard. As
    // it is empty for the rest of the way, the player is turned just once, and ShutDoors answers
    // yes at once.
    if (std::exchange(landing_, {}) && IsAboard(player)) TurnToDoor(player);
    const Vec3 stop = evDoorOutside->EVtrm->Position(), at = object->Position();
    const float way = Spd * Game::Instance().time.StepSeconds;
    // At 3 metres a second and steps of 0.02 seconds a stride is 0.06 metres. Whatever is no
    // longer than that is covered in one go, so the car stops exactly at its mark and does not
    // overshoot.
    if (std::abs(stop.y - at.y) > way)
        return object->SetPosition({at.x, Approach(at.y, stop.y, way), at.z});
    object->SetPosition(stop);
    Arrive();
}

void EV::Arrive() {
    // This precedes SetDoors, which needs the landing to find the outer door. With the goal gone,
    // Step rests and the panel can be used again.
    landing_ = std::exchange(evDoorOutside, {});
    PlayWithinEarshot(SoundFileName, *object);
    SetDoors(true);
    RefreshFloorLight(landing_->Floor);
    RefreshUpDownLight();
    for (const Ref<EVdoor>& door : evDoors) door->RefreshUpDownLight();
}
