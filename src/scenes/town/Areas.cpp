// The small things of the town, which are only there for who comes close.
#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "engine/objects/Scene.h"
#include "engine/render/ParticleSystem.h"
#include "events/sushi/SusiEat.h"
#include "kit/Layers.h"
#include "props/DeskObjManager.h"
#include "props/Props.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Furnishings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "world/areas/CullingGroupSample.h"
#include "world/areas/EnterArea.h"
#include "world/areas/EnterTriggerObjWarp.h"
#include "world/areas/EnterVisibleTrigger.h"
#include "world/areas/UnActive.h"
#include "world/sound/BGM_Trigger_Yuenchi.h"
#include "world/sound/ColliderSound.h"

namespace {

using Things = std::vector<Furnishing>;

// The volume of the area's name tells when the camera is in it.
void Show(const TownSite& site, Object& group) {
    // The group's name is the key for both the area and the volume, so the three have to be spelt
    // alike.
    site.system.places->Areas[group.name].shown.push_back(group);
    Object& volume = site.Volume(group.name);
    // Groups may share a name, as the two of the sushi shop do, so the volume gets an EnterArea
    // only if it has none yet.
    if (!volume.Get<EnterArea>()) volume.Add<EnterArea>().AreaName = group.name;
}

void Show(const TownSite& site, Object& all, const std::string& area, const Things& things) {
    Show(site, AddFurnishings(all, area, things));
}

// What a class keeps on the lockers behind its desks, from the windows on. The desks are the
// pupils'.
Things OnLockers(const TownSite& site, int year, int form, int howMany) {
    constexpr const char* kThings[] = {"Scene/Book", "Scene/Note", "Scene/Bentou", "Scene/Book"};
    const std::string room = "class_" + std::to_string(year) + "_" + std::to_string(form);
    Things all;
    for (int i = 0; i < howMany; ++i) {
        // Steps of 3 through a list of 4 meet every entry before one returns. Class 1_1 starts
        // with 3, 6, 9, 12, which leaves 3, 2, 1, 0: book, lunch box, note, book, turned by 18,
        // 12, 6 and 0 degrees.
        const int kind = i * 3 + year + 2 * form;
        // In the classroom's own space, 0.7 m apart: the ninth thing lies at z = 0.83 + 5.6 =
        // 6.43.
        const Vec3 at = site.In(room, {9.76f, 0.9f, 0.83f + 0.7f * float(i)});
        all.push_back({kThings[kind % 4], at, float(kind % 4 * 6)});
    }
    return all;
}

// Every class is furnished twice: nine things in a group of its own for those near it, and the
// first three again in one group shared by all six classes, 18 things in all. Both lists come from
// OnLockers, so the three lie in the same spots in either group.
void FitClassrooms(const TownSite& site, Object& all) {
    Things fromOutside;
    for (int year = 1; year <= 3; ++year)
        for (int form = 1; form <= 2; ++form) {
            const std::string name = std::to_string(year) + "_" + std::to_string(form);
            Show(site, all, "SchlTukueIsuSet" + name, OnLockers(site, year, form, 9));
            for (const Furnishing& thing : OnLockers(site, year, form, 3))
                fromOutside.push_back(thing);
        }
    Show(site, all, "SchlTukueIsuSetLOD1", fromOutside);
}

// The rooms of their building have them.
Things OrnamentsOf(const TownSite& site, std::string_view building) {
    // Copies out the ornaments of one building. A name that none of them bears gives an empty
    // list, and the group is then made without things.
    Things things;
    for (const art::town::Ornament& thing : site.contents.ornaments)
        if (thing.building == building) things.push_back({thing.path, thing.at, thing.yaw});
    return things;
}

void FitHomes(const TownSite& site, Object& all) {
    Show(site, all, "HomeBokuKagu", OrnamentsOf(site, "home_a"));
    // Looks the box up among the things that the line above has just put up, so it can't go first.
    DeskObjManager::Instance()->HideDanberu = all.Below("Scene/HideDanberu");
    Show(site, all, "HomeChildrenKagu", OrnamentsOf(site, "home_c"));
}

void FitPark(const TownSite& site, Object& all) {
    Show(site, all, "YuenchiAtt", OrnamentsOf(site, "parkcafe"));
    site.Volume("BGM_Trigger_Yuenchi").Add<BGM_Trigger_Yuenchi>();
}

void FitGym(const TownSite& site, Object& all) {
    site.Volume("GymDoor").Add<EnterAreaGymDoor>();
    Show(site, all, "GymDoor", OrnamentsOf(site, "gym"));
}

// The cups are too small to be missed from the door.
void FitSushiShop(const TownSite& site, Object& all) {
    // Splits the shop's ornaments in two: dishes go into a group in which each is given SusiEat,
    // cups into one whose CullingGroupSample holds them as targets. Both groups bear the area's
    // name and are shown together.
    const Things things = OrnamentsOf(site, "sushi");
    const auto isCup = [](const Furnishing& thing) {
        return std::string_view(thing.path) == "Obj/TableCupGreenTea";
    };
    Things dishes;
    std::ranges::remove_copy_if(things, std::back_inserter(dishes), isCup);
    Object& boards = AddFurnishings(all, "SusiyaNaka", dishes);
    for (const auto& board : boards.Children()) board->Add<SusiEat>();
    Show(site, boards);
    Object& counter = all.AddChild("SusiyaNaka");
    auto& cups = counter.Add<CullingGroupSample>().targets;
    for (const Furnishing& thing : things)
        if (isCup(thing)) cups.push_back(AddFurnishing(counter, thing));
    Show(site, counter);
}

// Rings of sunlight wander over the pool's floor.
void FitPool(const TownSite& site, Object& all) {
    Object& caustic = all.AddChild("SchlPoolCaustic", {88.5f, 0.02f, 158.25f});
    caustic.Add<ParticleSystem>([](ParticleSystem& rings) {
        rings.Form = ParticleSystem::Shape::Ring;
        rings.Area = {23.4f, 0, 10.9f};
        // With a lifetime of 2.5 seconds, some 380 * 2.5 = 950 rings are there at once. They have
        // no speed of their own, so the wandering comes from new ones springing up elsewhere in
        // the area while old ones go.
        rings.Rate = 380;
        rings.Speed = 0;
        rings.Lifetime = 2.5f;
        rings.StartSize = 1.1f;
        rings.Growth = 1.4f;
        rings.Alpha = 0.16f;
    });
    Show(site, caustic);
}

// A pyramid of cartons along z.
void StackGoods(const TownSite& site, Object& to, const std::string& shelf, const char* carton,
                Vec3 foot) {
    // The shelf's number ends both the area's name and the volume's, and the cartons are filed
    // under that same area below.
    const std::string area = "ConvenienceSyohinCollHit" + shelf;
    site.Volume("EnterAreaConvenienceHitColliders." + shelf)
        .Add<EnterAreaConvenienceHitColliders>()
        .AreaName = area;
    // Starting i at the row leaves one carton fewer on each layer: 4, 3, 2 and 1, ten in all.
    for (int row = 0; row < 4; ++row)
        for (int i = row; i < 4; ++i) {
            // Taking away the row's mean centres it over the foot: the lowest cartons lie at
            // -0.495, -0.165, 0.165 and 0.495, the three above at -0.33, 0 and 0.33, each over a
            // joint.
            const Vec3 at{0, 0.3f * float(row), 0.33f * (float(i) - float(row + 3) / 2)};
            Object& product = *AddProp(to, carton, foot + at, 90);
            product.SetLayer(Layer::LooseProp);
            product.Add<ColliderSound>();
            site.system.places->Areas[area].goods.push_back(product);
        }
}

void FitConvenienceStore(const TownSite& site, Object& all) {
    // Both stacks hang below one object, so the store's trigger needs to hold only that.
    Object& goods = all.AddChild("Goods");
    StackGoods(site, goods, "1", "Scene/CartonGreen", site.In("konbini_shop", {0.91f, 0, 5.8f}));
    StackGoods(site, goods, "2", "Scene/CartonRed", site.In("konbini_shop", {5.11f, 0, 3}));
    site.Volume("ConvenienceStore").Add<EnterVisibleTriggerS>().Objs = {goods};
}

// Wherever one goes for tea, the table is laid.
void FitTeaTime(const TownSite& site, Object& all) {
    Object& tea = all.AddChild("Tea for two");
    for (const float side : {-1.f, 1.f}) {
        // With x, z and yaw all changing sign, the second setting is the first one turned by half
        // a circle, and each guest finds cup and cake in the same order.
        AddFurnishing(tea, {"Obj/TeaCup", {0.18f * side, 0, 0.16f * side}, 90 * side});
        AddFurnishing(tea, {"Obj/ShortCake", {0.2f * side, 0, -0.08f * side}, 90 * side});
    }
    for (const auto& [place, table] :
         {std::pair{"TeaTime.1", site.In("hotel_in", {3.78f, 0.72f, 7.62f})},
          {"TeaTime.2", site.In("tower_20", {2.34f, 0.72f, 6.69f})}}) {
        // There is one tea set for both tables. Each trigger holds that set and the spot of its
        // own table; after the loop the set stands at the second.
        tea.SetPosition(table);
        auto& warp = site.Volume(place).Add<EnterTriggerObjWarp>();
        warp.Obj = {tea};
        warp.MovePos = {table};
    }
}

// Switched off until the player steps into the volume.
template <class Trigger>
Object& AddSensorLamp(const TownSite& site, Object& all, Vec3 at, const char* volume) {
    // The lamp is handed back because what it needs beyond the sensor differs: the caller gives
    // each one a further component.
    Object& lamp = all.AddChild("Sensor lamp", at);
    lamp.SetActive(false);
    Shine(lamp, 0xffd9a0, 6, 12);
    auto& sensor = site.Volume(volume).template Add<Trigger>();
    sensor.Objs = {lamp};
    sensor.Exit = false;
    return lamp;
}

void FitSensorLamps(const TownSite& site, Object& all) {
    AddSensorLamp<EnterVisibleTrigger>(site, all, site.In("yakuza", {20.38f, 3.2f, -1.61f}),
                                       "SensorLamp.1")
        .Add<UnActive>()
        .second = 12;
    AddSensorLamp<EnterTriggerObjActive>(site, all, site.In("keep_3", {12.6f, 1.8f, 2.8f}),
                                         "SensorLamp.2")
        .Add<DistanceCheckUnvisible>();
}

} // namespace

// The places and the managers that the steps ask for by Instance have to exist before this runs.
// All groups go below one object; a new step needs the same two parameters and an entry in the
// list.
void FitAreas(const TownSite& site) {
    Object& all = site.scene.Add("Areas");
    for (const auto fit : {FitClassrooms, FitHomes, FitSushiShop, FitPark, FitGym, FitPool,
                           FitConvenienceStore, FitTeaTime, FitSensorLamps})
        fit(site, all);
}
