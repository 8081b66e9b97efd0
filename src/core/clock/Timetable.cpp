/*
 * Answers which subject a pupil has in a period, where it is taught and what to wear. SubjectIn
 * looks through the exceptions before the plain table; NextLesson first lets NextSchoolDay find a
 * day with lessons left, then NextPeriod the period in it. Who is played comes from SystemManager,
 * and that number has to pass IsPupil before it indexes a table.
 */
#include "core/clock/Timetable.h"

#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/places/SchoolPlaces.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

constexpr int kSunday = 0;

constexpr Subject kCooking{"家庭科の授業", Trophy::ID::Jugyou_Kateika_Ankou, "kateika"};
constexpr Subject kJapanese{"国語の授業", Trophy::ID::Jugyou_Kokugo, nullptr};
constexpr Subject kComputers{"ＰＣの授業", Trophy::ID::Jugyou_PC, "pc"};
constexpr Subject kEnglish{"英語の授業", Trophy::ID::Jugyou_Eigo, nullptr};
constexpr Subject kMarathon{"マラソンの授業", Trophy::ID::Jugyou_Taiiku_Marathon, "SchoolGround",
                            &kGymClothes};
constexpr Subject kBallet{"バレエの授業", Trophy::ID::Jugyou_Taiiku_Ballet, "SchoolGym",
                          &kBalletCostume};
constexpr Subject kScience{"理科の授業", Trophy::ID::None, "rika"};
constexpr Subject kMusic{"音楽の授業", Trophy::ID::None, "ongaku"};

constexpr Subject kLunch{"お昼休み", Trophy::ID::None, nullptr};

// The row is the player's number, the column the period's place in kPeriods. A period added there
// needs a subject in both rows, or its name would be null.
constexpr Subject kSubjects[][std::size(kPeriods)] = {
    {kCooking, kComputers, kJapanese, kEnglish, kLunch, kMarathon, kBallet}, // the boy's
    {kJapanese, kEnglish, kMarathon, kBallet, kLunch, kCooking, kComputers}};

// In place of those, as the timetables of their classes say.
constexpr struct {
    int weekdays[2], player, period;
    // With Sunday as 0, the first row gives player 0 music on Tuesday and Friday at 9:40, in place
    // of computers.
    Subject subject;
} kOtherSubjects[] = {{{2, 5}, 0, 1, kMusic}, {{2, 5}, 1, 6, kScience}, {{3, 6}, 1, 6, kMusic}};

} // namespace

bool SportsWear::IsWornBy(const Object& pupil) const {
    return std::ranges::any_of(models, [&](auto model) { return Wears(pupil, model); });
}
std::string SportsWear::Name() const { return Localize::FindCloth(names[System().m_CharaNum]); }
std::string SportsWear::Request() const {
    constexpr const char* kRooms[] = {"change_boys", "change_girls"};
    return Localize::FindKey("lesson.wear", Name()) + "\n" +
           SchoolPlaceIn(kRooms[System().m_CharaNum]).NameAndWay();
}

std::string Subject::Name() const { return Localize::FindEvent(name); }
// A subject without a room is taught in the classroom of who is played, and that is null for
// anybody who is no pupil.
const SchoolPlace* Subject::Place() const { return room ? &SchoolPlaceIn(room) : OwnClassroom(); }
std::string Subject::Room() const {
    const SchoolPlace* place = Place();
    return place ? place->NameAndWay() : "";
}

bool IsPupil(int player) { return player >= 0 && player < int(std::size(kSubjects)); }
bool IsSchoolDay(int weekday) { return weekday != kSunday; }

bool IsLunchBreak() {
    const TownClock& clock = *System().clock;
    const double time = clock.GameTime();
    return IsSchoolDay(clock.week()) && time >= kLunchBreak.from && time < kLunchBreak.End();
}

const Subject& SubjectIn(const Period& period, int player, int weekday) {
    // The index comes from the address, so period has to be an element of kPeriods; a copy, or
    // kLunchBreak itself, would not do.
    const int index = int(&period - kPeriods);
    for (const auto& other : kOtherSubjects)
        if (other.period == index && other.player == player &&
            std::ranges::count(other.weekdays, weekday))
            return other.subject;
    return kSubjects[player][index];
}

const Period* SchoolDay::NextPeriod() const {
    // After the last period this is the end of the array, not null, and must not be read.
    return std::ranges::find_if(kPeriods,
                                [this](const Period& period) { return time < period.End(); });
}

SchoolDay NextSchoolDay(double ends) {
    SchoolDay day{System().clock->week(), System().clock->GameTime()};
    while (!IsSchoolDay(day.weekday) || day.time >= ends) day = {(day.weekday + 1) % 7, 0};
    return day;
}

const Subject* NextLesson() {
    const int played = System().m_CharaNum;
    if (!IsPupil(played)) return nullptr;
    // With the end of the last period as the limit, NextPeriod is sure to find one below.
    const SchoolDay day = NextSchoolDay(std::rbegin(kPeriods)->End());
    return &SubjectIn(*day.NextPeriod(), played, day.weekday);
}

const SchoolPlace* OwnClassroom() {
    return IsPupil(System().m_CharaNum) ? ClassroomNumbered(System().m_CharacterStatus->ClassRoom)
                                        : nullptr;
}
