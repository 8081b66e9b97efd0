// The crowd: twelve people, and what each of them does in those parts of the town that they liven.
#include "actions/SitObject.h"
#include "characters/People.h"
#include "conversation/ChatEvent.h"
#include "core/clock/TownClock.h"
#include "core/population/Population.h"
#include "engine/Log.h"
#include "engine/navigation/NavAgent.h"
#include "engine/objects/Scene.h"
#include "npc/CharacterAI.h"
#include "npc/crowd/MobPeopleManager.h"
#include "npc/timetable/CharacterAI_Set.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "scenes/Content.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Settlers.h"
#include "scenes/town/TownSite.h"

namespace {

using Manager = MobPeopleManager;

// What somebody does in turn, all day long.
struct Thing {
    enum Doing { Strolls, Sits, Stands } doing;
    // Becomes the AnimeName of the stay in MovesOf; strolling and sitting ignore it.
    const char* trade = ""; // of actions/PostWork.cpp, while it stands
};
using enum Thing::Doing;
// A row belongs to the member with its index, and the number of rows sets the size of the crowd. A
// thirteenth row would therefore also call for a point "[12]" in each area. The three things
// repeat until the day is over.
constexpr struct Habit {
    int from, until; // hours: then it is at home
    float pace;      // metres a second
    Thing things[3];
} kHabits[] = {{7, 20, 1.4f, {{Strolls}, {Strolls}, {Sits}}},                    // fond of steps
               {8, 18, 1.2f, {{Sits}, {Strolls}, {Stands, "watcher"}}},          // in the shade
               {9, 19, 1.2f, {{Sits}, {Strolls}, {Stands, "stray"}}},            // plays chess
               {6, 20, 4, {{Strolls}, {Stands, "athlete"}, {Sits}}},             // runs
               {8, 19, 1.4f, {{Stands, "watcher"}, {Strolls}, {Sits}}},          // postcards
               {9, 18, 1.1f, {{Sits}, {Strolls}, {Sits}}},                       // knits
               {7, 22, 1.8f, {{Strolls}, {Stands, "idler"}, {Strolls}}},         // walks no dog
               {9, 21, 1.4f, {{Stands, "poser"}, {Strolls}, {Stands, "poser"}}}, // pictures
               {10, 21, 1.4f, {{Sits}, {Strolls}, {Sits}}},                      // a long lunch
               {7, 19, 1.1f, {{Strolls}, {Stands, "sower"}, {Sits}}},            // sows flowers
               {9, 23, 1.4f, {{Stands, "athlete"}, {Strolls}, {Sits}}},          // no lectures
               {8, 21, 1.4f, {{Strolls}, {Stands, "stray"}, {Strolls}}}};        // lost
constexpr size_t kMembers = std::size(kHabits);
// A seated rest takes 70 minutes even if no bench was free and one strolls instead. The 25 also
// bound the lateness in AddDay, which runs from 0 to 24.
constexpr int kMinutes = 25, kRest = 70; // that a thing takes; nobody begins when others do
constexpr float kBenchWithin = 35;       // metres
constexpr float kElbows = 0.8f;

// Pairs the first part of the point names with the manager's list for that area, so that FitCrowd
// can fill the four lists in one loop.
constexpr struct Area {
    const char* name;
    Manager::Templates Manager::*templates;
} kAreas[] = {{"AI_Yuhodo", &Manager::AI_Yuhodo},
              {"AI_Jutaku", &Manager::AI_Jutaku},
              {"AI_Yuenchi", &Manager::AI_Yuenchi},
              {"AI_Mizuumi", &Manager::AI_Mizuumi}};

// Wraps round after the last member, so callers may simply count on: with twelve members, 13 gives
// "AI_Yuhodo[1]".
std::string Slot(const char* area, size_t member) {
    return std::string(area) + "[" + std::to_string(member % kMembers) + "]";
}

// "MobGirl_Crowd_03", or "AI_Yuhodo_03", who has but a greeting.
const CastMember& Named(const Content& content, const std::string& group, size_t member) {
    // Two digits: 3 ends in "_03", 11 in "_11". The match may lie anywhere in objectName, so it
    // does not matter what stands before the group.
    const std::string end = group + (member < 10 ? "_0" : "_") + std::to_string(member);
    const auto named = [&](const std::string& part) {
        return std::ranges::find_if(content.cast.All(), [&](const CastMember& who) {
            return who.objectName.find(part) != std::string::npos;
        });
    };
    auto found = named(end);
    if (found != content.cast.All().end()) return *found;
    // Somebody missing is reported and replaced by the first of the same group, so the town still
    // gets built. It fails only if the group has nobody at all.
    LogErrorOnce(end, "cast.tsv, object_name: nobody is called \"..." + end + '"');
    found = named(group + "_"); // stands in
    if (found == content.cast.All().end()) throw std::runtime_error("there is no crowd");
    return *found;
}

// They are strangers: nobody sits down right beside somebody else, let alone on the same seat.
class Benches {
public:
    explicit Benches(const Object& all) : all_(all) {}

    // Books the nearest bench that is less than 35 metres away and free for the whole time, given
    // in minutes of the day. Null means that there was none, and then nothing is booked.
    Object* TakeNear(Vec3 place, int from, int until) {
        Object* nearest = nullptr;
        float least = kBenchWithin;
        for (const auto& bench : all_.Children()) {
            const float far = Distance(bench->Position(), place);
            if (far >= least || !bench->name.starts_with("bench.")) continue;
            if (IsTaken(*bench, from, until)) continue;
            nearest = bench.get();
            least = far;
        }
        if (nearest) rests_.push_back({nearest, from, until});
        return nearest;
    }

private:
    struct Rest {
        const Object* bench;
        int from, until; // minutes
    };
    // Both ends count: a rest from 530 to 600 still blocks one that begins at 600. The distance is
    // 0 for the bench itself, so one test covers both the same bench and a neighbour closer than
    // 0.8 metres.
    bool IsTaken(const Object& bench, int from, int until) const {
        return std::ranges::any_of(rests_, [&](const Rest& rest) {
            return rest.from <= until && from <= rest.until &&
                   Distance(rest.bench->Position(), bench.Position()) < kElbows;
        });
    }

    const Object& all_;
    // FitCrowd keeps one Benches for all members and areas, so whoever is fitted first has the
    // first choice.
    std::vector<Rest> rests_;
};

void Walk(CharacterAI& ai, const TownSite& site, const std::vector<std::string>& points) {
    for (const std::string& point : points) ai.PatrolPoint.emplace_back(site.Point(point));
    ai.Patrol = true;
}

CharacterAI& AddTemplate(Object& to, const TownSite& site, const std::string& slot) {
    const Object& spot = site.Point(slot);
    return to.AddChild(slot, spot.Position(), spot.Angles()).Add<CharacterAI>();
}

// One goal on the NavMesh, which MovesOf keeps, extends or swaps for a bench.
NextMove WayTo(Object& place) {
    NextMove way{.title = "Crowd way", .Purpose = PurposeMode::People};
    way.Patrol = true;
    way.patrolMode = PatrolMode::NavMesh;
    way.PatrolPoint = {place};
    return way;
}

// At the place whose turn it is, and from there round the next ones. Without a free bench near by
// one strolls on.
std::vector<NextMove> MovesOf(const Thing& thing, const TownSite& site, const Area& area,
                              size_t spot, Object* bench) {
    NextMove way = WayTo(site.Point(Slot(area.name, spot)));
    // The bench replaces the slot as the goal, so one goes straight to the seat and does not call
    // at the spot first.
    if (bench) {
        way.PatrolPoint = {*bench};
        way.SitEventObj = bench->GetBelow<SitObject>(Among::All);
        way.nextActionMode = ActionMode::Sit;
        return {way};
    }
    // Somebody who should sit but got no bench is not caught here either and falls through to the
    // stroll below.
    if (thing.doing == Stands) {
        way.patrolMode = PatrolMode::NavMeshRandom; // others may stand there
        NextMove stay{.title = "Crowd stay", .CompliteNext = false, .Purpose = PurposeMode::People};
        stay.MoveMode = MoveMode::Action;
        stay.actionMode = ActionMode::PlayAnimeUpper;
        stay.AnimeName = thing.trade;
        return {way, stay};
    }
    // Three points in a loop, wrapped by Slot: from spot 10 one goes on to 11 and then to 0.
    way.PatrolLoop = true;
    for (size_t further = 1; further < 3; ++further)
        way.PatrolPoint.emplace_back(site.Point(Slot(area.name, spot + further)));
    return {way};
}

NextMove WayHome() {
    NextMove way{.title = "Home", .Purpose = PurposeMode::People};
    way.MoveMode = MoveMode::GotoHome;
    way.patrolMode = PatrolMode::NavMesh;
    way.nextActionMode = ActionMode::SleepDiss;
    return way;
}

// Covers the 24 hours without a gap: at home until the start, the things in turn, and at home
// again from the end. Every routine begins at the minute where the one before it stops.
void AddDay(CharacterAI_Set& day, const TownSite& site, const Area& area, size_t member,
            Benches& benches) {
    const auto add = [&](int from, int until, std::vector<NextMove> moves) {
        // The times are minutes since midnight, handed over whole in the second field: 530 stands
        // for 8:50.
        day.AItime.push_back(
            {.BeginTimeE = {0, from},
             .EndTimeE = {0, until},
             .AItime = std::make_shared<CharacterAI_Set::Routine>("Crowd", std::move(moves))});
    };
    const Habit& habit = kHabits[member];
    // Member 5 gets 35 % 25 = 10, so its day begins at 9 * 60 - 10 = 530 and ends at 18 * 60 + 10
    // = 1090. The end must not pass 24 * 60, where the last routine stops; the latest here is
    // member 10 at 1400.
    const int late = int(member) * 7 % kMinutes, end = habit.until * 60 + late;
    size_t turn = 0;
    add(0, habit.from * 60 - late, {WayHome()}); // whoever is out at night
    for (int time = habit.from * 60 - late; time < end; ++turn) {
        const Thing& thing = habit.things[turn % std::size(habit.things)];
        // Member 5 sits from 530 to 600, strolls until 625, sits until 695 and so on. The last
        // thing is cut short at the end of the day.
        const int next = std::min(time + (thing.doing == Sits ? kRest : kMinutes), end);
        // With each turn one moves on by a spot, and members who are at the same turn are at
        // different spots.
        const size_t spot = member + turn;
        const Vec3 place = site.Point(Slot(area.name, spot)).Position();
        Object* bench = thing.doing == Sits ? benches.TakeNear(place, time, next) : nullptr;
        add(time, next, MovesOf(thing, site, area, spot, bench));
        time = next;
    }
    add(end, 24 * 60, {WayHome()});
}

void AddTemplate(Object& to, const TownSite& site, const Area& area, size_t member,
                 Benches& benches) {
    Object& slot = *AddTemplate(to, site, Slot(area.name, member)).object;
    // The point is called "AI_Yuhodo[3]" but the cast's entry "AI_Yuhodo_03", hence Named and not
    // Slot.
    slot.Add<ChatEvent>().str_Aisatu = Named(site.content, area.name, member).greeting;
    AddDay(slot.Add<CharacterAI_Set>(), site, area, member, benches);
}

// Puts the member at its spot in AI_Jutaku, the area whose timetable FitCrowd gives it to begin
// with.
Object& AddMember(const TownSite& site, size_t member) {
    const Object& spot = site.Point(Slot("AI_Jutaku", member));
    const CastMember& its = Named(site.content, "Crowd", member);
    Object& who = AddCharacter(*Population::Instance()->Chara_MobAll, its.objectName,
                               spot.Position(), spot.Angles().y);
    who.Get<NavAgent>()->Speed = kHabits[member].pace;
    GiveHome(site, who, its);
    who.Add<CharacterAI_Time>();
    who.Get<CharacterAI>()->WakeupTime = float(At(kHabits[member].from));
    return who;
}

// The officer of the street is wherever the crowd is, too.
void AddBeats(Object& to, const TownSite& site, Manager& manager) {
    // Appended after the twelve templates of the members, so the officer's comes thirteenth in
    // both lists. Called before the loop of FitCrowd, it would shift every member's template by
    // one.
    auto& street = AddTemplate(to, site, "AI_JutakuPolice[0]");
    Walk(street, site, {"Beat_0", "Beat_1", "Beat_2", "Beat_3", "Beat_4", "Beat_5"});
    manager.AI_Jutaku.emplace_back(street);
    auto& lake = AddTemplate(to, site, "AI_MizuumiPolice[0]");
    Walk(lake, site, {"AI_Mizuumi[1]", "AI_Mizuumi[5]", "AI_MizuumiPolice[0]"});
    manager.AI_Mizuumi.emplace_back(lake);
}

} // namespace

// For each member the four templates are made first, one for an area, and then the person. The
// points, the seats, the cast and Population have to be there already.
void FitCrowd(const TownSite& site) {
    Object& crowd = site.scene.Add("Crowd");
    auto& manager = crowd.Add<Manager>();
    Object& templates = crowd.AddChild("Templates");
    // The templates carry a CharacterAI of their own; switched off, they do not act as people
    // beside the real ones.
    templates.SetActive(false);
    Benches benches(site.seats);
    for (size_t member = 0; member < kMembers; ++member) {
        for (const Area& area : kAreas) {
            // Adds exactly one child to the templates, which is then fetched as the last one.
            // Anything else added there in between would end up in the area's list.
            AddTemplate(templates, site, area, member, benches);
            (manager.*area.templates).emplace_back(templates.Children().back()->Get<CharacterAI>());
        }
        Object& who = AddMember(site, member);
        // The areas of this member have just been filled, so the last entry of AI_Jutaku is its
        // own. The set stays on the template's object, and the person only refers to it.
        who.Get<CharacterAI_Time>()->m_CharacterAI_Set =
            manager.AI_Jutaku.back()->object->Get<CharacterAI_Set>();
        manager.Mobs.emplace_back(who);
    }
    AddBeats(templates, site, manager);
}
