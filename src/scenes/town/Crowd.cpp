// The crowd: twelve people, and what each of them does in those parts of the town that they liven.
#include "actions/SitObject.h"
#include "characters/People.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/population/Population.h"
#include "engine/navigation/NavAgent.h"
#include "engine/objects/Scene.h"
#include "npc/CharacterAI.h"
#include "npc/crowd/MobPeopleManager.h"
#include "scenes/Content.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

using Manager = MobPeopleManager;

constexpr struct Habit {
    enum { Strolls, Sits, Stands } doing;
    float pace = 1.4f;                                     // metres a second
    const char* state = "";                                // while it stands
} kHabits[] = {{Habit::Strolls},                           // fond of steps
               {Habit::Sits},                              // in the shade
               {Habit::Sits},                              // plays chess with pigeons
               {Habit::Strolls, 4},                        // runs
               {Habit::Stands, 1.4f, "shade_face_boy"},    // looks for postcards
               {Habit::Sits},                              // knits
               {Habit::Strolls, 1.8f},                     // walks no dog
               {Habit::Stands, 1.4f, "photo_pose_boy_05"}, // thinks of the next picture
               {Habit::Sits},                              // a long lunch break
               {Habit::Strolls, 1.1f},                     // sows flowers
               {Habit::Stands, 1.4f, "training03"},        // has no lectures
               {Habit::Strolls}};                          // lost
constexpr size_t kMembers = std::size(kHabits);
constexpr float kBenchWithin = 35; // metres

constexpr struct Area {
    const char* name;
    Manager::Templates Manager::*templates;
} kAreas[] = {{"AI_Yuhodo", &Manager::AI_Yuhodo},
              {"AI_Jutaku", &Manager::AI_Jutaku},
              {"AI_Yuenchi", &Manager::AI_Yuenchi},
              {"AI_Mizuumi", &Manager::AI_Mizuumi}};

std::string Slot(const char* area, size_t member) {
    return std::string(area) + "[" + std::to_string(member % kMembers) + "]";
}

// "MobGirl_Crowd_03", or "AI_Yuhodo_03", who has but a greeting.
const CastMember& Named(const Content& content, const std::string& group, size_t member) {
    const std::string end = group + (member < 10 ? "_0" : "_") + std::to_string(member);
    return *std::ranges::find_if(
        content.cast.All(), [&](const CastMember& who) { return who.objectName.ends_with(end); });
}

const Object& Benches(const TownSite& site) {
    return **std::ranges::find(site.scene.Roots(), "Seats", [](auto& root) { return root->name; });
}

Object* BenchNear(const Object& benches, Vec3 place) {
    Object* nearest = nullptr;
    float least = kBenchWithin;
    for (const auto& bench : benches.Children()) {
        const float far = Distance(bench->Position(), place);
        if (far < least && bench->name.starts_with("bench.")) nearest = bench.get(), least = far;
    }
    return nearest;
}

void Walk(CharacterAI& ai, const TownSite& site, const std::vector<std::string>& points) {
    for (const std::string& point : points) ai.PatrolPoint.emplace_back(site.Point(point));
    ai.Patrol = true;
}

void Stay(CharacterAI& ai, ActionMode action) {
    ai.isMoveMode = MoveMode::Action;
    ai.isActionMode = action;
}

// Without a bench near by one stands about.
void SitDown(CharacterAI& ai, const Object& benches) {
    Object* bench = BenchNear(benches, ai.object->Position());
    if (!bench) return;
    ai.object->SetPosition(bench->Position());
    ai.SitEventObj = bench->GetBelow<SitObject>(Among::All);
    Stay(ai, ActionMode::Sit);
}

CharacterAI& AddTemplate(Object& to, const TownSite& site, const std::string& slot) {
    const Object& spot = site.Point(slot);
    return to.AddChild(slot, spot.Position(), spot.Angles()).Add<CharacterAI>();
}

CharacterAI& AddTemplate(Object& to, const TownSite& site, const Area& area, size_t member) {
    auto& ai = AddTemplate(to, site, Slot(area.name, member));
    ai.object->Add<ChatEvent>().str_Aisatu = Named(site.content, area.name, member).greeting;
    const Habit& habit = kHabits[member];
    ai.PlayAnimeStateName = habit.state;
    switch (habit.doing) {
    case Habit::Strolls:
        Walk(ai, site,
             {Slot(area.name, member + 1), Slot(area.name, member + 2), Slot(area.name, member)});
        break;
    case Habit::Sits:
        SitDown(ai, Benches(site));
        break;
    case Habit::Stands:
        Stay(ai, ActionMode::PlayAnime);
        break;
    }
    return ai;
}

Object& AddMember(const TownSite& site, size_t member) {
    const Object& spot = site.Point(Slot("AI_Jutaku", member));
    Object& who = AddCharacter(*Population::Instance()->Chara_MobAll,
                               Named(site.content, "Crowd", member).objectName, spot.Position(),
                               spot.Angles().y);
    who.Get<NavAgent>()->Speed = kHabits[member].pace;
    return who;
}

// The officer of the street is wherever the crowd is, too.
void AddBeats(Object& to, const TownSite& site, Manager& manager) {
    auto& street = AddTemplate(to, site, "AI_JutakuPolice[0]");
    Walk(street, site, {"Beat_0", "Beat_1", "Beat_2", "Beat_3", "Beat_4", "Beat_5"});
    manager.AI_Jutaku.emplace_back(street);
    auto& lake = AddTemplate(to, site, "AI_MizuumiPolice[0]");
    Walk(lake, site, {"AI_Mizuumi[1]", "AI_Mizuumi[5]", "AI_MizuumiPolice[0]"});
    manager.AI_Mizuumi.emplace_back(lake);
}

} // namespace

void FitCrowd(const TownSite& site) {
    Object& crowd = site.scene.Add("Crowd");
    auto& manager = crowd.Add<Manager>();
    Object& templates = crowd.AddChild("Templates");
    templates.SetActive(false);
    for (size_t member = 0; member < kMembers; ++member) {
        for (const Area& area : kAreas)
            (manager.*area.templates).emplace_back(AddTemplate(templates, site, area, member));
        manager.Mobs.emplace_back(AddMember(site, member));
    }
    AddBeats(templates, site, manager);
}
