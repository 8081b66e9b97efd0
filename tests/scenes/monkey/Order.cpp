/*
 * Looks over a running game and returns one sentence for each thing that cannot be right. Five
 * independent checks add to one list: poses that are not numbers, bodies outside the given
 * heights, characters who ought to stand freely but cannot, seats and beds whose marks differ from
 * their users, and control names left in texts. The check of standing passes over whoever is held
 * by something else, which HasHolder decides. Some of these questions search Game::Instance()
 * rather than the world passed in, so the game given must be the running one.
 */
#include "scenes/monkey/Order.h"

#include "actions/Aboard.h"
#include "actions/Carry.h"
#include "actions/Die.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/RagdollGenerater.h"
#include "conversation/contact/Encounter.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/ui/Panels.h"
#include "engine/ui/Screen.h"
#include "events/cooking/AnkouAI.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/abilities/ShortClimb.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/homes/Threshold.h"
#include "vehicles/horses/RideableObject.h"
#include "world/background/GuestPlace.h"

#include <map>

namespace {

using Faults = std::vector<std::string>;

std::string Words(Vec3 v) {
    return " (" + std::to_string(v.x) + ", " + std::to_string(v.y) + ", " + std::to_string(v.z) +
           ")";
}

// One sum is enough: a NaN or an infinity in any part stays in it, and opposite infinities add up
// to NaN.
bool IsFinite(Vec3 v) { return std::isfinite(v.x + v.y + v.z); }
bool IsFinite(Quat q) { return std::isfinite(q.x + q.y + q.z + q.w); }

void CheckPoses(const World& world, Faults& faults) {
    world.ForEachRoot([&](Object& root) {
        root.ForEach([&](Object& object) {
            if (!IsFinite(object.Position()) || !IsFinite(object.Rotation()))
                faults.push_back(object.name + " is nowhere");
        });
    });
}

void CheckPlaces(const World& world, float lowest, float highest, Faults& faults) {
    for (const RigidBody* body : world.FindAll<RigidBody>()) {
        const Vec3 at = body->object->Position();
        if (at.y < lowest || at.y > highest)
            faults.push_back(body->object->name + " has left the world:" + Words(at));
    }
}

// Takes null, so a character without the ability counts as one who is not using it.
bool IsActive(const Ability* ability) { return ability && ability->m_Active; }

// On a seat, in a bed, in a saddle or behind a wheel.
bool IsAboard(const Object& character) {
    return std::ranges::any_of(character.GetAll<Ability>(), [](const Ability* each) {
        return each->m_Active && dynamic_cast<const Aboard*>(each);
    });
}

// Whoever is out of sight has no body.
bool IsHidden(const Object& character) {
    const auto* sight = character.GetBelow<IsRendered>(Among::All);
    const auto* mind = character.Get<CharacterAI>();
    return (sight && sight->AnimatorStop && !sight->_isRendered) || (mind && mind->LoopControl);
}

// The one who is carried has no mark of it. Only the carrier's ability knows, so all of them are
// searched for an active one that points here.
bool IsCarried(const Object& character) {
    return std::ranges::any_of(Game::Instance().world.FindAll<Carry>(), [&](const Carry* each) {
        return each->m_Active && each->m_CarryObject == &character;
    });
}

bool IsLedByHand(const Object& character) {
    const auto* mind = character.Get<CharacterAI>();
    return mind && mind->isHoldHands;
}

bool IsRidden(const Object& character) {
    const auto* horse = character.Get<RideableObject>();
    return horse && horse->isRiding;
}

bool WearsFish(const Object& character) {
    return std::ranges::any_of(Game::Instance().world.FindAll<AnkouAI>(), [&](const AnkouAI* each) {
        return each->isMode == AnkouAI::Mode::EatHead && each->Target == &character;
    });
}

bool IsDazed(const Object& character) {
    const auto* out = character.Get<Die>();
    return out && out->IsDazed();
}

bool MeetsSomebody(const Object& character) { // in a hug, or a high five
    const auto* meeting = character.Get<Encounter>();
    return meeting && meeting->IsOn();
}

// Lists the states in which something other than the character governs its body, so that a body
// switched off, tilted or kinematic is no fault. A new state of that sort has to be added here, or
// CheckStanding will report everybody who is in it.
bool HasHolder(const Object& character) {
    const auto* ragdoll = character.Get<RagdollGenerater>();
    const auto* threshold = character.Get<Threshold>();
    return IsHidden(character) || IsAboard(character) || IsActive(character.Get<ShortClimb>()) ||
           IsRidden(character) || (ragdoll && ragdoll->isRagDoll) ||
           (threshold && threshold->IsEnabled()) || IsCarried(character) ||
           IsLedByHand(character) || MeetsSomebody(character) || WearsFish(character) ||
           IsDazed(character);
}

// For characters without a holder only. RigidBody and CharacterController are used without asking
// whether they exist; CheckBodies starts from the controllers, so that one is there, and the body
// has to come with it.
void CheckStanding(const Object& character, Faults& faults) {
    const auto expect = [&](bool isRight, const char* fault) {
        if (!isRight) faults.push_back(character.name + fault);
    };
    // A part the character does not have is no fault, only one that is there and switched off.
    const auto expectOn = [&](const Component* part, const char* fault) {
        expect(!part || part->IsEnabled(), fault);
    };
    const auto& body = *character.Get<RigidBody>();
    const auto& controller = *character.Get<CharacterController>();
    // The mask takes in every hold except the one on the limbs, which may stay on somebody who
    // stands freely.
    expect(!HeldBody::IsHeld(character, ~uint32_t(Hold::Limbs)), " is held by nobody");
    expect(!body.IsKinematic(), " cannot be pushed");
    // Must be exactly the frozen rotation: with less the body could tip over, with more it could
    // not move along some axis.
    expect(body.Constraints() == Freeze::Rotation, " can topple, or is stuck");
    // The y of the upward direction is the cosine of the tilt, so 0.999 allows about two and a
    // half degrees.
    expect(character.Up().y > 0.999f, " does not stand upright");
    expectOn(controller.m_CapsuleCollider.Get(), " touches nothing");
    expectOn(&controller, " cannot walk");
    expectOn(character.Get<AnimatorMonitor>(), " cannot choose what to do");
    expectOn(character.Get<Animator>(), " does not move");
    expectOn(character.Get<Fall>(), " cannot fall");
    expectOn(character.Get<NavAgent>(), " finds no way");
}

void CheckBodies(const World& world, Faults& faults) {
    for (const CharacterController* each : world.FindAll<CharacterController>())
        if (!HasHolder(*each->object)) CheckStanding(*each->object, faults);
}

// Prefers the name of the furniture, if there is any, to that of the object which holds the place.
template <class Place> const std::string& NameOf(const Place& place) {
    return place.Furniture ? place.Furniture->name : place.object->name;
}

// Counts from both sides, the active abilities that point to a place and the marks the place
// itself keeps, and reports each difference. Two sitters on a bench with one mark give "2 sit on",
// the name, and "with 1 places taken". It serves seats and beds alike: the caller passes the
// member that points to the place and a function that counts its marks.
template <class Place, class Ability, class F>
void CheckTaken(const World& world, Ref<Place> Ability::*place, F takenOf, const char* what,
                Faults& faults) {
    std::map<const Place*, int> users;
    for (const Ability* each : world.FindAll<Ability>(Among::All)) // the hidden keep theirs
        if (each->m_Active) ++users[(each->*place).Get()];
    for (const Place* each : world.FindAll<Place>(Among::All)) {
        // A place nobody uses gets a zero from the map here, so marks left behind by someone who
        // has gone are found too.
        const int taken = takenOf(*each), here = users[each];
        if (taken != here)
            faults.push_back(std::to_string(here) + what + NameOf(*each) + " with " +
                             std::to_string(taken) + " places taken");
    }
}

void CheckSeats(const World& world, Faults& faults) {
    // They take up marks on a seat all the same, so they are counted by the object their figure
    // hangs under and subtracted below.
    std::map<const Object*, int> guests; // who ride in the background have no ability to sit
    for (const GuestPlace* each : world.FindAll<GuestPlace>(Among::All))
        if (each->Rides && each->Figure->IsOwnActive()) ++guests[each->Figure->Parent()];
    CheckTaken(
        world, &Sit::m_SitObject,
        [&](const SitObject& seat) { // the driver's place in a car is kept free for the driver
            // With three marks, one background guest and a place kept for the driver, 3 - 1 - 1
            // leaves one, and exactly one active Sit must point to this seat.
            return int(std::ranges::count(seat.Sitting, true)) - guests[seat.object.Get()] -
                   (seat.DrivePassengerSeatPose && !seat.Bike);
        },
        " sit on ", faults);
    CheckTaken(
        world, &Sleep::m_SleepObject,
        [](const SleepObject& bed) { return int(std::ranges::count(bed.Sleeping, true)); },
        " lie on ", faults);
    // Equal counts do not prove that each has a place alone. Two on place 0 while place 1 is
    // marked too gives two and two, so the pair of seat and place number must also be unique.
    std::map<std::pair<const SitObject*, int>, const Sit*> sitters;
    for (const Sit* sit : world.FindAll<Sit>()) {
        if (!sit->m_Active) continue;
        // An insertion that fails leaves the first sitter in the map, so the message can name
        // both.
        const auto [other, isFree] =
            sitters.try_emplace({sit->m_SitObject.Get(), sit->Sitting}, sit);
        if (!isFree)
            faults.push_back(sit->object->name + " sits on " + other->second->object->name);
    }
}

// Names of controls are replaced by their keys wherever they show.
void CheckTexts(const World& world, Faults& faults) {
    for (Screen* screen : world.FindAll<Screen>())
        screen->Canvas().ForEach<ui::Text>([&](const ui::Text& each) {
            // A brace that is still there means a name was not replaced. Texts that cannot be
            // reached are passed over.
            if (each.IsReachable() && each.text.find('{') != each.text.npos)
                faults.push_back("on the screen stands " + each.text);
        });
}

} // namespace

// An empty list means that nothing is wrong. No check stops the next, so one call can tell of
// several faults at once.
std::vector<std::string> FaultsIn(const Game& game, float lowest, float highest) {
    Faults faults;
    CheckPoses(game.world, faults);
    CheckPlaces(game.world, lowest, highest, faults);
    CheckBodies(game.world, faults);
    CheckSeats(game.world, faults);
    CheckTexts(game.world, faults);
    return faults;
}
