#include "core/clock/LessonNotices.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"

namespace {

struct Lesson {
    const char* name;
    Trophy::ID trophy;
    const char* room;
};
constexpr Lesson kCooking{"家庭科の授業", Trophy::ID::Jugyou_Kateika_Ankou, "room.kitchen"};
constexpr Lesson kJapanese{"国語の授業", Trophy::ID::Jugyou_Kokugo, "room.class"};
constexpr Lesson kComputers{"ＰＣの授業", Trophy::ID::Jugyou_PC, "room.computers"};
constexpr Lesson kEnglish{"英語の授業", Trophy::ID::Jugyou_Eigo, "room.class"};
constexpr Lesson kMarathon{"マラソンの授業", Trophy::ID::Jugyou_Taiiku_Marathon, "room.ground"};
constexpr Lesson kBallet{"バレエの授業", Trophy::ID::Jugyou_Taiiku_Ballet, "room.gym"};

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

const Period* BeginningAt(double time) {
    for (const Period& period : kPeriods)
        if (time >= period.from && time < period.from + period.toldFor) return &period;
    return nullptr;
}

} // namespace

void LessonNotices::Frame() {
    if (Game::Instance().time.Scale < 1) return;
    const int played = System().m_CharaNum;
    if (std::exchange(toldTo_, played) != played) told_.clear();
    const Period* period = BeginningAt(System().clock->GameTime());
    if (!period || played > 1) return;
    const Lesson& lesson = period->lessons[played];
    const auto* trophies = TrophyManager::Instance();
    if (trophies && trophies->MissionCheck(lesson.trophy)) return;
    if (!told_.insert(lesson.trophy).second) return;
    const int its = System().m_CharacterStatus->ClassRoom;
    const std::string room =
        Localize::FindKey(lesson.room, StudentManager::GetClassroomStringFromClassNum(its));
    System().messages->ShowEventNotice(Localize::FindEvent(lesson.name) + period->hours + "\n" +
                                       room);
}
