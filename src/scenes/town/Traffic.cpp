// Who drives through the town all day, and the signals that they heed.
#include "art/town/OutdoorThings.h"
#include "characters/People.h"
#include "core/population/Population.h"
#include "engine/Game.h"
#include "engine/objects/Scene.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"
#include "kit/models/Models.h"
#include "kit/services/Volumes.h"
#include "scenes/Content.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/ramming/CarAttack.h"
#include "vehicles/traffic/Kerb.h"
#include "vehicles/traffic/Rounds.h"
#include "vehicles/traffic/USR_AICar.h"
#include "vehicles/traffic/USR_AICarObstacleSensor.h"
#include "vehicles/traffic/USR_TrafficLight.h"
#include "vehicles/traffic/USR_TrafficLightGroup.h"
#include "vehicles/traffic/USR_Waypoint.h"
#include "vehicles/traffic/USR_WaypointTracker.h"

#include <array>

namespace {

// The route is used twice: it names the object that holds the waypoints, and the row of places
// that gives their corners. The car is looked up below the CarManager's object.
constexpr struct Commuter {
    const char *car, *driver, *route;
} kCommuters[] = {{"SedanCar1(Patrol)", "MobMan_Drive_Sedan", "Waypoint_SedanCar"},
                  {"MiniBanCar1(Patrol)", "MobGirl_Drive_MiniBan", "Waypoint_MiniBan"},
                  {"KeitoraCar1(Patrol)", "MobMan_Drive_Keitora", "Waypoint_Keitora"},
                  {"CompactCar (Blue)(Patrol)", "MobGirl_Drive_Compact", "Waypoint_Compact"}};

constexpr float kNearTurn = 3.8f, kFarTurn = 7; // metres: round the kerb, and over the crossing
// Each curve gets six points, from 0 to 90 degrees in steps of 18.
constexpr int kPiecesOfTurn = 5;
constexpr float kSlow = 15; // km/h, in such turns

// AddSignal looks the lamps up by these names and dereferences what it finds, so all seven have to
// be on the pole.
constexpr std::pair<const char*, art::Signal> kLamps[] = {
    {"Green", art::Signal::Green},       {"Orange", art::Signal::Orange},
    {"Red", art::Signal::Red},           {"WalkLeft", art::Signal::WalkLeft},
    {"WalkBack", art::Signal::WalkBack}, {"WaitLeft", art::Signal::WaitLeft},
    {"WaitBack", art::Signal::WaitBack}};
constexpr Vec3 kStopLine{-2.7f, 0.8f, 4}, kLane{3, 1.5f, 1}; // from the pole

constexpr std::pair<Vec3, float> kKerbs[] = {{{-0.4f, 1, 1.4f}, -90}, {{-8.4f, 1, 1.4f}, 90}};
constexpr Vec3 kKerb{3.6f, 2, 1};

// Round and round, with a curve at each corner.
USR_Waypoint& AddRoute(const TownSite& site, Object& group) {
    const std::vector<Ref<Object>> corners = site.Places(group.name);
    const size_t count = corners.size();
    std::vector<USR_Waypoint*> points;
    for (size_t i = 0; i < count; ++i) {
        const Vec3 corner = corners[i]->Position();
        // Adding count first keeps the index from going below zero: with four corners, the one
        // before the first is (0 + 4 - 1) % 4 = 3.
        const Vec3 in = Normalize(corner - corners[(i + count - 1) % count]->Position()),
                   out = Normalize(corners[(i + 1) % count]->Position() - corner);
        // The sign tells which way the route bends: going along +z and then +x gives +1 and the
        // wide turn, +z and then -x gives -1 and the narrow one.
        const float radius = Cross(in, out).y > 0 ? kFarTurn : kNearTurn;
        for (int piece = 0; piece <= kPiecesOfTurn; ++piece) {
            // A quarter circle that touches both streets: it starts one radius before the corner,
            // at turn 0, and ends one radius after it, so 3.8 m on either side for the near turn.
            // The formula counts on streets that meet at a right angle.
            const float turn = kPi / 2 * float(piece) / kPiecesOfTurn;
            const Vec3 at =
                corner + (out * (1 - std::cos(turn)) - in * (1 - std::sin(turn))) * radius;
            points.push_back(&group.AddChild("Waypoint", at).Add<USR_Waypoint>());
        }
    }
    // Linked only when all points exist, since the last one leads back to the first.
    for (size_t i = 0; i < points.size(); ++i)
        points[i]->NextWaypoints.emplace_back(*points[(i + 1) % points.size()]);
    return *points[0];
}

void SendOut(Object& car, const char* driver, USR_Waypoint& start) {
    // Tracker, sensor and USR_AICar are made in this order because each is given those before it.
    auto& tracker = car.Below("tracker")->Add<USR_WaypointTracker>(
        [&](USR_WaypointTracker& made) { made.waypointTarget = start; });
    auto& sensor = car.Below("obstacleSensor")
                       ->Add<USR_AICarObstacleSensor>(
                           [&](USR_AICarObstacleSensor& made) { made.tracker = tracker; });
    auto& mind = car.Add<USR_AICar>([&](USR_AICar& made) {
        made.tracker = tracker;
        made.obstacleSensor = sensor;
        made.maxSlowSpeed = kSlow;
        made.Driver =
            AddCharacter(*Population::Instance()->CharacterPasserby, driver, car.Position());
    });
    ForgetTemplate(driver);
    car.Get<CarAttack>()->DamageMaxON = true; // wrecks no player's car at one blow
    start.object->Add<Rounds>([&](Rounds& made) {
        made.car = mind;
        made.start = start;
    });
}

// All poles have the same lamps: those of the first one.
Object& MakePole(const TownSite& site, Object& pole) {
    for (const auto& [name, which] : kLamps) {
        Object& lamp = pole.AddChild(name);
        site.content.models.AddMesh(lamp, art::Lit(which)).CastsShadow = false;
        lamp.SetActive(false);
    }
    // The model itself is no signal: it stays off, and AddCrossing switches on each copy.
    pole.SetActive(false);
    return pole;
}

// On both sides of the stripes before the signal, as long as walkers have to wait.
void AddKerbs(Object& pole, USR_TrafficLight& light) {
    for (const auto& [place, toRoad] : kKerbs) {
        Object& kerb = pole.AddChild("Kerb", place, {0, toRoad, 0});
        MakeVolume(kerb, kKerb).Add<Kerb>();
        kerb.SetActive(false);
        // Listed with the walkers' red lamps, so the signal has the kerb as one more of them.
        light.redLightsWalk.emplace_back(kerb);
    }
}

// Who crosses a street sees its signal on both sides: on its own pole, and on the one across.
USR_TrafficLight& AddSignal(Object& pole, Object* across) {
    MakeVolume(pole, kLane, kStopLine);
    return pole.Add<USR_TrafficLight>([&](USR_TrafficLight& light) {
        light.greenLights = {*pole.Child("Green")};
        light.orangeLights = {*pole.Child("Orange")};
        light.redLights = {*pole.Child("Red")};
        light.greenLightsWalk = {*pole.Child("WalkLeft")};
        light.redLightsWalk = {*pole.Child("WaitLeft")};
        // Has to follow the line above: that assignment replaces the whole list and would drop the
        // kerbs.
        AddKerbs(pole, light);
        if (!across) return;
        light.greenLightsWalk.emplace_back(*across->Child("WalkBack"));
        light.redLightsWalk.emplace_back(*across->Child("WaitBack"));
    });
}

void AddCrossing(const TownSite& site, Object& signals, const Object& model) {
    std::array<Object*, 4> poles{}; // north, east, south, west
    // The side goes straight behind the name: "Signal 02" is the south pole of "Signal 0". A side
    // without such a place gets no pole and stays null.
    for (size_t side = 0; side < 4; ++side)
        if (const Object* place = site.places.Child(signals.name + std::to_string(side))) {
            poles[side] = &Game::Instance().world.Copy(
                model, {&signals, place->Position(), place->Rotation()});
            poles[side]->SetActive(true);
        }
    signals.Add<USR_TrafficLightGroup>([&](USR_TrafficLightGroup& group) {
        // A second pass, since a signal needs the lamps of another pole, which must be copied by
        // then. North and south go to group 1, east and west to group 2. The pole across is the
        // one before in the list, so north takes west and east takes north; where that is null,
        // the signal has only its own lamps.
        for (size_t side = 0; side < 4; ++side)
            if (poles[side])
                (side % 2 ? group.trafficLightsGroup2 : group.trafficLightsGroup1)
                    .emplace_back(AddSignal(*poles[side], poles[(side + 3) % 4]));
    });
}

} // namespace

void FitTraffic(const TownSite& site) {
    Object& traffic = site.scene.Add("Traffic");
    Object& model = MakePole(site, traffic.AddChild("Signal"));
    for (const char* crossing : {"Signal 0", "Signal 1", "Signal 2", "Signal 3"})
        AddCrossing(site, traffic.AddChild(crossing), model);
    model.DestroyNow();
    // FitVehicles must have run, as it adds the CarManager.
    Object& cars = *CarManager::Instance()->object;
    for (const Commuter& each : kCommuters) {
        USR_Waypoint& start = AddRoute(site, traffic.AddChild(each.route));
        // A car that is not there is skipped; its route has been laid all the same.
        if (Object* car = cars.Below(each.car)) SendOut(*car, each.driver, start);
    }
}
