#include "core/clock/LessonNotices.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

struct Lesson {
    const char* name;
    Trophy::ID trophy;
    const char* room; // none: the pupil's own
};
constexpr Lesson kCooking{"家庭科の授業", Trophy::ID::Jugyou_Kateika_Ankou, "room.kitchen"};
constexpr Lesson kJapanese{"国語の授業", Trophy::ID::Jugyou_Kokugo, nullptr};
constexpr Lesson kComputers{"ＰＣの授業", Trophy::ID::Jugyou_PC, "room.computers"};
constexpr Lesson kEnglish{"英語の授業", Trophy::ID::Jugyou_Eigo, nullptr};
constexpr Lesson kMarathon{"マラソンの授業", Trophy::ID::Jugyou_Taiiku_Marathon, "room.ground"};
constexpr Lesson kBallet{"バレエの授業", Trophy::ID::Jugyou_Taiiku_Ballet, "room.gym"};
constexpr Lesson kScience{"理科の授業", Trophy::ID::None, "room.science"};
constexpr Lesson kMusic{"音楽の授業", Trophy::ID::None, "room.music"};

constexpr struct Period {
    double from;
    const char* hours;
    Lesson lessons[2];   // the boy's and the girl's
    double toldFor = 30; // clock seconds
} kPeriods[] = {
    {At(8, 40), "\n8:40-9:30", {kCooking, kJapanese}},
    {At(9, 40), "\n9:40-10:30", {kComputers, kEnglish}},
    {At(10, 40), "\n10:40-11:30", {kJapanese, kMarathon}},
    {At(11, 40), "\n11:40-12:30", {kEnglish, kBallet}},
    {At(13, 10), "\n13:10-14:00", {kMarathon, kCooking}},
    {At(14, 10), "\n14:10-15:00", {kBallet, kComputers}, 600},
};

// In place of those, as the timetables of their classes say.
constexpr struct {
    int weekdays[2];
    double from;
    int player;
    Lesson lesson;
} kOtherLessons[] = {{{2, 5}, At(9, 40), 0, kMusic},
                     {{2, 5}, At(14, 10), 1, kScience},
                     {{3, 6}, At(14, 10), 1, kMusic}};

constexpr int kSunday = 0;
constexpr double kSchoolEnds = At(15);

const Period* BeginningAt(double time) {
    for (const Period& period : kPeriods)
        if (time >= period.from && time < period.from + period.toldFor) return &period;
    return nullptr;
}

const Lesson& LessonOf(const Period& period, int player, int weekday) {
    for (const auto& other : kOtherLessons)
        if (other.from == period.from && other.player == player &&
            std::ranges::count(other.weekdays, weekday))
            return other.lesson;
    return period.lessons[player];
}

bool HasTrophy(const Lesson& lesson) {
    const auto* trophies = TrophyManager::Instance();
    return trophies && trophies->MissionCheck(lesson.trophy);
}

std::string OwnRoom() {
    const int room = System().m_CharacterStatus->ClassRoom;
    const std::string floor = std::to_string(room / 10);
    return Localize::FindKey("room.class." + floor,
                             StudentManager::GetClassroomStringFromClassNum(room));
}

} // namespace

void LessonNotices::Tell(std::string notice) {
    System().messages->ShowEventNotice(notice);
    notices_.push_back(std::move(notice));
}

// Until they have found it, while there is school.
void LessonNotices::TellOwnRoom() {
    const TownClock& clock = *System().clock;
    if (clock.week() == kSunday || clock.GameTime() > kSchoolEnds) return;
    if (System().m_CharacterStatus->ClassRoom > 0 && !HasTrophy(kJapanese))
        Tell(Localize::FindKey("room.yours", OwnRoom()));
}

void LessonNotices::Frame() {
    if (Game::Instance().time.Scale < 1) return;
    const TownClock& clock = *System().clock;
    const int played = System().m_CharaNum;
    const bool isPupil = played <= 1;
    if (std::exchange(toldOn_, clock.day()) != clock.day()) {
        told_.clear();
        notices_.clear();
    }
    if (std::exchange(toldTo_, played) != played) {
        told_.clear();
        for (const std::string& others : std::exchange(notices_, {}))
            System().messages->TakeBack(others);
        if (isPupil) TellOwnRoom();
    }
    const Period* period = BeginningAt(clock.GameTime());
    if (!period || !isPupil || clock.week() == kSunday) return;
    const Lesson& lesson = LessonOf(*period, played, clock.week());
    if (HasTrophy(lesson) || !told_.insert(lesson.name).second) return;
    const std::string room = lesson.room ? Localize::FindKey(lesson.room) : OwnRoom();
    Tell(Localize::FindEvent(lesson.name) + period->hours + "\n" + room);
}
