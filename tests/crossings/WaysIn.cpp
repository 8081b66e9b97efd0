/*
 * Crosses places, guests and whether the guest is awake into scenes about bodies getting into
 * beds, baths and the like. The opening of a scene, Begin, brings the player and the guest before
 * the place and returns the company; each sequel then tries one way of getting in. A way returns
 * false if it cannot be had with that guest. Nothing is played while the scenes are built: they
 * keep functions that refer to the constant tables here and run later.
 */
#include "Bodies.h"
#include "PlayedTown.h"

#include "actions/Carry.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/TownMap.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"

#include <algorithm>

namespace {

constexpr int kGirl = 1; // who leads the others, among those whom one can play

// Holds functions instead of positions, because these depend on objects of a running town. wayIn
// must give at least one point, as "thrown there" aims at the last. If patient is set, Begin
// knocks that person out and puts them there before the guest comes.
struct Place {
    const char* name;
    Vec3 (*outside)(const PlayedTown& town);
    std::vector<Vec3> (*wayIn)(const PlayedTown& town);
    void (*use)(PlayedTown& town);
    const char* patient = nullptr; // lies there already
};

SleepObject& OwnBed(const PlayedTown& town) {
    return *town.One("home_b_girl.0").GetBelow<SleepObject>();
}
// Goes by the home of kGirl and not of whoever is played, so the door stays the same when the
// guest is the player.
Vec3 HomeDoor(const PlayedTown&) {
    constexpr Vec3 kPath{0, 0, 2.5f};
    return System().ChangeCharacter[kGirl]->Get<CharacterStatus>()->HomePoint->ToWorld(kPath);
}
constexpr Vec3 kBedside{-0.9f, -0.4f, 0};
// Along the bed's own x the points lie at 1.1, -1.3 and -0.9, so the last 0.4 is walked towards
// the bed.
std::vector<Vec3> ToBed(const PlayedTown& town) { // round it, until she stands before it
    constexpr Vec3 kAhead{-0.4f, 0, 0}, kByWindow{2, 0, 0};
    const Object& bed = *OwnBed(town).object;
    return {bed.ToWorld(kBedside + kByWindow), bed.ToWorld(kBedside + kAhead),
            bed.ToWorld(kBedside)};
}

// The middle seen from above but at the lowest height of the bounds, so that it can be walked to.
Vec3 MiddleOf(const char* room) {
    const Bounds bounds = TownMap::Instance()->BoundsOf(room);
    return {bounds.Center().x, bounds.lo.y, bounds.Center().z};
}
// The room is a template argument so that each room yields a plain function, which is what Place
// can hold.
template <const char* room> Vec3 Before(const PlayedTown&) {
    constexpr float kAway = 2.5f; // metres: on the doorstep one is in already
    const Vec3 door = PointNamed(room).Position();
    // Goes on outwards along the level line from the middle of the room through the door: with the
    // middle at x 0 and the door at x 4, she stands at x 6.5.
    return door + Normalize(Level(door - MiddleOf(room))) * kAway;
}
template <const char* room> std::vector<Vec3> To(const PlayedTown&) { return {MiddleOf(room)}; }
// Named arrays, since a string literal cannot be a template argument.
constexpr char kChanging[] = "ReservedRoom_Girls", kBath[] = "ReservedRoom_Plum";

// Picks the nearest seat that is for lying in the bath and free; the others count as 1e9 away and
// so lose to any that will do. The town must have at least one SitObject, as the result is
// dereferenced.
void Bathe(PlayedTown& town) {
    const auto away = [&](const SitObject* seat) {
        return seat->FuroLie && seat->CanSit()
                   ? Distance(seat->object->Position(), town.Me().Position())
                   : 1e9f;
    };
    const auto seats = town.game.world.FindAll<SitObject>();
    town.Board((*std::ranges::min_element(seats, {}, away))->object.Get(), {0, 0, 0.8f});
}

void LieInBed(PlayedTown& town) { town.Board(OwnBed(town).object.Get(), kBedside); }
constexpr Vec3 kGate{-140, 8.04f, -126}, kWheel{-140, 8.04f, -118.5f};
const Place kPlaces[] = {
    {"her bed", HomeDoor, ToBed, LieInBed},
    {"a taken bed", HomeDoor, ToBed, LieInBed, "MobGirl_18"},
    {"the big wheel", [](const PlayedTown&) { return kGate; },
     [](const PlayedTown&) { return std::vector{kWheel}; },
     [](PlayedTown& town) {
         for (int i = 0; i < 400 && !town.IsAboard(); ++i) town.Press("Action");
         town.Live(2);
     }},
    {"the girls' changing room", Before<kChanging>, To<kChanging>, [](PlayedTown&) {}},
    {"the women's bath", Before<kBath>, To<kBath>, Bathe},
};

struct Guest {
    const char *name, *object;
    int number = -1;     // among those whom one can play; -1: none of them
    bool isSafe = false; // nobody knocks out small children
};
// Only the small boy has a number, so "being played" returns false for the others.
constexpr Guest kGuests[] = {{"a girl", "MobGirl_20"},
                             {"a boy", "MobBoy_17"},
                             {"a small boy", "AidaChild1_FBX(Player", 2, true},
                             {"a teacher", "MobGirl_Sensei_Eigo"},
                             {"an officer", "MobMan_Keikan_135"}};

// Whoever is awake is asked through the talk menu; whoever is knocked out is picked up with the
// action button. That gets five tries, each from a fresh stand before the body. The result is read
// from Carry afterwards, not taken from the asking.
bool Lift(PlayedTown& town, const char* name) {
    const auto& carry = *town.Me().Get<Carry>();
    const Object& who = town.One(name);
    if (who.Get<Health>()->IsAlive()) return town.Ask(name, "talk.Carry"), carry.m_Active;
    for (int i = 0; i < 5 && !carry.m_Active; ++i)
        town.StopBefore(who), town.Press("Action"), town.Frames(10);
    return carry.m_Active;
}
// Also false for the knocked out, who cannot come along.
bool Invite(PlayedTown& town, const Guest& guest) {
    town.TakeAlong({guest.object});
    const auto& mind = *town.One(guest.object).Get<CharacterAI>();
    return mind.IsAlive() && IsFollowing(mind);
}
// Walks instead of being set down inside, so that whoever is led, carried or following comes too;
// the three seconds let them catch up.
void GoIn(PlayedTown& town, const Place& place) {
    for (const Vec3 at : place.wayIn(town)) town.WalkTo(at);
    town.Live(3);
}
// True means that she carried them in and pressed the button, not that they lie where they should.
bool PutDownThere(PlayedTown& town, const Place& place, const char* whom) {
    if (!Lift(town, whom)) return false;
    GoIn(town, place);
    town.Press("Action");
    return town.Live(1), true;
}

struct Way {
    const char* name;
    bool (*come)(PlayedTown& town, const Place& place, const Guest& guest);
};
// In the form "test && (steps, true)" the steps run only if the test holds, and the comma makes
// the whole true.
constexpr Way kWays[] = {
    {"being played",
     [](PlayedTown& town, const Place& place, const Guest& guest) {
         if (guest.number < 0) return false;
         // The guest may be anywhere when taken over, hence the way back to the outside before
         // going in.
         town.Play(guest.number);
         town.GoTo(place.outside(town));
         return GoIn(town, place), place.use(town), true;
     }},
    {"invited along",
     [](PlayedTown& town, const Place& place, const Guest& guest) {
         return Invite(town, guest) && (GoIn(town, place), place.use(town), true);
     }},
    {"hand in hand",
     [](PlayedTown& town, const Place& place, const Guest& guest) {
         town.Ask(guest.object, "talk.HoldHands");
         return town.One(guest.object).Get<CharacterAI>()->isHoldHands &&
                (GoIn(town, place), place.use(town), true);
     }},
    {"carried",
     [](PlayedTown& town, const Place& place, const Guest& guest) {
         return Lift(town, guest.object) && (GoIn(town, place), place.use(town), true);
     }},
    {"put down there", [](PlayedTown& town, const Place& place,
                          const Guest& guest) { return PutDownThere(town, place, guest.object); }},
    {"thrown there",
     [](PlayedTown& town, const Place& place, const Guest& guest) {
         Object& who = town.One(guest.object);
         // Levelled and brought to length 1, so the throw is as strong from near as from afar: 6
         // towards the last point of the way in and 3 upwards. The ragdoll is switched on before
         // it is thrown.
         const Vec3 way = Normalize(Level(place.wayIn(town).back() - who.Position()));
         who.Get<RagdollGenerater>()->RagdollON(3);
         who.Get<RagdollGenerater>()->Throw(way * 6 + Vec3{0, 3, 0});
         return town.Live(4), GoIn(town, place), place.use(town), true;
     }},
    {"left there",
     [](PlayedTown& town, const Place& place, const Guest& guest) {
         // Lift serves the awake and the knocked out; the invitation is tried only if it fails.
         if (!Lift(town, guest.object) && !Invite(town, guest)) return false;
         GoIn(town, place);
         // Playing somebody else leaves the guest and the girl behind in there.
         town.Play(0);
         return town.Live(2), true;
     }},
    {"there until the evening",
     [](PlayedTown& town, const Place& place, const Guest& guest) {
         if (!Lift(town, guest.object) && !Invite(town, guest)) return false;
         GoIn(town, place);
         return town.SkipTo(At(20)), true;
     }},
    {"posing there",
     [](PlayedTown& town, const Place& place, const Guest& guest) {
         if (!Invite(town, guest)) return false;
         GoIn(town, place);
         return town.PoseInStudio({&town.Me(), &town.One(guest.object)}, "banzai"), true;
     }},
};

void KnockOut(PlayedTown& town, const char* name) {
    constexpr float kDeadly = 1e5f;
    auto& health = *town.One(name).Get<Health>();
    health.Damage({.amount = kDeadly, .position = health.object->Position()});
    town.Live(2);
}

void Meet(PlayedTown& town, const Place& place, const char* whom) {
    town.GoTo(place.outside(town));
    town.Meet(whom);
}

// The order matters: the girl is played before Me() is put in the company, the patient lies there
// before the guest comes, and the guest is knocked out only after being met, so as to lie before
// the place. The company is empty if the patient could not be put there. ChangeCharacter[0]
// belongs to it because "left there" goes on as that one.
Company Begin(PlayedTown& town, const Place& place, const Guest& guest, bool isAwake) {
    town.Play(kGirl);
    Company company{town.Me(), town.One(guest.object), *System().ChangeCharacter[0]};
    if (place.patient) {
        Meet(town, place, place.patient);
        KnockOut(town, place.patient);
        if (!PutDownThere(town, place, place.patient)) return {};
        company.push_back(town.One(place.patient));
    }
    Meet(town, place, guest.object);
    if (!isAwake) KnockOut(town, guest.object);
    return company;
}

} // namespace

// Gives 45 scenes of nine sequels: five places, each with five guests awake and four knocked out,
// named like "a girl, knocked out, to her bed". The references caught point into tables that
// outlast the scenes; isAwake is a variable of the loop and therefore copied.
BodyScenes WaysIn() {
    BodyScenes scenes;
    for (const Place& place : kPlaces)
        for (const Guest& guest : kGuests)
            for (const bool isAwake : {true, false}) {
                if (!isAwake && guest.isSafe) continue;
                std::vector<Sequel> sequels;
                for (const Way& way : kWays)
                    sequels.push_back(
                        {way.name, [&](PlayedTown& town) { return way.come(town, place, guest); }});
                scenes.push_back(
                    {std::string(guest.name) + (isAwake ? "" : ", knocked out,") + " to " +
                         place.name,
                     [&, isAwake](PlayedTown& town) { return Begin(town, place, guest, isAwake); },
                     sequels});
            }
    return scenes;
}
