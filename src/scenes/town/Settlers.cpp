/*
 * Turns members of the cast into people who stand in the town. CheckPlaces has to run first: it
 * mends or clears a member's home, post, day and slot in the cast itself, and the later steps rely
 * on that. The Settlers constructor then queues pointers to those who live here, and Settle takes
 * them off one by one until its time is up. SettleOne makes the character and gives it home, seat,
 * club chair, timetable and a place in StudentManager. The cast must not move in memory while
 * people are still waiting.
 */
#include "scenes/town/Settlers.h"

#include "actions/CharacterRespawner.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "core/population/Population.h"
#include "creator/CharaLook.h"
#include "npc/school/ChairManager.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Set.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/Content.h"
#include "scenes/town/TownSite.h"

#include <algorithm>
#include <ranges>

namespace {

constexpr float kLiesFor = 240; // seconds, an hour of the town's, of those whom others need

using Group = Ref<Object> Population::*;
using List = std::vector<Ref<Object>> StudentManager::*;

// Who settles, by the part of the slot before its number. A name ending in an underscore matches
// as a beginning; the others must match in full, so Farm doesn't take Farmer. Without a list,
// people join their group but no list of StudentManager.
constexpr struct Kind {
    std::string_view slots;
    Group group;
    List list = nullptr; // by which others find them
} kKinds[] = {
    {"Teacher_", &Population::CharacterTeachers, &StudentManager::Teachers},
    {"Clerks", &Population::CharacterClerks, &StudentManager::Clerks},
    {"Polices", &Population::CharacterPolices, &StudentManager::Polices},
    {"MobOthers", &Population::CharacterPasserby, &StudentManager::MobOthers},
    {"MobResources", &Population::CharacterPasserby, &StudentManager::MobResources},
    {"ScenePriest", &Population::CharacterPasserby},
    {"Farm", &Population::CharacterPasserby},
    {"Castle", &Population::CharacterPasserby},
    {"Kinder", &Population::CharacterPasserby},
    {"Fire", &Population::CharacterPasserby},
    {"KinkaiManager.host", &Population::CharacterPasserby},
    {"CatGod", &Population::CharacterPasserby},
    {"Giant", &Population::CharacterEnemy},
};

// Of those who are played, or come with the crowd, the herds and the traffic.
constexpr std::string_view kOfOthers[] = {"ChangeCharacter", "Mobs",       "AI_Yuhodo", "AI_Jutaku",
                                          "AI_Yuenchi",      "AI_Mizuumi", "Cat",       "Traffic"};

// Gets the slot cut at its first bracket or dot, so KinkaiManager.host passes here as
// KinkaiManager, while KindOf sees the longer name and lets its bearer settle.
bool IsOfEvent(std::string_view slot) {
    return slot.ends_with("Manager") || slot.starts_with("Event_");
}

// Who works without a stool behind a counter has a seat within sight of the post.
constexpr struct Rest {
    std::string_view post;
    const char* seat;
} kRests[] = {
    {"doctor", "Doctor's chair"},
    {"Nurse", "Nurse's seat"},
    {"Priest", "bench.-30,-201.1"},
    {"Informant", "bench.168,-9.1"},
    {"repair_shopkeeper", "Mechanic's seat"},
    {"Segway", "bench.36,213.1"},
    {"Yuenchi.staff[0]", "bench.-134,-16.2"},
    {"Yuenchi.staff[1]", "bench.-125,-88.2"},
    {"Yuenchi.staff[2]", "bench.-173,-104.1"},
    {"Farmer", "farm_in.0"},
    {"FarmWife", "farm_in.1"},
    {"Fireman", "Fireman's seat"},
    {"Play_0", "bench.-37,-84.1"},
    {"Play_2", "bench.-14,-78.1"},
};

bool IsPupil(const CastMember& who) {
    return who.record.ClassRoom > 0 && !PlayedNumber(who.record.ID);
}
bool IsTeacher(const CastMember& who) { return who.day.starts_with("Sensei"); }
bool IsOfKindergarten(const CastMember& who) { return who.post.starts_with("Kinder_"); }

// Who sells, heals or knows something, and has words for that, or wants something.
bool IsNeeded(const CastMember& who) {
    return !who.ownLine.empty() || who.Has("ChatLongSetting") || who.slot == "Giant";
}

// And goes nowhere: there is nobody at that post while the player is far away.
bool WaitsForThePlayer(const CastMember& who) {
    return !who.record.ClassRoom && who.day.empty() && who.slot != "Giant";
}

// "Clerks[4]" has the number 4.
std::optional<size_t> NumberIn(const std::string& slot) {
    // In the example the bracket is at 6 and the length is 9, so one character is read from place
    // 7. Without a bracket there is no number, and TakePlace then appends.
    const size_t bracket = slot.find('[');
    if (bracket == slot.npos || !slot.ends_with(']')) return {};
    return ReadNumber<size_t>(
        std::string_view(slot).substr(bracket + 1, slot.size() - bracket - 2));
}

// None for those who don't settle.
const Kind* KindOf(const std::string& slot) {
    const std::string_view name = std::string_view(slot).substr(0, slot.find('['));
    const auto found = std::ranges::find_if(kKinds, [&](const Kind& each) {
        return each.slots.ends_with('_') ? name.starts_with(each.slots) : name == each.slots;
    });
    return found == std::end(kKinds) ? nullptr : found;
}

// Pupils pass whatever their slot. For others a number must be below 100, since TakePlace
// stretches a list to fit it: Clerks[99] passes, Clerks[100] doesn't, and an unreadable number
// counts as 100.
bool HasSlot(const CastMember& who) {
    const auto isKnown = [](const std::string& slot) {
        constexpr size_t kMost = 100; // of a kind
        const std::string_view name = std::string_view(slot).substr(0, slot.find_first_of("[."));
        const bool hasNumber =
            slot.find('[') == slot.npos || NumberIn(slot).value_or(kMost) < kMost;
        return hasNumber &&
               (KindOf(slot) || IsOfEvent(name) || std::ranges::count(kOfOthers, name));
    };
    return IsPupil(who) || who.row->Find("slot", isKnown, who.slot);
}

bool LeadsToPost(const Object& day) {
    for (const auto& part : day.Get<CharacterAI_Set>()->AItime)
        for (const NextMove& move : part.AItime->moves)
            for (const Ref<Object>& point : move.PatrolPoint)
                if (point && point->name == "@post") return true;
    return false;
}

// Pupils whom no setting shows are on leave. To save memory, others stay away for the whole game.
bool LivesHere(const CastMember& who) {
    // CheckPlaces empties the slot of whoever has no place. Slots of events or of kOfOthers are
    // valid but have no Kind, so their bearers aren't queued. With MemorySave and 40 for
    // NumberOfStudents, a pupil with hiddenFrom 40 comes and one with 39 doesn't.
    if (who.slot.empty()) return false;
    if (!IsPupil(who)) return KindOf(who.slot);
    const Settings& chosen = SettingManager::Chosen();
    return who.hiddenFrom > 0 &&
           (!chosen.MemorySave || who.hiddenFrom >= int(chosen.NumberOfStudents));
}

// KindOf can't be null here or in TakePlace, because LivesHere lets through nobody but pupils and
// those with a Kind. The timetable makes a teacher, whatever the slot says.
Object& GroupOf(const CastMember& who) {
    const Population& groups = *Population::Instance();
    if (IsPupil(who)) return *(who.record.Sex == 1 ? groups.CharacterGirls : groups.CharacterBoys);
    return *(IsTeacher(who) ? groups.CharacterTeachers : groups.*KindOf(who.slot)->group);
}

const Object& StartOf(const TownSite& site, const CastMember& who) {
    return who.post.empty() ? site.Home(who.home) : site.Point(who.post);
}

// A numbered slot fixes the index: Clerks[4] in an empty list makes it five long, and 0 to 3 stay
// empty until their own people come, so readers must expect empty entries. A second person with
// the same index replaces the first in the list.
void TakePlace(Object& person, const CastMember& who) {
    StudentManager& school = *StudentManager::Instance();
    if (IsPupil(who)) {
        const auto place = *StudentManager::PlaceOf(who.record.ID);
        school.Classes[place.schoolClass].pupils[place.seat] = {person, who.hiddenFrom};
        return;
    }
    const List list = KindOf(who.slot)->list;
    if (!list) return;
    std::vector<Ref<Object>>& people = school.*list;
    const size_t place = NumberIn(who.slot).value_or(people.size());
    if (place >= people.size()) people.resize(place + 1);
    people[place] = person;
}

// Among those of its kind, by number.
template <class F> size_t PlaceAmong(const TownSite& site, const CastMember& who, F isSame) {
    // Counts the whole cast, those who stay away included, so a place doesn't depend on who has
    // already come. Teachers with the IDs 3, 8 and 12 get 0, 1 and 2.
    const std::vector<CastMember>& all = site.content.cast.All();
    return size_t(std::ranges::count_if(all, [&](const CastMember& other) {
        return other.record.ID < who.record.ID && isSame(other);
    }));
}

// Must run after GiveHome, which sets the same MySeat for those with a class. Later finds win: the
// staff seat, then a stool named after the whole slot, such as "Clerks[4] stool", then the rest
// that goes with the post.
void GiveSeat(const TownSite& site, Object& person, const CastMember& who) {
    Ref<SitObject>& own = person.Get<CharacterStatus>()->MySeat;
    if (IsTeacher(who)) {
        const size_t place = PlaceAmong(site, who, IsTeacher);
        if (const Object* seat = site.seats.Child("Staff_Seat_" + std::to_string(place)))
            own = seat->GetBelow<SitObject>(Among::All);
        else
            who.row->Tell("timetable", "has no seat left in the staff room");
    }
    if (const Object* stool = site.seats.Child(who.slot + " stool"))
        own = stool->GetBelow<SitObject>(Among::All);
    const auto rest = std::ranges::find(kRests, who.post, &Rest::post);
    if (rest != std::end(kRests)) own = site.Seat(rest->seat);
    if (own && !who.record.ClassRoom) own->Keeper = person;
}

// Who is in a club without chairs drops out at the look-up. With eight chairs, places 0 to 7 get
// one and the ninth member by ID goes without.
void GiveClubChair(const TownSite& site, Object& person, const CastMember& who) {
    const CharacterRecord::Club club = who.record.JoinedClub;
    const auto& chairs = ChairManager::Instance()->ClubChairs;
    const auto its = chairs.find(club);
    if (its == chairs.end()) return;
    const size_t place = PlaceAmong(
        site, who, [&](const CastMember& other) { return other.record.JoinedClub == club; });
    if (place < its->second.size())
        person.Add<ChairSelect>().ClubChair = its->second[place];
    else
        who.row->Tell("club", "has no chair left");
}

} // namespace

void GiveHome(const TownSite& site, Object& person, const CastMember& who) {
    auto& status = *person.Get<CharacterStatus>();
    if (!who.home.empty()) status.HomePoint = site.Home(who.home);
    if (!who.post.empty()) status.DefaultPoint = site.Point(who.post);
    if (who.record.ClassRoom)
        status.MySeat = ChairManager::Instance()->IDCheck(who.record.ID, Room::Classroom);
}

void GiveDay(const TownSite& site, Object& person, const CastMember& who) {
    // Without class or timetable no CharacterAI_Time is added at all. A pupil without a timetable
    // still gets one, with its set left unassigned here.
    if (!who.record.ClassRoom && who.day.empty()) return;
    auto& time = person.Add<CharacterAI_Time>();
    if (!who.day.empty()) time.m_CharacterAI_Set = site.Day(who.day);
    if (IsTeacher(who) || IsOfKindergarten(who)) time.OnSundays = site.Day("Sensei_Sunday");
}

void CheckPlaces(const TownSite& site) {
    const auto homeNamed = [&](const std::string& name) { return site.homes.Child(name); };
    const auto postNamed = [&](const std::string& name) { return site.points.Child(name); };
    const auto dayNamed = [&](const std::string& name) { return site.Days().Child(name); };
    for (CastMember& who : site.content.cast.All()) {
        const Table::Row& row = *who.row;
        const Object* const day = row.Find("timetable", dayNamed);
        if (!day) who.day.clear();
        // A home that is written but unknown becomes the first one, so at least one must exist. An
        // empty cell stays empty.
        if (!row.Find("home", homeNamed) && !row.Text("home").empty())
            who.home = site.homes.Children()[0]->name; // takes them in
        if (!row.Find("post", postNamed)) who.post.clear();
        // Played characters have had their names checked, but keep their slot in any case.
        if (PlayedNumber(who.record.ID)) continue;
        const bool settles = IsPupil(who) || KindOf(who.slot);
        // The row is asked, not the member, so a home replaced above still counts as filled. A
        // clerk with a home and no post stays, unless the timetable leads to @post. A post that is
        // written but unknown shuts out even those who don't settle.
        const char* const needs = day && LeadsToPost(*day) ? "post" : "home";
        const bool isLost =
            who.post.empty() && (!row.Text("post").empty() || (settles && !row.IsFilled(needs)));
        if (isLost || !HasSlot(who)) who.slot.clear();
    }
}

Settlers::Settlers(const TownSite& site) : site_(site) {
    // Reversed because SettleOne takes from the back, so the first of the cast comes first. The
    // memory settings count at this moment; later changes don't touch the queue.
    for (const CastMember& who : site.content.cast.All() | std::views::reverse)
        if (LivesHere(who)) waiting_.push_back(&who);
}

// Somebody must be waiting, as one is settled before the first check. The clock is read between
// people, so the last one may overrun the time.
void Settlers::Settle(std::chrono::milliseconds longest) {
    const auto end = std::chrono::steady_clock::now() + longest;
    do SettleOne();
    while (AreComing() && std::chrono::steady_clock::now() < end);
}

void Settlers::SettleOne() {
    const CastMember& who = *waiting_.back();
    waiting_.pop_back();
    const Object& start = StartOf(site_, who);
    Object& person = AddCharacter(GroupOf(who), who.objectName, start.Position(), start.Angles().y);
    if (auto* respawner = person.Get<CharacterRespawner>()) { // no animal falls
        respawner->m_RespawnTime = kLiesFor;
        respawner->UntilMorning = !IsNeeded(who);
    }
    person.Get<CharacterStatus>()->HideDistance = WaitsForThePlayer(who);
    GiveHome(site_, person, who);
    GiveSeat(site_, person, who);
    GiveClubChair(site_, person, who);
    GiveDay(site_, person, who);
    TakePlace(person, who);
    ForgetTemplate(who.objectName);            // there is only one of them
    if (IsPupil(who)) person.SetActive(false); // until school begins for its class
}
