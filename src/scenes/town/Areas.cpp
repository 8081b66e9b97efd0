// The small things of the town, which are only there for who comes close.
#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "engine/objects/Scene.h"
#include "engine/render/Light.h"
#include "engine/render/ParticleSystem.h"
#include "events/sushi/SusiEat.h"
#include "kit/Layers.h"
#include "props/DeskObjManager.h"
#include "props/Props.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Furnishings.h"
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
    site.system.places->Areas[group.name].shown.push_back(group);
    Object& volume = site.Volume(group.name);
    if (!volume.Get<EnterArea>()) volume.Add<EnterArea>().AreaName = group.name;
}

void Show(const TownSite& site, Object& all, const std::string& area, const Things& things) {
    Show(site, AddFurnishings(all, area, things));
}

// What a class keeps on the lockers behind its desks, from the windows on. The desks are the
// pupils'.
Things OnLockers(int year, int form, int howMany) {
    constexpr const char* things[] = {"Scene/Book", "Scene/Note", "Scene/Bentou", "Scene/Book"};
    const Vec3 first{93.69f + 10.2f * float(form), -1.6f + 3.3f * float(year), 89};
    Things all;
    for (int i = 0; i < howMany; ++i) {
        const int kind = i * 3 + year + 2 * form;
        all.push_back({things[kind % 4], first + Vec3{0, 0, 0.7f * float(i)}, float(kind % 4 * 6)});
    }
    return all;
}

void FitClassrooms(const TownSite& site, Object& all) {
    Things fromOutside;
    for (int year = 1; year <= 3; ++year)
        for (int form = 1; form <= 2; ++form) {
            const std::string name = std::to_string(year) + "_" + std::to_string(form);
            Show(site, all, "SchlTukueIsuSet" + name, OnLockers(year, form, 9));
            for (const Furnishing& thing : OnLockers(year, form, 3)) fromOutside.push_back(thing);
        }
    Show(site, all, "SchlTukueIsuSetLOD1", fromOutside);
}

void FitHomes(const TownSite& site, Object& all) {
    Show(site, all, "HomeBokuKagu",
         {{"Obj/Table_Mandarins", {24.4f, 0.75f, -96.4f}},
          {"Obj/NotePC", {24.2f, 1.07f, -107.95f}, 180},
          {"Scene/HideDanberu", {25.6f, 0.37f, -102}}});
    DeskObjManager::Instance()->HideDanberu = all.Below("Scene/HideDanberu");
    Show(site, all, "HomeChildrenKagu",
         {{"Obj/Food_Cutfruits", {82.2f, 1.07f, -108.7f}},
          {"Scene/ThrowingBall", {82.4f, 0.37f, -101.4f}},
          {"Scene/Book", {85.4f, 4.42f, -106.35f}},
          {"Scene/Note", {79.8f, 4.42f, -113.3f}, 180}});
}

// The cups are too small to be missed from the door.
void FitSushiShop(const TownSite& site, Object& all) {
    Object& boards = AddFurnishings(all, "SusiyaNaka",
                                    Things{{"Obj/SushiJou", {95.2f, 0.84f, -25.3f}},
                                           {"Obj/SushiNami", {95.2f, 0.84f, -22.7f}, 90},
                                           {"Obj/SushiTokujou", {106, 0.5f, -25}, 90}});
    for (const auto& board : boards.Children()) board->Add<SusiEat>();
    Show(site, boards);
    Object& counter = all.AddChild("SusiyaNaka");
    auto& cups = counter.Add<CullingGroupSample>().targets;
    for (int i = 0; i < 8; ++i)
        cups.push_back(AddFurnishing(
            counter, {"Obj/TableCupGreenTea", {95.05f + 0.98f * float(i), 1.105f, -27.98f}}));
    Show(site, counter);
}

void FitPark(const TownSite& site, Object& all) {
    constexpr const char* treats[] = {"Obj/Cafe_strawberypafe", "Obj/Cafe_Pizza",
                                      "Obj/GlassMelonSoda", "Obj/Cafe_Curry", "Obj/Cafe_chocopafe"};
    Things things;
    for (const float x : {-115.f, -111.6f, -104.8f, -101.4f})
        for (const float z : {-33.4f, -30.4f})
            things.push_back({treats[things.size() % 5], {x, 8.62f, z}, x * 100});
    Show(site, all, "YuenchiAtt", things);
    site.Volume("BGM_Trigger_Yuenchi").Add<BGM_Trigger_Yuenchi>();
}

void FitGym(const TownSite& site, Object& all) {
    Things things;
    for (int i = 0; i < 5; ++i) {
        things.push_back({"Obj/SafetyCone", {32.5f, 0.4f, 146 + 2.5f * float(i)}});
        things.push_back({"Scene/StrawFigure", {55.5f, 0.4f, 146 + 2.5f * float(i)}, -90});
    }
    site.Volume("GymDoor").Add<EnterAreaGymDoor>();
    Show(site, all, "GymDoor", things);
}

// Rings of sunlight wander over the pool's floor.
void FitPool(const TownSite& site, Object& all) {
    Object& caustic = all.AddChild("SchlPoolCaustic", {88.5f, 0.02f, 158.25f});
    caustic.Add<ParticleSystem>([](ParticleSystem& rings) {
        rings.Form = ParticleSystem::Shape::Ring;
        rings.Area = {23.4f, 0, 10.9f};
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
    const std::string area = "ConvenienceSyohinCollHit" + shelf;
    site.Volume("EnterAreaConvenienceHitColliders." + shelf)
        .Add<EnterAreaConvenienceHitColliders>()
        .AreaName = area;
    for (int row = 0; row < 4; ++row)
        for (int i = row; i < 4; ++i) {
            const Vec3 at{0, 0.3f * float(row), 0.33f * (float(i) - float(row + 3) / 2)};
            Object& product = *AddProp(to, carton, foot + at, 90);
            product.SetLayer(Layer::LooseProp);
            product.Add<ColliderSound>();
            site.system.places->Areas[area].goods.push_back(product);
        }
}

void FitConvenienceStore(const TownSite& site, Object& all) {
    Object& goods = all.AddChild("Goods");
    StackGoods(site, goods, "1", "Scene/CartonGreen", {-19, 0.12f, -21.6f});
    StackGoods(site, goods, "2", "Scene/CartonRed", {-14.8f, 0.12f, -24.4f});
    site.Volume("ConvenienceStore").Add<EnterVisibleTriggerS>().Objs = {goods};
}

// Wherever one goes for tea, the table is laid.
void FitTeaTime(const TownSite& site, Object& all) {
    Object& tea = all.AddChild("Tea for two");
    for (const float side : {-1.f, 1.f}) {
        AddFurnishing(tea, {"Obj/TeaCup", {0.18f * side, 0, 0.16f * side}, 90 * side});
        AddFurnishing(tea, {"Obj/ShortCake", {0.2f * side, 0, -0.08f * side}, 90 * side});
    }
    for (const auto& [place, table] : {std::pair{"TeaTime.1", Vec3{788.8f, 23.84f, 1474.6f}},
                                       {"TeaTime.2", {-41, 73.92f, 251}}}) {
        tea.SetPosition(table);
        auto& warp = site.Volume(place).Add<EnterTriggerObjWarp>();
        warp.Obj = {tea};
        warp.MovePos = {table};
    }
}

// Switched off until the player steps into the volume.
template <class Trigger>
Object& AddSensorLamp(const TownSite& site, Object& all, Vec3 at, const char* volume) {
    Object& lamp = all.AddChild("Sensor lamp", at);
    lamp.SetActive(false);
    lamp.Add<Light>([](Light& light) {
        light.Tint = 0xffd9a0;
        light.Strength = 6;
        light.Reach = 12;
    });
    auto& sensor = site.Volume(volume).template Add<Trigger>();
    sensor.Objs = {lamp};
    sensor.Exit = false;
    return lamp;
}

void FitSensorLamps(const TownSite& site, Object& all) {
    AddSensorLamp<EnterVisibleTrigger>(site, all, {-24, 3.2f, 162}, "SensorLamp.1")
        .Add<UnActive>()
        .second = 12;
    AddSensorLamp<EnterTriggerObjActive>(site, all, {-367.7f, 40.4f, 529.2f}, "SensorLamp.2")
        .Add<DistanceCheckUnvisible>();
}

} // namespace

void FitAreas(const TownSite& site) {
    Object& all = site.scene.Add("Areas");
    for (const auto fit : {FitClassrooms, FitHomes, FitSushiShop, FitPark, FitGym, FitPool,
                           FitConvenienceStore, FitTeaTime, FitSensorLamps})
        fit(site, all);
}
