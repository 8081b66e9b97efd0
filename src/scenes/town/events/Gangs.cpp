// The gangs: the Himawari office, the Momo gang's tower and its hideout.
#include "actions/combat/ParticleDamage.h"
#include "engine/objects/Scene.h"
#include "events/gangs/BuildingBreakManager.h"
#include "events/gangs/MomogumiDungeonManager.h"
#include "events/gangs/YakuzaEventManager.h"
#include "kit/services/Volumes.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "world/breaking/HouseBreak.h"
#include "world/effects/FirePos.h"
#include "world/switches/HideoutView.h"

namespace {

using Event = MomogumiDungeonManager::EventType;

constexpr float kFloor = 60.5f;

struct Surprise {
    Event event;
    Vec3 middle, size; // of where one sets it off
    std::vector<Vec3> points;
    const char* message;
};

// From the door to the boss: a way with a surprise in each room.
std::vector<Surprise> Surprises() {
    return {{Event::MakeSagyoin,
             {303, 62, 522},
             {8, 3, 24},
             {{320, kFloor, 511}, {320, kFloor, 533}, {314, kFloor, 511}},
             "大工が待ちぶせだ！"},
            {Event::MakeTire,
             {315.5f, 62, 522},
             {8, 3, 24},
             {{321.5f, kFloor, 518.5f}, {321.5f, kFloor, 525.5f}},
             "タイヤが転がってくる！よけろ！"},
            {Event::MakeKumiinRocket,
             {273.5f, 62, 522},
             {2, 3, 5},
             {{264, kFloor, 520.5f}, {264, kFloor, 523.5f}},
             "ロケット隊だ！止まると当たるよ！"},
            {Event::FireON, {282.6f, 62, 522}, {2, 3, 5}, {}, "火だ！止まったすきに走れ！"},
            {Event::MakeKumiinKatana,
             {273, 62, 512},
             {20, 3, 8},
             {{265, kFloor, 504}, {281, kFloor, 504}},
             "竹光の剣客だ！"},
            {Event::MakeKumityoSP,
             {273, 62, 533},
             {20, 3, 8},
             {{273, kFloor, 540}, {264, kFloor, 541}, {282, kFloor, 541}},
             "大親分のおでましだ！"}};
}

Ref<Object> AddFlame(Object& corridor, float x, float late) {
    Object& jet = corridor.AddChild("Flame jet");
    jet.SetPosition({x, kFloor, 522});
    jet.SetActive(false);
    jet.Add<FlameJet>().Late = late;
    Object& fire = AddZone(jet, "Fire", {0, 1, 0}, {0.8f, 2, 5});
    fire.Add<ParticleDamage>().DamageNum = 5;
    for (const float z : {-1.6f, 0.f, 1.6f}) {
        Object& flames = fire.AddChild("Flames", {0, -0.9f, z});
        flames.SetLocalScale(Vec3{2.2f});
        flames.Add<FirePos>([](FirePos& its) { its.AutoMake = its.ScaleHierarchy = true; });
    }
    return jet;
}

void FillHideout(const TownSite& site) {
    Object& inside = site.Volume("HideoutRooms").Get<HideoutView>()->Inside->AddChild("Surprises");
    inside.Add<MomogumiDungeonManager>();
    for (const Surprise& each : Surprises()) {
        Object& zone = inside.AddChild("Surprise");
        zone.SetPosition(each.middle);
        MakeVolume(zone, each.size);
        auto& trigger = zone.Add<MomogumiDungeonEventTrigger>();
        trigger.eventType = each.event;
        trigger.Points = each.points;
        trigger.MesString = each.message;
        if (each.event == Event::FireON)
            trigger.Things = {AddFlame(inside, 279.5f, 0), AddFlame(inside, 276, 1.7f)};
    }
}

// On all sides of the lot, so that some of them come from where one looks.
void EmployWorkers(HouseBreak& house, bool isOfMomogumi) {
    Object& lot = *house.object->Parent();
    house.object->Add<DemolitionSite>([&](DemolitionSite& work) {
        work.IsOfMomogumi = isOfMomogumi;
        for (const Vec3 aside : {Vec3{-7, 0, -6}, Vec3{7, 0, -6}, Vec3{0, 0, -9}})
            work.Points.emplace_back(lot.AddChild("Workers", aside));
    });
}

} // namespace

void FitGangs(const TownSite& site) {
    site.scene.Add("Himawari gang").Add<YakuzaEventManager>();
    site.scene.Add("Demolition").Add<BuildingBreakManager>();
    constexpr std::pair<const char*, YakuzaEventManager::Place> kAreas[] = {
        {"Out", YakuzaEventManager::Out},
        {"Hiroma", YakuzaEventManager::Hiroma},
        {"Jimusyo", YakuzaEventManager::Jimusyo},
        {"Rouya", YakuzaEventManager::Rouya},
        {"Kumityo", YakuzaEventManager::Kumityo}};
    for (const auto& [name, place] : kAreas)
        site.Volume(std::string("YakuzaEventAreaTrigger.") + name)
            .Add<YakuzaEventAreaTrigger>()
            .Area = place;
    for (HouseBreak* house : site.town.GetAllBelow<HouseBreak>(Among::All))
        EmployWorkers(*house, house->object->Parent()->name == kMomoShop);
    FillHideout(site);
}
