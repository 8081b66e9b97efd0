// Bodies of all sizes, in turn on all that one can sit on. Needs the town.
#pragma once

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "kit/characters/CharacterController.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/bikes/RideBike.h"
#include "vehicles/fleet/CarKinds.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"
#include "vehicles/karts/CarRide.h"
#include "world/rides/Rocker.h"
#include "world/rides/SwanManager.h"

// The cast name goes to AddCharacter as it stands; two kinds may share one, as "girl" and "turned"
// do, and then differ only by the flag, on which the constructor calls ChangeBodySize.
struct BodyKind {
    const char *name, *cast;
    bool isTurnedIntoChild = false;
};
// The order counts: the index of a kind here is also the index of its body in Seating::bodies, and
// sets where that body stands when it is idle.
inline constexpr BodyKind kBodies[] = {{"man", "MobMan_Sensei_Taiiku_121"},
                                       {"woman", "MobGirl_Sensei_Eigo"},
                                       {"boy", "Boku_Uniform1(Player"},
                                       {"girl", "tamakiItokoBody(Player"},
                                       {"turned", "tamakiItokoBody(Player", true},
                                       {"child", "GirlChild1_FBX(Player"},
                                       {"small", "MobGirl_Child_Sand"},
                                       {"butler", "nekoSituji(Player"},
                                       {"cat", "Kitten_Mikan"}};

// By the object that moves its seats, and how far that leans, on either side.
struct RideKind {
    // AddRides finds the object "above" in the world and then "part" below it. A lean left at zero
    // means that the ride is tried only as it stands.
    const char *name, *above, *part;
    Vec3 lean{};
};
inline constexpr RideKind kRides[] = {
    {"big wheel", "Scene/BigWheel", "Gondola[0]"},
    {"tea cup", "Scene/CoffeeCups", "CupColl[0]"},
    {"carousel", "Scene/Carousel", "CarouselHorse[0]"},
    {"free fall", "Scene/FreeFall", "YuenchiFreeFallCage"},
    {"swing ship", "Scene/SwingShip", "Swing", {45, 0, 0}},
    {"coaster's head", "Train", "coasterFirst(Clone)", {45, 0, 0}},
    {"coaster", "Train", "coaster(Clone)", {45, 0, 0}},
    {"swan boat", "Swan boats", "Float"},
    {"swing", "Town", "Swing", {0, 0, 40}},
    {"seesaw", "Scene/Seesaw", "sisoita", {11, 0, 0}},
    {"haunted chair", "Haunted house", "ObakeIsu"},
    {"haunted mirror", "Haunted house", "ObakeKagami"},
    {"haunted horse", "Haunted house", "ObakeMokuba"},
    {"coffin", "Haunted house", "ObakeKanoke"}};

// Puts bodies on places and lets the caller look at them. Construct it first, for that loads the
// haunted house which AddRides searches; then collect places with AddThings or AddRides; then call
// ForEachSeated, which pairs each body with the places collected so far.
class Seating {
public:
    // One chair or one driver's place. SitDown chooses by number: from 0 on it is an index into
    // Sitting and SittingON of the SitObject, while -1 makes it look for a vehicle, bike, kart or
    // horse on the object.
    struct Place {
        std::string thing;
        Ref<Object> at;  // with the component that takes somebody
        int number = -1; // on its SitObject; -1: at the wheel, in the saddle
    };
    // AddThings and AddRides append here and nothing in the class clears it, so places of several
    // calls add up.
    std::vector<Place> places;
    std::vector<Ref<Object>> bodies; // of each kind

    Seating(Game& game, Content& content) : game_(game) {
        art::Mesh plate;
        // The top lies at height 0 of the yard, which is the height given to bodies and things, so
        // they start out standing on it. It reaches 200 to each side, and the spots for things
        // begin at -100.
        plate.Box({-200, -1, -200}, {200, 0, 200});
        content.models.AddSolidMesh(yard_.AddChild("Ground"), std::move(plate));
        for (const BodyKind& kind : kBodies) AddBody(kind);
        game.world.FindFirst<SwanManager>()->Destroy(); // the boats stay, though nobody is near
        // AddRides turns parts by hand. A rocker that still ran could move them again while
        // somebody sits there.
        for (auto* rocker : game.world.FindAll<Rocker>()) rocker->Destroy();
        // Loaded beside the town and not in its place, because the other rides are looked up in
        // the same world.
        game.scenes.Load("HauntedHouse", Scenes::How::Beside);
        Live(0.1f);
        for (size_t i = 0; i < bodies.size(); ++i)
            if (kBodies[i].isTurnedIntoChild)
                bodies[i]->Get<CharacterStatus>()->ChangeBodySize(true);
    }

    // Every thing gets a spot of its own in the yard. Vehicles and the horse are named here, while
    // the rest are found by searching the resources for paths under "Obj/" that hold a SitObject.
    void AddThings() {
        for (const ParkedVehicle& vehicle : ParkedVehicles()) AddThing(vehicle.path);
        AddThing("Scene/Motorbike");
        AddThing("Scene/GoKart");
        // A horse is a character and no prop, so it does not go through AddThing, and its places
        // are added separately.
        Object& horse = AddCharacter(yard_, "Animal/Blitz", NextSpot());
        horse.Get<CharacterAI>()->SetEnabled(false); // it would go down into the town
        AddPlaces(horse, "horse");
        std::vector<std::string> paths = game_.resources.Paths();
        // The order of places decides which body sits where in which round, so sorting keeps the
        // rounds alike whatever order the paths come in.
        std::ranges::sort(paths);
        for (const std::string& path : paths)
            if (path.starts_with("Obj/") &&
                game_.resources.Find(path)->GetBelow<SitObject>(Among::All))
                AddThing(path);
    }

    // As they stand, or leaning as far as they do, to this side.
    void AddRides(float side = 0) {
        // A place remembers the object and not its pose. Turning a part for one side therefore
        // also turns it for places added by earlier calls, and side 0 turns nothing back: look at
        // the upright rides before adding the leaning ones.
        for (const RideKind& ride : kRides) {
            // Without a lean the ride would only repeat the upright case.
            if (side != 0 && ride.lean == Vec3{}) continue;
            Object& part = *game_.world.Find(ride.above)->Below(ride.part);
            // The side is a factor: for the swing, whose lean is {0, 0, 40}, 1 gives {0, 0, 40}
            // and -1 gives {0, 0, -40}.
            if (side != 0) part.SetLocalRotation(Turned(ride.lean * side));
            // Starts from the object of the first seat found below the part, so seats elsewhere
            // under that part are not added.
            AddPlaces(*part.GetBelow<SitObject>()->object,
                      ride.name + std::string(side > 0   ? ", leaning"
                                              : side < 0 ? ", and back"
                                                         : ""));
        }
    }

    // Each body on each place, several at the same time.
    template <class F> void ForEachSeated(F look) {
        Live(1); // what has moved where nobody looks is soon found there
        constexpr size_t count = std::size(kBodies);
        // At least as many rounds as bodies, so that no two bodies get the same place in one
        // round. With 20 places, round 15 gives body 4 place 19 and body 5 place 0; with 3 places
        // there are 9 rounds, and whoever draws 3 to 8 sits out.
        const size_t rounds = std::max(places.size(), count);
        for (size_t round = 0; round < rounds; ++round) {
            // Runs twice a round, to seat and then to look, and must yield the same pairs both
            // times. The callback gets indexes into bodies and places, in that order.
            const auto forEach = [&](auto use) {
                for (size_t body = 0; body < count; ++body)
                    if (const size_t place = (round + body) % rounds;
                        place < places.size() && CanTake(body, places[place]))
                        use(body, place);
            };
            forEach([&](size_t body, size_t place) { SitDown(*bodies[body], places[place]); });
            // Time to get seated before anybody looks: 12 steps.
            Live(1.2f);
            forEach(look);
            // Those who sat out are put back too, which does them no harm. The places must be free
            // again before the next round gives them to other bodies.
            for (size_t i = 0; i < count; ++i) StandAside(i);
            Live(0.1f);
        }
    }

private:
    void Live(float seconds) {
        // Whole steps of 0.1 s. Taking 0.01 off the end keeps rounding in t from adding a step, so
        // Live(0.1f) is exactly one.
        for (float t = 0; t < seconds - 0.01f; t += 0.1f) game_.Advance(0.1f);
    }

    // Each call uses up a spot, 4 apart along x: -100, -96, -92 and so on, relative to the yard.
    Vec3 NextSpot() { return {float(things_++) * 4 - 100, 0, 0}; }

    // As if the player looked, and without a will of its own.
    void AddBody(const BodyKind& kind) {
        // The size is read before the body is added, so body 3 comes to x = 6. StandAside uses the
        // same formula to bring it back, so change both together.
        Object& who = AddCharacter(yard_, kind.cast, {float(bodies.size()) * 2, 0, -30});
        who.Get<Animator>()->PosesUnseen = true;
        if (auto* rest = who.GetBelow<IsRendered>(Among::All)) rest->Destroy();
        auto& mind = *who.Get<CharacterAI>();
        mind.VisibleAlways = true;
        mind.CharaView(true);
        mind.SetEnabled(false);
        bodies.emplace_back(who);
    }

    Object& AddThing(const std::string& path) {
        Object& thing = *AddProp(yard_, path, NextSpot());
        // Has to come before AddPlaces, which judges a thing by the components it finds on it.
        if (path == "Scene/GoKart") PlayerCar::AddTo(thing);
        // Names it by what follows the first slash, "Obj/Bench" becoming "Bench". Without a slash,
        // find gives npos, and npos + 1 wraps to 0, which keeps the whole path.
        AddPlaces(thing, path.substr(path.find('/') + 1));
        return thing;
    }

    // Adds one place with number -1 if the object itself can be driven or ridden, then one for
    // each free chair on its seats. A car with two free chairs on one seat gives -1, 0 and 1;
    // chairs already taken are left out.
    void AddPlaces(Object& thing, const std::string& name) {
        if (thing.Get<VehicleController>() || thing.Get<BikeControl>() ||
            thing.Get<CarRideableObject>() || thing.Get<RideableObject>())
            places.push_back({name, thing});
        for (auto* seat : thing.GetAllBelow<SitObject>())
            for (int i = 0; i < seat->HowManyChair; ++i)
                if (!seat->Sitting[size_t(i)]) places.push_back({name, seat->object, i});
    }

    bool CanTake(size_t body, const Place& place) const { // no animal drives
        // Anybody may use a numbered chair, but a place with -1 asks for an Animator that knows
        // human hips.
        return place.number >= 0 || bodies[body]->Get<Animator>()->Bone(HumanBone::Hips);
    }

    static void SitDown(Object& who, const Place& place) {
        Object& thing = *place.at;
        if (place.number >= 0) {
            SitObject& seat = *thing.Get<SitObject>();
            // Sit is told only the seat and not which chair. So all chairs but the wanted one are
            // marked taken while it starts: of three, number 1 leaves {true, false, true}.
            const auto before = std::pair(seat.Sitting, seat.SittingON);
            seat.Sitting.assign(seat.Sitting.size(), true);
            seat.SittingON = seat.Sitting;
            seat.Sitting[size_t(place.number)] = seat.SittingON[size_t(place.number)] = false;
            Take<Sit>(who, [&](Sit& sit) { sit.SetSitObject(&seat); });
            // Puts the flags back as they were, overwriting what changed meanwhile, so that other
            // bodies can take the other chairs of this seat in the same round.
            std::tie(seat.Sitting, seat.SittingON) = before;
        } else if (auto* car = thing.Get<VehicleController>()) {
            Take<DriveVehicle>(who, [&](auto& drive) { drive.m_VehicleController = car; });
        } else if (auto* bike = thing.Get<BikeControl>()) {
            Take<RideBike>(who, [&](auto& ride) { ride.m_BikeController = bike; });
        } else if (auto* kart = thing.Get<CarRideableObject>()) {
            Take<CarRide>(who, [&](auto& ride) { ride.m_CarRideableObject = kart; });
        } else {
            // The last of the four components for which AddPlaces hands out -1, so it needs no
            // test of its own.
            auto* horse = thing.Get<RideableObject>();
            Take<Ride>(who, [&](Ride& ride) { ride.SetRideableObject(horse); });
        }
    }
    // Uses the ability that is there or adds one. The target is set through choose before the
    // start, since StartAbility is given no target itself.
    template <class T, class F> static void Take(Object& who, F choose) {
        auto* ability = who.Get<T>();
        if (!ability) ability = &who.Add<T>();
        choose(*ability);
        ability->StartAbility(true);
    }

    void StandAside(size_t body) {
        const Object& who = *bodies[body];
        // Covers whichever way this body was seated, without having to remember the place.
        for (Aboard* each : who.GetAll<Aboard>())
            if (each->m_Active) each->StopAbility(true);
        // SetPosition takes a point in the world, unlike AddCharacter with its parent, hence
        // ToWorld: body 3 goes to (6, 300, -30). It is set after the abilities have stopped, so
        // this position is the last one given.
        who.Get<CharacterController>()->SetPosition(yard_.ToWorld(Vec3{float(body) * 2, 0, -30}));
    }

    Game& game_;
    // Made from game_, so it must stay declared after it. At height 300 the bodies and things are
    // well away from the town.
    Object& yard_ = game_.world.Add("Yard", {0, 300, 0});
    int things_ = 0;
};
