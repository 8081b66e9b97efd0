// Bodies of all sizes on all that one can sit on: hips lie on the cushion, shoes are not in the
// floor. Measured as one sees it, by the triangles that are drawn.
//   SEATED_BODIES=/tmp/sheets build/release/tests/test-scenes --gtest_filter=SeatedBodies*
// also draws each of them from the side.
#include "Skin.h"
#include "Town.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/ModelKinds.h"
#include "characters/People.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "engine/render/Visibility.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/IsRendered.h"
#include "props/Props.h"
#include "sheets/OwnEye.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/bikes/RideBike.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"
#include "vehicles/karts/CarRide.h"
#include "world/rides/Rocker.h"
#include "world/rides/SwanManager.h"

#include <iomanip>
#include <sstream>

namespace {

struct BodyRow {
    const char *name, *cast;
    bool isTurnedIntoChild = false;
};
constexpr BodyRow kBodies[] = {{"man", "MobMan_Sensei_Taiiku_121"},
                               {"woman", "MobGirl_Sensei_Eigo"},
                               {"boy", "Boku_Uniform1(Player"},
                               {"girl", "tamakiItokoBody(Player"},
                               {"turned", "tamakiItokoBody(Player", true},
                               {"child", "GirlChild1_FBX(Player"},
                               {"small", "MobGirl_Child_Sand"},
                               {"butler", "nekoSituji(Player"},
                               {"cat", "Kitten_Mikan"}};
constexpr size_t kCount = std::size(kBodies);

constexpr const char* kVehicles[] = {
    "Car/CompactCar (White", "Car/Car_SportsCar1",      "Car/Car_SUV",
    "Car/SedanCar (2)",      "Car/MiniBanCar1(Patrol)", "Car/KeitoraCar1(Patrol)",
    "Car/KyukyuSyaNew1Car",  "Car/SyoubouCar (1)",      "Scene/GoKart",
    "Scene/Motorbike",       "Car/Motorbike Police"};

// By the object that moves its seats, and how far that leans, on either side.
struct RideRow {
    const char *name, *above, *part;
    Vec3 lean{};
};
constexpr RideRow kRides[] = {{"big wheel", "Scene/BigWheel", "Gondola[0]"},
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

// Where a body can sit.
struct Place {
    std::string thing;
    Ref<Object> at;  // with the component that takes it
    int number = -1; // on its SitObject; -1: at the wheel, in the saddle
};

struct Gaps { // metres
    std::optional<float> hips, feet;
};
using Row = std::array<Gaps, kCount>; // of all bodies

// As seen from the hips, with the seat upright.
struct View {
    Vec3 middle;
    Quat turn;
    Vec3 operator()(Vec3 point) const { return turn * (point - middle); }
};

// How far the skin round there is above what is drawn below it, where it is nearest. Less than 0:
// it is inside.
std::optional<float> GapBelow(const std::vector<Vec3>& skin, const std::vector<Triangle>& ground,
                              Vec3 middle, float radius, float ceiling) {
    std::vector<const Triangle*> near;
    const Bounds column{middle - Vec3{radius, 9, radius}, middle + Vec3{radius, 9, radius}};
    for (const Triangle& piece : ground)
        if (column.Meets(
                {Min(Min(piece[0], piece[1]), piece[2]), Max(Max(piece[0], piece[1]), piece[2])}))
            near.push_back(&piece);
    std::optional<float> least;
    for (const Vec3 point : skin) {
        if (Length(Level(point - middle)) > radius || point.y > middle.y) continue;
        std::optional<float> top;
        for (const Triangle* piece : near)
            if (const auto height = HeightAt(point, *piece); height && *height < ceiling)
                top = std::max(top.value_or(*height), *height);
        if (top) least = std::min(least.value_or(1), point.y - *top);
    }
    return least;
}

class SeatedBodies : public TownTest {
protected:
    SeatedBodies() {
        art::Mesh plate;
        plate.Box({-100, -1, -100}, {100, 0, 100});
        content.models.AddSolidMesh(yard.AddChild("Ground"), std::move(plate));
        for (const BodyRow& row : kBodies) {
            Object& who = AddCharacter(yard, row.cast, {float(bodies.size()) * 2, 0, -10});
            who.Get<Animator>()->PosesUnseen = true;
            if (auto* unseen = who.GetBelow<IsRendered>(Among::All)) unseen->Destroy();
            auto& mind = *who.Get<CharacterAI>();
            mind.VisibleAlways = true;
            mind.CharaView(true);
            mind.SetEnabled(false);
            if (row.isTurnedIntoChild) who.Get<CharacterStatus>()->ChangeBodySize(true);
            bodies.emplace_back(who);
        }
    }

    void AddPlaces(Object& thing, const std::string& name) {
        if (thing.Get<VehicleController>() || thing.Get<BikeControl>() ||
            thing.Get<CarRideableObject>() || thing.Get<RideableObject>())
            places.push_back({name, thing});
        for (auto* seat : thing.GetAllBelow<SitObject>())
            for (int i = 0; i < seat->HowManyChair; ++i)
                if (!seat->Sitting[size_t(i)]) places.push_back({name, seat->object, i});
    }

    static void SitDown(Object& who, const Place& place) {
        Object& thing = *place.at;
        if (place.number >= 0) {
            SitObject& seat = *thing.Get<SitObject>();
            const auto before = std::pair(seat.Sitting, seat.SittingON);
            seat.Sitting.assign(seat.Sitting.size(), true);
            seat.SittingON = seat.Sitting;
            seat.Sitting[size_t(place.number)] = seat.SittingON[size_t(place.number)] = false;
            Take<Sit>(who, [&](Sit& sit) { sit.SetSitObject(&seat); });
            std::tie(seat.Sitting, seat.SittingON) = before;
        } else if (auto* car = thing.Get<VehicleController>()) {
            Take<DriveVehicle>(who, [&](auto& drive) { drive.m_VehicleController = car; });
        } else if (auto* bike = thing.Get<BikeControl>()) {
            Take<RideBike>(who, [&](auto& ride) { ride.m_BikeController = bike; });
        } else if (auto* kart = thing.Get<CarRideableObject>()) {
            Take<CarRide>(who, [&](auto& ride) { ride.m_CarRideableObject = kart; });
        } else {
            auto* horse = thing.Get<RideableObject>();
            Take<Ride>(who, [&](Ride& ride) { ride.SetRideableObject(horse); });
        }
    }
    template <class T, class F> static void Take(Object& who, F choose) {
        auto* ability = who.Get<T>();
        if (!ability) ability = &who.Add<T>();
        choose(*ability);
        ability->StartAbility(true);
    }
    static bool IsSeated(const Object& who) {
        return std::ranges::any_of(who.GetAll<Aboard>(),
                                   [](const Aboard* each) { return each->SatOnFlag; });
    }
    static void GetUp(const Object& who) {
        for (Aboard* each : who.GetAll<Aboard>())
            if (each->m_Active) each->StopAbility(true);
    }

    // What faces up around somebody, as the seat stands.
    std::vector<Triangle> GroundAround(const View& seen) {
        const Bounds near{seen.middle - Vec3{0.8f}, seen.middle + Vec3{0.8f}};
        std::vector<Triangle> ground;
        for (const MeshRenderer* part : game.world.FindAll<MeshRenderer>()) {
            if (!part->WorldBounds().Meets(near)) continue;
            const auto* owner = part->object->GetAbove<CharacterStatus>();
            if (owner && !owner->isHorse) continue;
            for (Triangle piece : TrianglesOf(*part)) {
                for (Vec3& corner : piece) corner = seen(corner);
                const Vec3 out = Cross(piece[1] - piece[0], piece[2] - piece[0]);
                if (out.y > 0.5f * Length(out)) ground.push_back(piece);
            }
        }
        return ground;
    }

    Gaps Measure(const Object& who, const Place& place) {
        const Animator& body = *who.Get<Animator>();
        const float size = BodySizeOf(who);
        const Object* hips = body.Bone(HumanBone::Hips);
        const View seen{(hips ? hips : &who)->Position(), Inverse(place.at->Rotation())};
        const std::vector<Triangle> ground = GroundAround(seen);
        std::vector<Vec3> skin = SkinOf(*who.GetBelow<MeshRenderer>(Among::All));
        for (Vec3& point : skin) point = seen(point);
        Gaps gaps{GapBelow(skin, ground, {}, 0.08f * size, 0.8f * size), {}};
        for (const HumanBone bone : {HumanBone::LeftFoot, HumanBone::RightFoot}) {
            if (!hips) break;
            const Vec3 ankle = seen(body.Bone(bone)->Position());
            const auto gap = GapBelow(skin, ground, ankle, 0.08f * size, ankle.y + 0.2f * size);
            if (gap) gaps.feet = std::min(gaps.feet.value_or(1), *gap);
        }
        return gaps;
    }

    // Everybody in turn, each on another place at the same time.
    void SitAround(const std::string& lean = "") {
        std::vector<Row> rows(places.size());
        const size_t rounds = std::max(places.size(), kCount);
        for (size_t round = 0; round < rounds; ++round) {
            const auto forEach = [&](auto use) {
                for (size_t body = 0; body < kCount; ++body)
                    if (const size_t at = (round + body) % rounds; at < places.size())
                        use(body, at);
            };
            forEach([&](size_t body, size_t at) { SitDown(*bodies[body], places[at]); });
            Live(1.2f, 0.1f);
            forEach([&](size_t body, size_t at) {
                EXPECT_TRUE(IsSeated(*bodies[body]))
                    << kBodies[body].name << " on " << places[at].thing;
                rows[at][body] = Measure(*bodies[body], places[at]);
                if (sheets) Draw(body, places[at], lean);
            });
            for (size_t i = 0; i < kCount; ++i) {
                GetUp(*bodies[i]);
                bodies[i]->Get<CharacterController>()->SetPosition(
                    yard.ToWorld(Vec3{float(i) * 2, 0, -30}));
            }
            Live(0.1f, 0.1f);
        }
        std::string last;
        for (size_t i = 0; i < places.size(); ++i) {
            const std::string figures = Figures(rows[i]);
            if (std::exchange(last, places[i].thing + figures) != places[i].thing + figures)
                std::printf("%-30s %2d%s\n", (places[i].thing + lean).substr(0, 30).c_str(),
                            places[i].number, figures.c_str());
        }
    }
    // From the side, without what is in front: doors, arms of sofas, whoever sits there.
    static constexpr float kAside = 0.3f; // metres
    struct Sheets {
        Sheets(std::string folder, Camera& eye, Content& content)
            : folder(std::move(folder)), eye(eye) {
            picture.SetQuality({.samples = 1, .hasSimpleSurfaces = true});
            eye.OrthographicSize = 0.8f;
            eye.Near = 0.01f;
            eye.Far = 1.5f;
            art::Mesh wall;
            wall.Box({-2, -2, 0}, {2, 2, 0.1f});
            content.models.AddMesh(eye.object->AddChild("Wall", {0, 0, 1.3f}), std::move(wall));
        }
        std::string folder;
        Camera& eye;
        Picture picture{{.width = 600, .height = 600, .letters = {}}};
    };
    void Draw(size_t body, const Place& place, const std::string& lean) {
        const Animator& who = *bodies[body]->Get<Animator>();
        const Object* hips = who.Bone(HumanBone::Hips);
        const Vec3 middle = (hips ? hips : who.object.Get())->Position();
        Object& eye = *sheets->eye.object;
        eye.SetPosition(middle + place.at->Rotation() * Vec3{kAside, 0, 0});
        eye.LookAt(middle);
        game.Advance(0.001f);
        std::ostringstream file;
        file << sheets->folder << '/' << 100 + (&place - places.data()) << ' '
             << place.thing.substr(place.thing.find('/') + 1) << lean << ' ' << body + 1 << ' '
             << kBodies[body].name << ".png";
        sheets->picture.SavePng(game, file.str());
        eye.SetPosition({0, 2000, 0}); // whoever is seen walks to their seat
        game.Advance(0.001f);
    }
    std::optional<Sheets> sheets;

    static std::string Figures(const Row& row) {
        std::ostringstream line;
        const auto add = [&](std::optional<float> gap, int width) {
            line << std::setw(width);
            gap ? line << std::lround(*gap * 100) : line << "-";
        };
        for (const Gaps& gaps : row) {
            add(gaps.hips, 6);
            add(gaps.feet, 4);
        }
        return line.str();
    }

    Object& yard = game.world.Add("Yard", {0, 300, 0});
    std::vector<Ref<Object>> bodies;
    std::vector<Place> places;
};

TEST_F(SeatedBodies, HipsLieOnTheCushion) {
    game.world.FindFirst<SwanManager>()->Destroy(); // the boats stay, though nobody is near
    for (auto* rocker : game.world.FindAll<Rocker>()) rocker->Destroy();
    game.scenes.Load("HauntedHouse", Scenes::How::Beside);
    Frames(2);
    std::printf("%-33s", "");
    for (const BodyRow& row : kBodies) std::printf("%10s", row.name);
    std::printf("\n");

    Vec3 at{-80, 0, 0};
    const auto next = [&] { return at += Vec3{4, 0, 0}; };
    for (const char* path : kVehicles) {
        Object& vehicle = *AddProp(yard, path, next());
        if (vehicle.name.starts_with("GoKart")) PlayerCar::AddTo(vehicle);
        AddPlaces(vehicle, path);
    }
    AddPlaces(AddCharacter(yard, "Animal/Blitz", next()), "horse");
    std::vector<std::string> paths = game.resources.Paths();
    std::ranges::sort(paths);
    for (const std::string& path : paths)
        if (path.starts_with("Obj/") && game.resources.Find(path)->GetBelow<SitObject>(Among::All))
            AddPlaces(*AddProp(yard, path, next()), path);
    const auto partOf = [&](const RideRow& ride) -> Object& {
        return *game.world.Find(ride.above)->Below(ride.part);
    };
    for (const RideRow& ride : kRides)
        AddPlaces(*partOf(ride).GetBelow<SitObject>()->object, ride.name);
    const char* only = std::getenv("ONLY");
    if (only)
        std::erase_if(places, [&](auto& p) { return p.thing.find(only) == std::string::npos; });
    if (const char* folder = std::getenv("SEATED_BODIES"))
        sheets.emplace(folder, OpenEye(game), content);
    SitAround();
    if (only) return;
    for (const float side : {1.f, -1.f}) {
        places.clear();
        for (const RideRow& ride : kRides) {
            if (ride.lean == Vec3{}) continue;
            Object& part = partOf(ride);
            part.SetLocalRotation(Turned(ride.lean * side));
            AddPlaces(*part.GetBelow<SitObject>()->object, ride.name);
        }
        SitAround(side > 0 ? ", leaning" : ", and back");
    }
}

} // namespace
