// The amusement park.
#include "art/machines/Rides.h"
#include "actions/SitObject.h"
#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavGround.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "events/rides/YuenchiFreeFallNoribaMove.h"
#include "kit/Layers.h"
#include "kit/models/Halos.h"
#include "kit/models/ModelTree.h"
#include "kit/models/Notes.h"
#include "kit/services/Carrier.h"
#include "kit/services/Volumes.h"
#include "props/Props.h"
#include "props/Seats.h"
#include "scenes/Content.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "vehicles/ramming/CarAttack.h"
#include "world/movers/AnimeRotate.h"
#include "world/movers/MaterialAnimation.h"
#include "world/movers/RunsNearby.h"
#include "world/rides/Boarding.h"
#include "world/rides/Rattle.h"
#include "world/rides/SwanManager.h"
#include "world/rides/WarpTrigger.h"
#include "world/rides/YuenchiKikyuMove.h"
#include "world/rides/YuenchiWayPointEvent.h"

namespace {

constexpr float kPlateau = 7.8f;
constexpr Vec3 kMiddle{-175, kPlateau, -120};
// Counted from the middle of the park and not from each ride, so the registered rides wake and
// rest together.
constexpr float kAwakeWithin = 200; // metres from there
constexpr float kCrush = 40;        // damage below the free-fall tower
constexpr float kToRims = 1.05f;    // metres from a seat of the big wheel
constexpr float kToRoof = 1.55f;    // metres above the feet of its riders
constexpr float kToCanopy = 2.7f;   // the same on the carousel

// What each of the Add functions below works with. Its members are references, so it lives only as
// long as FitRides runs, and closures that stay behind must not keep it.
struct Park {
    const TownSite& site;
    Object& root;
    Object& lamps; // shine at night
    RunsNearby& nearby;

    // Only the position of the named place is used; its own heading is ignored in favour of yaw.
    Object& Ride(const std::string& path, std::string_view place, float yaw = 0) const {
        return PutUp(root, path, site.Place(place).Position(), yaw);
    }
    // Starts the motion at once, wherever the camera is. RunNearby does the same and also puts the
    // animator under the control of the park's distance check.
    Animator& Run(Object& machine, std::string_view motion, float start = 0) const {
        Animator& animator = *machine.Get<Animator>();
        animator.Play(motion, start);
        return animator;
    }
    void RunNearby(Object& machine, std::string_view motion, float start = 0) const {
        nearby.Parts.emplace_back(Run(machine, motion, start));
    }
    void AddLamp(Vec3 at, Color tint, float strength, float reach) const {
        // Below the common group, so that one switch lights the whole park. Callers give places in
        // the town, hence their ToWorld.
        Shine(lamps.AddChild("Lamp", at), tint, strength, reach);
    }
};

// Where one gets in and out, in the ride's own space.
struct Stop {
    Vec3 middle, size, exit;
    float reach = 4;
};

// Zone and exit are put on one object, while the seats are gathered from another, which may be a
// moving part of it. The seats keep the order in which they are found.
Boarding& AddBoarding(Object& at, const Stop& stop, Object& vehicles) {
    Boarding& boarding = AddZone(at, "Boarding", stop.middle, stop.size).Add<Boarding>();
    boarding.Reach = stop.reach;
    // KeepOut looks this child up by its name.
    Object& exit = at.AddChild("Exit", stop.exit);
    for (SitObject* seat : AddRideSeats(vehicles, &exit)) boarding.Seats.emplace_back(seat);
    return boarding;
}

// Whoever jumps over its railing, or steps off its platform, is put back before it. It reaches up
// to the feet of riders.
Object& KeepOut(Object& ride, Vec3 size, Vec3 ground = {}) {
    // A zone is placed by its middle, so it is raised by half its height to stand on the ground: 2
    // metres high means a centre at 1.
    Object& below = AddZone(ride, "Keep out", ground + Vec3{0, size.y / 2, 0}, size);
    // Needs the "Exit" that AddBoarding makes, so a ride must have its boarding first.
    below.Add<WarpTrigger>().trm = ride.Child("Exit");
    return below;
}

void MakeLandmark(Object& part) {
    // Walks the part with all that is below it, but moves only what has a mesh to the other layer;
    // colliders without one keep theirs.
    part.ForEach([](Object& each) {
        if (each.Get<MeshRenderer>()) each.SetLayer(Layer::Landmark);
    });
}

// What stands on it turns with it.
void MakeTurntable(Object& stage, float radius) {
    // A child of the stage, so the zone that carries people turns and travels with it.
    Object& riders = MakeMoving(stage).AddChild("Riders");
    riders.SetLayer(Layer::IgnoreRaycast);
    // A little narrower than the stage, 6.8 for 7.1, so that somebody at the very rim isn't
    // dragged along. As a trigger it notices people without stopping them.
    AddDisc(riders, {0, 1, 0}, radius - 0.3f, 2).SetTrigger(true);
    riders.Add<Carrier>();
}

// Whatever turns is heard by its rim.
void AddRattle(Object& part, Vec3 rim, float loudness) {
    // The place is in the part's own space and so goes round with it.
    part.Add<Rattle>([&](Rattle& rattle) {
        rattle.Place = rim;
        rattle.Loudness = loudness;
    });
}

// Nobody is routed across it.
void BlockWays(Object& ride) { ride.Add<NavSurface>().Area = kNavBlocked; }

void AddBigWheel(const Park& park) {
    Object& ride = park.Ride("Scene/BigWheel", "Ride wheel");
    Object& wheel = *ride.Below("Wheel");
    MakeLandmark(wheel);
    // Played by Run and not RunNearby: the wheel is a landmark and keeps turning when seen from
    // beyond the park's reach. Body is the mesh of the wheel.
    park.Run(ride, "turn").Body = wheel.Get<MeshRenderer>();
    const Stop platform{{0, 1, 0}, {8, 2, 9}, {2.5f, 0.24f, 0}, 6.5f};
    const auto& benches = AddBoarding(ride, platform, ride).Seats; // two in each gondola
    for (size_t i = 0; i < benches.size(); ++i) {
        benches[i]->RoomAside = kToRims;
        benches[i]->RoomAbove = kToRoof;
        // Flipping the lowest bit pairs 0 with 1, 2 with 3 and so on. It holds only while the
        // benches of a gondola follow each other in the list and their number is even.
        benches[i]->Opposite = benches[i ^ 1];
    }
    // Narrow in x and long in z, to cover the ground below the wheel but not the exit at x = 2.5.
    KeepOut(ride, {1.6f, 2, 25});
    for (float x : {-4.f, 4.f}) park.AddLamp(ride.ToWorld(Vec3{x, 4, 0}), 0xffd0e0, 12, 16);
}

void AddCoffeeCups(const Park& park) {
    Object& ride = park.Ride("Scene/CoffeeCups", "Ride cups");
    MakeTurntable(*ride.Below("Stage0"), 7.1f);
    // The trays are turntables of their own upon the large one, so a rider is carried by the tray
    // as well as by the stage.
    for (const char* tray : {"Stage1[0]", "Stage1[1]", "Stage1[2]"})
        MakeTurntable(*ride.Below(tray), 2.6f);
    AddRattle(*ride.Below("Stage0"), {6, 0, 0}, 0.6f);
    park.RunNearby(ride, "turn");
    // The exit at 8.8 lies just beyond the zone's edge at 8.5 and well off the stage of 7.1.
    AddBoarding(ride, {{0, 1, 0}, {17, 2, 17}, {0, 0, 8.8f}, 4.5f}, ride);
    BlockWays(ride);
    park.AddLamp(ride.ToWorld(Vec3{0, 6, 0}), 0xffe0c0, 26, 18);
}

void AddCarousel(const Park& park) {
    Object& ride = park.Ride("Scene/Carousel", "Ride carousel");
    MakeLandmark(*ride.Below("Turn"));
    MakeTurntable(*ride.Below("Turn"), 5.6f);
    // One rattle at the rim serves the whole carousel.
    AddRattle(*ride.Below("Turn"), {5, 0, 0}, 0.6f);
    park.RunNearby(ride, "turn");
    for (auto& horse : AddBoarding(ride, {{0, 1, 0}, {14, 2, 14}, {0, 0, 7.4f}}, ride).Seats) {
        // Each horse takes the pose and the raised camera, so this loop has to follow the
        // gathering of seats.
        horse->HorsePose = horse->CameraYup = true;
        horse->RoomAbove = kToCanopy;
    }
    BlockWays(ride);
    for (const Vec3 at : {Vec3{3.6f, 3.4f, 2}, {-3.6f, 3.4f, 2}, {0, 3.4f, -4.2f}})
        park.AddLamp(ride.ToWorld(at), 0xffd9a0, 5, 13);
}

// It is solid only while it falls.
YuenchiFreeFallNoribaMove& AddPlatform(Object& ride) {
    // The cage needs a body of its own, for the motion of the ride moves it while the tower stays.
    Object& cage = MakeMoving(*ride.Below("YuenchiFreeFallCage"));
    // A slab below the riders: centred at 0.3 and 0.5 high, it reaches from 0.05 to 0.55 in the
    // cage's space.
    cage.Add<BoxCollider>([](BoxCollider& below) {
        below.Center = {0, 0.3f, 0};
        below.Size = {4.4f, 0.5f, 4.4f};
    });
    cage.Add<Rattle>();
    // What the falling cage hits takes the full fixed damage, whatever its speed, with kCrush as
    // the amount.
    cage.Add<CarAttack>([](CarAttack& blow) {
        blow.AlwaysON = blow.DamageMaxON = true;
        blow.DamageMax = kCrush;
    });
    return ride.Add<YuenchiFreeFallNoribaMove>(
        [&](YuenchiFreeFallNoribaMove& platform) { platform.NoribaA = ride.Child("NoribaA"); });
}

void AddFreeFall(const Park& park) {
    Object& ride = park.Ride("Scene/FreeFall", "Ride freefall");
    MakeLandmark(*ride.Below("YuenchiFreeFallCage"));
    park.RunNearby(ride, "ride");
    for (auto& seat : AddBoarding(ride, {{0, 1, 0}, {12, 2, 12}, {0, 0, 5.8f}, 5.5f}, ride).Seats) {
        seat->FreeFallPose = seat->CameraBehind = true;
        // No room for the camera behind the seat, or it would end up inside the tower.
        seat->RoomBehind = 0; // there is the tower
    }
    // The platform is handed the zone that guards its ground. The exit used by that zone was made
    // by the boarding above.
    AddPlatform(ride).KeepOut = KeepOut(ride, {7, 2, 7});
    park.AddLamp(ride.ToWorld(Vec3{0, 4.5f, 4.5f}), 0xc0e0ff, 12, 16);
}

void AddSwingShip(const Park& park) {
    Object& ride = park.Ride("Scene/SwingShip", "Ride swing");
    // Not by sight: it would hang for ever where it has swung out of view.
    AnimeRotate& swing = MakeMoving(*ride.Below("Swing")).Add<AnimeRotate>();
    // About x, swinging 45 degrees with soft turns at the ends.
    swing.KaitenJiku = 0;
    swing.reverse = swing.ReverseSoft = true;
    swing.RotateV = 45;
    swing.speed = 0.3f;
    AddRattle(*swing.object, {0, -6, 0}, 0.8f);
    // The swing is stopped by distance from the park instead, together with the other rides.
    park.nearby.Parts.emplace_back(swing);
    // The camera rides inside the hull, which would swing before one that stays level.
    const Stop deck{{0, 1, 0}, {10, 2, 13}, {3.6f, 0.16f, 0}, 7};
    for (auto& seat : AddBoarding(ride, deck, ride).Seats) {
        seat->CameraBehind = true;
        seat->RoomBehind = 1.25f;
    }
    BlockWays(ride);
    for (float x : {-3.5f, 3.5f}) park.AddLamp(ride.ToWorld(Vec3{x, 5, 0}), 0xffe0b0, 12, 16);
}

void AddLaunchPad(const Park& park, Vec3 top) {
    art::Mesh pad;
    // The wide disc ends a centimetre below the top and the inner one exactly at it, so their
    // faces don't lie in one plane and flicker.
    pad.Ink(0xe9dfcd).Rod({0, -0.3f, 0}, {0, -0.01f, 0}, 4.2f, 4.1f, 32);
    pad.Ink(0xf28aa6).Rod({0, -0.1f, 0}, {0}, 2.8f, 2.8f, 32);
    park.site.content.models.AddSolidMesh(park.root.AddChild("Launch pad", top), std::move(pad));
    park.AddLamp(top + Vec3{0, 4, 4}, 0xffd9a0, 14, 18);
}

void AddBalloon(const Park& park) {
    // The last point of the route is where the balloon stands at first, with the pad below it, so
    // the route must not be empty.
    const std::vector<Ref<Object>> route = park.site.Points("YuenchiKikyuMove.MovePoints");
    AddLaunchPad(park, route.back()->Position());
    Object& balloon = *AddProp(park.root, "Scene/Balloon", route.back()->Position());
    MakeLandmark(MakeMoving(balloon));
    // The zone is part of the balloon and carries those in the basket along with the flight.
    AddZone(balloon, "Riders", {0, 1.6f, -0.2f}, {2.8f, 3, 2.4f}).Add<Carrier>();
    // The flight gets the route as it stands, pad included, and finds gate and flame among the
    // balloon's children by name.
    balloon.Add<YuenchiKikyuMove>([&](YuenchiKikyuMove& flight) {
        flight.MovePoints = route;
        flight.speed = 4;
        flight.Gate = balloon.Child("Gate");
        flight.FireTrm = balloon.Child("FireTrm");
    });
}

// Cuts the planned line into samples of equal spacing, each with place, heading and speed. The end
// itself is not sampled: a line of 10 with steps of 1 would give ten rails, at 0 to 9.
std::vector<YuenchiWayPointEvent::Rail> CoasterRails() {
    const art::Line line(art::CoasterPlan());
    std::vector<YuenchiWayPointEvent::Rail> rails;
    for (float metres = 0; metres < line.Length(); metres += art::Line::kStep) {
        const Mat4 rail = line.At(metres);
        // The fourth column of the matrix is the position; the rotation is taken from the rest.
        rails.push_back({rail[3].Xyz(), RotationOf(rail), line.Speed(metres)});
    }
    return rails;
}

void AddCoaster(const Park& park) {
    // At the town's origin, because the plan of the rails and the station below are in the town's
    // coordinates.
    Object& track = PutUp(park.root, "Scene/JetCoaster", {});
    BlockWays(track);
    Object& train = track.AddChild("Train");
    park.nearby.Parts.emplace_back(train.Add<YuenchiWayPointEvent>([&](YuenchiWayPointEvent& run) {
        run.Track = CoasterRails();
        // Must be the step that the rails were sampled with, since the train reckons its way along
        // them by this length.
        run.RailLength = art::Line::kStep;
        run.Station = 7;
        // Six cars, of which the first has a front of its own. Their order in JetBoat is their
        // order in the train.
        for (int i = 0; i < 6; ++i)
            run.JetBoat.emplace_back(
                MakeMoving(*AddProp(train, i == 0 ? "Scene/coasterFirst" : "Scene/coaster")));
        // One rattle, on the second car, does for the whole train; it has to wait until the loop
        // has made that car.
        run.JetBoat[1]->Add<Rattle>();
    }));
    const Stop station{{-199, 10.2f, -44}, {18, 2, 8}, {-193, 9.2f, -46.6f}, 5};
    // The zone and exit stay with the track while the seats come from the train, so the cars must
    // already be in it.
    for (auto& seat : AddBoarding(track, station, train).Seats) seat->CameraBehind = true;
    KeepOut(track, {16.4f, 1.4f, 2.6f}, {-199.8f, kPlateau, -44}); // between the rails
}

// One behind the other round the pond, past the pier.
void AddSwanBoats(const Park& park) {
    // The boats start at every sixth buoy, as 30 / 5 = 6. The number of buoys should stay a
    // multiple of that of boats: 30 and 7 would give steps of 4 and so eight boats.
    constexpr int kBoats = 5, kBuoys = 30;
    Object& pond = park.root.AddChild("Swan boats", {-203, 7.6f, -113});
    std::vector<Ref<Object>> buoys;
    // A ring of 17.8 metres with a buoy every 12 degrees, in the pond's space.
    for (int i = 0; i < kBuoys; ++i)
        buoys.emplace_back(
            pond.AddChild("Buoy", Turned({0, 360.f * float(i) / kBuoys, 0}) * Vec3{0, 0, 17.8f}));
    auto& swans = pond.Add<SwanManager>();
    for (int i = 0; i < kBuoys; i += kBuoys / kBoats) {
        // The extra 90 degrees turn the boat from the spoke to the way round the pond.
        Object& boat = *AddProp(pond, "Scene/SwanBoat", buoys[size_t(i)]->LocalPosition(),
                                360.f * float(i) / kBuoys + 90);
        swans.SwanS.emplace_back(boat);
        // Starting at 0, 0.2, 0.4 and so on of the motion, the boats bob out of step.
        park.RunNearby(boat, "bob", float(i) / kBuoys);
        // Two parts per boat answer to the distance check, the bobbing and the course, so that
        // both pause together.
        park.nearby.Parts.emplace_back(
            MakeMoving(boat).Add<ObjectMovePoint>([&](ObjectMovePoint& round) {
                round.MovePoints = buoys;
                // The next buoy after the one it starts at. The last boat starts at 24, so this
                // stays below 30 and needs no wrapping; Loop leads on from the last buoy to the
                // first.
                round.pnum = i + 1;
                round.Loop = round.LookAtNextPoint = true;
                round.TurnRadius = 16;
            }));
    }
    // One pier for all boats: the seats are gathered from the whole pond, so this comes after the
    // boats are made.
    AddBoarding(pond, {{23, 1.2f, 0}, {6, 2, 5}, {22, 0.26f, 0}, 8}, pond);
    park.AddLamp(pond.ToWorld(Vec3{21, 4, 0}), 0xffe0b0, 14, 20);
}

// The house behind it has the door.
void AddHauntedFront(const Park& park) {
    // Placed from the origin of the house, so front and house stay together if the house moves.
    Object& front = PutUp(park.root, "Scene/HauntedFront", park.site.In("obake", {10, 0, 20.4f}));
    for (const char* door : {"DoorL", "DoorR"}) front.Child(door)->SetActive(false);
    park.RunNearby(front, "haunt");
    park.AddLamp(front.ToWorld(Vec3{0, 4, 6}), 0xb090ff, 20, 18);
}

void LightUpAtNight(const Park& park) {
    // One material shared by the rainbow parts, so that animating it once colours them together.
    const auto rainbow = std::make_shared<Material>("Rainbow", Look::Unlit);
    // The animation sits on the lamps' group, which is itself among the lights of the night.
    park.lamps.Add<MaterialAnimation>()._material = rainbow;
    std::vector<Ref<Object>>& lights = park.site.system.lighting->Lights_Night;
    lights.emplace_back(park.lamps);
    // Goes through what the other functions have put below the root, and picks the parts whose
    // notes mention "night". A ride added after this would stay dark.
    for (const Notes* notes : park.root.GetAllBelow<Notes>(Among::All)) {
        if (!notes->Find("night")) continue;
        Object& part = *notes->object;
        lights.emplace_back(part);
        // A layer of its own kind for lights, so they are seen as far as the landmarks are.
        part.SetLayer(Layer::Landmark);
        AddHalos(part);
        // The part needs a mesh on itself for this, not just below it.
        if (part.name == "Rainbow") part.Get<MeshRenderer>()->SetMaterial(rainbow);
    }
}

} // namespace

// Makes the shared groups first, then lets each ride add itself. The initialisers run from left to
// right, so the lamps' group exists before the one that measures the distance.
void FitRides(const TownSite& site) {
    Object& root = site.scene.Add("Attractions");
    const Park park{site, root, root.AddChild("Park lamps"),
                    root.AddChild("Park", kMiddle).Add<RunsNearby>()};
    park.nearby.Reach = kAwakeWithin;
    // LightUpAtNight has to stay last, as it searches the rides built before it. A new ride is a
    // function with the same signature, put somewhere ahead of it.
    for (const auto add : {AddBigWheel, AddCoffeeCups, AddCarousel, AddFreeFall, AddSwingShip,
                           AddBalloon, AddCoaster, AddSwanBoats, AddHauntedFront, LightUpAtNight})
        add(park);
}
