// The days of the town's people, from data/town/timetables.json, and the chairs that they need.
#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "characters/CharacterRecord.h"
#include "core/places/TownMap.h"
#include "engine/Data.h"
#include "engine/objects/Scene.h"
#include "npc/school/ChairManager.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Set.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

#include <cstdio>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace {

using nlohmann::json;
using Routine = CharacterAI_Set::Routine;
using Routines = std::map<std::string, std::shared_ptr<const Routine>>;

constexpr const char* kFile = "town/timetables.json";
// The place in this list is the index into StudentManager's Classes, so another order would give
// the classes each other's days. The names also make keys and ids: "1_1" leads to "AISet1_1",
// "GotoSchool_1_1" and the seats from "class_1_1.0" on.
constexpr const char* kClasses[] = {"1_1", "1_2", "2_1", "2_2", "3_1", "3_2"};

// A name that the enum lacks throws, so a misspelt mode cannot pass for a default one.
template <class Mode> Mode ModeOf(const json& value) {
    const std::string name = value;
    const auto mode = ModeNamed<Mode>(name);
    if (!mode) throw std::runtime_error("there is no mode " + name);
    return *mode;
}

// The member is a template argument, so that each instance fits the function pointer in kFields.
// The site goes unused here, but readers such as ReadRoute need it.
template <auto field> void Read(const TownSite&, NextMove& move, const json& value) {
    using T = std::remove_cvref_t<decltype(move.*field)>;
    if constexpr (std::is_enum_v<T>)
        move.*field = ModeOf<T>(value);
    else
        move.*field = value.get<T>();
}

// "@home" stands for that of each person.
void ReadRoute(const TownSite& site, NextMove& move, const json& value) {
    for (const std::string name : value) {
        // Only the first use of an "@" name makes its point; later ones find it as a child of
        // points. It has to exist before site.Point is asked, which throws for unknown names. A
        // name without "@" is never made here, so a misspelt one throws.
        const bool isNew = name.starts_with('@') && !site.points.Child(name);
        if (isNew) TownMap::Instance()->AddPoint(site.points.AddChild(name));
        move.PatrolPoint.emplace_back(site.Point(name));
    }
}

void ReadThings(const TownSite& site, NextMove& move, const json& value) {
    for (const std::string name : value) move.SceneObjects.emplace_back(site.Thing(name));
}

void ReadSeat(const TownSite& site, NextMove& move, const json& value) {
    move.SitEventObj = site.Seat(value.get<std::string>());
}

// The value names a room, not a bed: "x" takes the first bed whose name starts with "x.".
void ReadBed(const TownSite& site, NextMove& move, const json& value) {
    move.SleepEventObj = site.Bed(value.get<std::string>());
}

// The keys that an entry may have, with the reader for each. A new field of NextMove can be used
// in the data only after it gets a row here.
constexpr struct {
    std::string_view name;
    void (*read)(const TownSite&, NextMove&, const json&);
} kFields[] = {
    {"title", Read<&NextMove::title>},
    {"CompliteNext", Read<&NextMove::CompliteNext>},
    {"DontSkip", Read<&NextMove::DontSkip>},
    {"Purpose", Read<&NextMove::Purpose>},
    {"MoveMode", Read<&NextMove::MoveMode>},
    {"nextMoveMode", Read<&NextMove::nextMoveMode>},
    {"actionMode", Read<&NextMove::actionMode>},
    {"nextActionMode", Read<&NextMove::nextActionMode>},
    {"Speed", Read<&NextMove::Speed>},
    {"Patrol", Read<&NextMove::Patrol>},
    {"PatrolLoop", Read<&NextMove::PatrolLoop>},
    {"patrolMode", Read<&NextMove::patrolMode>},
    {"PatrolPoint", ReadRoute},
    {"SceneObjects", ReadThings},
    {"SitEventObj", ReadSeat},
    {"SleepEventObj", ReadBed},
    {"Chatstrs", Read<&NextMove::Chatstrs>},
    {"chatDistance", Read<&NextMove::chatDistance>},
    {"AnimeName", Read<&NextMove::AnimeName>},
};

// Fields that the entry leaves out keep what NextMove starts with. The json type goes through its
// keys sorted, not in the order of the file, so no reader may count on another having run.
NextMove ReadMove(const TownSite& site, const json& entry) {
    NextMove move;
    for (const auto& [name, value] : entry.items()) {
        const auto field = std::ranges::find(kFields, name, [](auto& one) { return one.name; });
        if (field == std::end(kFields)) throw std::runtime_error("an entry has no " + name);
        field->read(site, move, value);
    }
    return move;
}

// All three numbers are needed: "7:30:0" gives 7, 30 and 0, while "7:30" fills only two and
// throws.
Times ReadTime(const std::string& text) {
    Times time;
    if (std::sscanf(text.c_str(), "%d:%d:%d", &time.Hour, &time.Minute, &time.Second) != 3)
        throw std::runtime_error(text + " is no time of the day");
    return time;
}

// What is wrong in there is told with the place.
template <class F> void ForEach(const json& list, const char* kind, F read) {
    // The try is the loop's whole body, so the first fault ends the reading, and its message gets
    // the place in front: "town/timetables.json, routine X: an entry has no Sped".
    for (const auto& [name, value] : list.items()) try {
            read(name, value);
        } catch (const std::exception& fault) {
            throw std::runtime_error(std::string(kFile) + ", " + kind + " " + name + ": " +
                                     fault.what());
        }
}

// Each routine is built once and held by shared pointer. The sets that name it share it, and keep
// it alive when this map goes at the end of FitTimetables.
Routines ReadRoutines(const TownSite& site, const json& all) {
    Routines routines;
    ForEach(all, "routine", [&](const std::string& name, const json& entries) {
        auto routine = std::make_shared<Routine>(Routine{name, {}});
        for (const json& entry : entries) routine->moves.push_back(ReadMove(site, entry));
        routines[name] = routine;
    });
    return routines;
}

void AddSet(Object& to, const std::string& name, const json& blocks, const Routines& routines) {
    auto& set = to.AddChild(name).Add<CharacterAI_Set>();
    for (const json& block : blocks) {
        const auto routine = routines.find(block["AItime"]);
        if (routine == routines.end())
            throw std::runtime_error("there is no routine " + std::string(block["AItime"]));
        set.AItime.push_back({.BeginTimeE = ReadTime(block["BeginTimeE"]),
                              .EndTimeE = ReadTime(block["EndTimeE"]),
                              .AItime = routine->second});
    }
}

using enum CharacterRecord::Club;
// The name is the club's key under "ClubChair", the set is what follows "AISet_Club_" in its other
// key. They differ for two: Basket has "Baske", Sadou has "TeaCeremony".
constexpr struct {
    CharacterRecord::Club club;
    std::string_view name, set;
} kClubs[] = {{BaseBall, "BaseBall", "BaseBall"},
              {Basket, "Basket", "Baske"},
              {Rikujo, "Rikujo", "Rikujo"},
              {Swim, "Swim", "Swim"},
              {Ride, "Ride", "Ride"},
              {Book, "Book", "Book"},
              {Sadou, "Sadou", "TeaCeremony"},
              {Kyudo, "Kyudo", "Kyudo"},
              {StudentCouncil, "StudentCouncil", "StudentCouncil"}};

void FitClass(const TownSite& site, const std::string& name, const json& days,
              StudentManager::SchoolClass& its) {
    for (size_t day = 0; day < its.AISet.size(); ++day) its.AISet[day] = site.Day(days.at(day));
    its.GotoSchoolAI = site.Day("GotoSchool_" + name);
}

void FitSchool(const TownSite& site, const json& days, StudentManager& school) {
    for (size_t i = 0; i < std::size(kClasses); ++i)
        FitClass(site, kClasses[i], days.at("AISet" + std::string(kClasses[i])), school.Classes[i]);
    for (const auto& [club, name, set] : kClubs)
        school.AISet_Club[size_t(club)] = site.Day(days.at("AISet_Club_" + std::string(set)));
    school.AISet_AfterSchool_GotoHome = site.Day(days.at("AISet_AfterSchool_GotoHome"));
}

// Seats are taken by number from 0 up to kPupils - 1, and a missing one throws. The six classes
// share the one Classroom list in the order of kClasses: the seats of "1_2" come right after those
// of "1_1".
void FitChairs(const TownSite& site, const json& clubs, ChairManager& chairs) {
    const auto take = [&](ChairManager::List& list, const std::string& room) {
        for (size_t i = 0; i < StudentManager::kPupils; ++i) {
            list.emplace_back(site.Seat(room + "." + std::to_string(i)));
            list.back()->SitNearDefender = false; // somebody's, perhaps
        }
    };
    for (const std::string name : kClasses) take(chairs.Chairs[Room::Classroom], "class_" + name);
    for (const auto& [room, name] : {std::pair{Room::Ongaku, "ongaku"},
                                     {Room::Bijutsu, "bijutsu"},
                                     {Room::Rika, "rika"},
                                     {Room::Kateika, "kateika"},
                                     {Room::PC, "pc"},
                                     {Room::Tosyo, "tosyo"}})
        take(chairs.Chairs[room], name);
    // Goes through Chairs alone, so a chair that is listed only for a club keeps its own setting.
    for (const auto& [room, list] : chairs.Chairs)
        for (const Ref<SitObject>& chair : list) chair->CameraAhead = true; // to the teacher
    // The value is the room whose seats the club uses; a club without a key gets no chairs.
    for (const auto& each : kClubs)
        if (clubs.contains(each.name)) take(chairs.ClubChairs[each.club], clubs[each.name]);
}

} // namespace

// The order counts: the sets hold routines, so those are read first, and FitSchool finds the sets
// by name through site.Day, so "Timetables" must be filled by then.
void FitTimetables(const TownSite& site) {
    const json data = json::parse(ReadData(kFile));
    const Routines routines = ReadRoutines(site, data.at("routines"));
    Object& sets = site.scene.Add("Timetables");
    ForEach(data.at("sets"), "set", [&](const std::string& name, const json& blocks) {
        AddSet(sets, name, blocks, routines);
    });
    ForEach(data.at("GotoSchoolAI"), "way", [&](const std::string& name, const json& blocks) {
        AddSet(sets, "GotoSchool_" + name, blocks, routines);
    });
    Object& school = site.scene.Add("School");
    FitSchool(site, data.at("StudentManager"), school.Add<StudentManager>());
    FitChairs(site, data.at("ClubChair"), school.Add<ChairManager>());
}
