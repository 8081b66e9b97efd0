#include "core/clock/LessonNotices.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/Timetable.h"
#include "core/messages/Messages.h"
#include "core/places/SchoolPlaces.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "persistence/texts/Localize.h"

namespace {

const Period* BeginningAt(double time) {
    for (const Period& period : kPeriods)
        if (time >= period.from && time < period.from + period.toldFor) return &period;
    return nullptr;
}

// Early enough to walk to the first lesson, whose own notice then finds this one gone.
bool IsLastCall(double time) { return time >= At(8, 20) && time < At(8, 30); }

bool HasTrophy(Trophy::ID trophy) {
    const auto* trophies = TrophyManager::Instance();
    return trophies && trophies->MissionCheck(trophy);
}

} // namespace

void LessonNotices::Tell(std::string notice, double until) {
    System().messages->ShowEventNotice(notice, until - System().clock->GameTime());
    notices_.push_back(std::move(notice));
}

// Until they have found it, while there is school.
void LessonNotices::TellOwnRoom() {
    const TownClock& clock = *System().clock;
    const double schoolEnds = std::rbegin(kPeriods)->End();
    if (!IsSchoolDay(clock.week()) || clock.GameTime() > schoolEnds) return;
    const SchoolPlace* own = OwnClassroom();
    if (own && !HasTrophy(Trophy::ID::Jugyou_Kokugo))
        Tell(Localize::FindKey("room.yours", own->NameAndWay()), schoolEnds);
}

void LessonNotices::Frame() {
    if (Game::Instance().time.Scale < 1) return;
    const TownClock& clock = *System().clock;
    const int played = System().m_CharaNum;
    const bool isPupil = IsPupil(played);
    if (std::exchange(toldOn_, clock.day()) != clock.day()) {
        told_.clear();
        notices_.clear();
    }
    const bool isNew = std::exchange(toldTo_, played) != played;
    const bool wasCalled = std::exchange(isCalled_, IsLastCall(clock.GameTime()));
    if (isNew) {
        told_.clear();
        for (const std::string& others : std::exchange(notices_, {}))
            System().messages->TakeBack(others);
    }
    const bool isMissed = isCalled_ && !wasCalled && !IsAtSchool(System().cPos);
    if (isPupil && (isNew || isMissed)) TellOwnRoom();
    const Period* period = BeginningAt(clock.GameTime());
    if (!period || !isPupil || !IsSchoolDay(clock.week())) return;
    const Subject& subject = SubjectIn(*period, played, clock.week());
    if (HasTrophy(subject.trophy) || !told_.insert(subject.name).second) return;
    Tell(subject.Name() + "\n" + period->hours + "\n" + subject.Room(), period->End());
}
