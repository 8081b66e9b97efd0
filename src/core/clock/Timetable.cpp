#include "core/clock/Timetable.h"

#include "characters/CharacterStatus.h"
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
constexpr Subject kMarathon{"マラソンの授業", Trophy::ID::Jugyou_Taiiku_Marathon, "SchoolGround"};
constexpr Subject kBallet{"バレエの授業", Trophy::ID::Jugyou_Taiiku_Ballet, "SchoolGym"};
constexpr Subject kScience{"理科の授業", Trophy::ID::None, "rika"};
constexpr Subject kMusic{"音楽の授業", Trophy::ID::None, "ongaku"};

constexpr Subject kLunch{"お昼休み", Trophy::ID::None, nullptr};

constexpr Subject kSubjects[][std::size(kPeriods)] = {
    {kCooking, kComputers, kJapanese, kEnglish, kLunch, kMarathon, kBallet}, // the boy's
    {kJapanese, kEnglish, kMarathon, kBallet, kLunch, kCooking, kComputers}};

// In place of those, as the timetables of their classes say.
constexpr struct {
    int weekdays[2], player, period;
    Subject subject;
} kOtherSubjects[] = {{{2, 5}, 0, 1, kMusic}, {{2, 5}, 1, 6, kScience}, {{3, 6}, 1, 6, kMusic}};

} // namespace

std::string Subject::Name() const { return Localize::FindEvent(name); }
std::string Subject::Room() const {
    const SchoolPlace* place = room ? &SchoolPlaceIn(room) : OwnClassroom();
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
    const int index = int(&period - kPeriods);
    for (const auto& other : kOtherSubjects)
        if (other.period == index && other.player == player &&
            std::ranges::count(other.weekdays, weekday))
            return other.subject;
    return kSubjects[player][index];
}

const SchoolPlace* OwnClassroom() {
    return IsPupil(System().m_CharaNum) ? ClassroomNumbered(System().m_CharacterStatus->ClassRoom)
                                        : nullptr;
}
