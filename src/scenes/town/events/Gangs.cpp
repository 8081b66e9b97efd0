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

constexpr const char* kHideout = "momo_inside";
constexpr float kFloor = 0.1f;

// The middle and the points are measured in the hideout's own space; FillHideout turns them into
// places in the scene with site.In. The size is passed on as it is.
struct Surprise {
    Event event;
    Vec3 middle, size; // of where one sets it off
    std::vector<Vec3> points;
    const char* message;
};

// From the door to the boss: a way with a surprise in each room.
std::vector<Surprise> Surprises() {
    // Places for those who appear are listed as points. The fire has none, because FillHideout
    // gives it two flame jets instead.
    return {{Event::MakeSagyoin,
             {48, 1.6f, 22},
             {8, 3, 24},
             {{65, kFloor, 11}, {65, kFloor, 33}, {59, kFloor, 11}},
             "大工が待ちぶせだ！"},
            {Event::MakeTire,
             {60.5f, 1.6f, 22},
             {8, 3, 24},
             {{66.5f, kFloor, 18.5f}, {66.5f, kFloor, 25.5f}},
             "タイヤが転がってくる！よけろ！"},
            {Event::MakeKumiinRocket,
             {18.5f, 1.6f, 22},
             {2, 3, 5},
             {{9, kFloor, 20.5f}, {9, kFloor, 23.5f}},
             "ロケット隊だ！止まると当たるよ！"},
            {Event::FireON, {27.6f, 1.6f, 22}, {2, 3, 5}, {}, "火だ！止まったすきに走れ！"},
            {Event::MakeKumiinKatana,
             {18, 1.6f, 12},
             {20, 3, 8},
             {{10, kFloor, 4}, {26, kFloor, 4}},
             "竹光の剣客だ！"},
            {Event::MakeKumityoSP,
             {18, 1.6f, 33},
             {20, 3, 8},
             {{18, kFloor, 40}, {9, kFloor, 41}, {27, kFloor, 41}},
             "大親分のおでましだ！"}};
}

// The place comes from site.In, so it is set as a position and not as an offset from the corridor.
// The jet is switched off before its parts are added, so it does not burn from the start.
Ref<Object> AddFlame(Object& corridor, Vec3 at, float late) {
    Object& jet = corridor.AddChild("Flame jet");
    jet.SetPosition(at);
    jet.SetActive(false);
    jet.Add<FlameJet>().Late = late;
    Object& fire = AddZone(jet, "Fire", {0, 1, 0}, {0.8f, 2, 5});
    fire.Add<ParticleDamage>().DamageNum = 5;
    // Three flames, 1.6 metres apart, fill the 5 metre length of the zone that hurts. The zone's
    // middle is 1 metre up, so -0.9 puts them 0.1 above the jet's foot.
    for (const float z : {-1.6f, 0.f, 1.6f}) {
        Object& flames = fire.AddChild("Flames", {0, -0.9f, z});
        flames.SetLocalScale(Vec3{2.2f});
        flames.Add<FirePos>([](FirePos& its) { its.AutoMake = its.ScaleHierarchy = true; });
    }
    return jet;
}

void FillHideout(const TownSite& site) {
    // HideoutView must have its Inside by now, as the surprises become part of it and share its
    // fate when it is shown or hidden.
    Object& inside = site.Volume("HideoutRooms").Get<HideoutView>()->Inside->AddChild("Surprises");
    inside.Add<MomogumiDungeonManager>();
    for (const Surprise& each : Surprises()) {
        // One object carries both the volume and the trigger component, so whoever enters the
        // volume sets off the event stored beside it.
        Object& zone = inside.AddChild("Surprise");
        zone.SetPosition(site.In(kHideout, each.middle));
        MakeVolume(zone, each.size);
        auto& trigger = zone.Add<MomogumiDungeonEventTrigger>();
        trigger.eventType = each.event;
        for (const Vec3 point : each.points) trigger.Points.push_back(site.In(kHideout, point));
        trigger.MesString = each.message;
        // Both jets stand in the same corridor, at x = 24.5 and 21, beyond the trigger at 27.6 for
        // someone coming from the door. The different values of Late keep them out of step, so
        // there is a gap to run through.
        if (each.event == Event::FireON)
            trigger.Things = {AddFlame(inside, site.In(kHideout, {24.5f, kFloor, 22}), 0),
                              AddFlame(inside, site.In(kHideout, {21, kFloor, 22}), 1.7f)};
    }
}

// On all sides of the lot, so that some of them come from where one looks.
void EmployWorkers(HouseBreak& house, bool isOfMomogumi) {
    // The house needs a parent, the lot it stands on. The workers' points hang on that lot and not
    // on the house, so what happens to the house does not move them.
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
    // The volume's name is put together from the area's, as in YakuzaEventAreaTrigger.Out, so the
    // site must have a volume for each of these five names.
    for (const auto& [name, place] : kAreas)
        site.Volume(std::string("YakuzaEventAreaTrigger.") + name)
            .Add<YakuzaEventAreaTrigger>()
            .Area = place;
    // Reaches the breakable houses that stand in the town at this moment; one added later would
    // get no workers. A house whose lot is named kMomoShop is marked as the Momo gang's.
    for (HouseBreak* house : site.town.GetAllBelow<HouseBreak>(Among::All))
        EmployWorkers(*house, house->object->Parent()->name == kMomoShop);
    FillHideout(site);
}
