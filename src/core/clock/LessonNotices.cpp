/*
 * Keeps the played pupil informed about lessons, from Frame. A new day or another character first
 * clears what was told and takes the old notices back; then come the two reminders, and last the
 * notice of a lesson that is just beginning. told_ lets that one out once per subject, while
 * notices_ keeps the exact texts that TakeBack is given.
 */
#include "core/clock/LessonNotices.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/Timetable.h"
#include "core/messages/Messages.h"
#include "core/places/SchoolPlaces.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

constexpr double kUp = At(6); // whoever is still awake at night is not sent to school

const Period* BeginningAt(double time) {
    // The start counts, the end does not: with 30 seconds, the 8:40 lesson is found from 8:40:00
    // until just before 8:40:30.
    for (const Period& period : kPeriods)
        if (time >= period.from && time < period.from + period.toldFor) return &period;
    return nullptr;
}

bool HasTrophy(Trophy::ID trophy) {
    const auto* trophies = TrophyManager::Instance();
    return trophies && trophies->MissionCheck(trophy);
}

// For P.E., and where to get it; empty: they wear it.
std::string WhatToWear(const Subject& subject) {
    // Empty also stands for a subject that needs no special clothes, so RemindOfSports tests wear
    // itself before it uses this.
    const bool isDressed = !subject.wear || subject.wear->IsWornBy(*System().m_Character);
    return isDressed ? "" : "\n" + subject.wear->Request();
}

// Until they are in its room, on each morning of a day that has news for them.
void RemindOfFirstLesson(int played, int weekday) {
    const Period& first = kPeriods[0];
    const double time = System().clock->GameTime();
    if (time < kUp || time >= first.from) return;
    const Subject& subject = SubjectIn(first, played, weekday);
    const SchoolPlace* room = subject.Place();
    const bool hasNews = std::ranges::any_of(kPeriods, [&](const Period& period) {
        const Trophy::ID trophy = SubjectIn(period, played, weekday).trophy;
        return trophy != Trophy::ID::None && !HasTrophy(trophy);
    });
    if (hasNews && room && !IsPlayerIn(room->volume))
        System().messages->Remind(
            Localize::FindKey("room.yours", subject.Name() + "\n" + subject.Room()));
}

// Whoever has come to P.E. in other clothes, or only looks on, would wait there in vain.
void RemindOfSports(int played, int weekday) {
    const double time = System().clock->GameTime();
    for (const Period& period : kPeriods) {
        const Subject& subject = SubjectIn(period, played, weekday);
        if (time < period.from || time >= period.End() || !subject.wear ||
            HasTrophy(subject.trophy) || !IsPlayerIn(subject.room))
            continue;
        const std::string wear = WhatToWear(subject);
        System().messages->Remind(
            subject.Name() +
            (wear.empty() ? "\n" + Localize::FindKey(subject.wear->exercise) : wear));
    }
}

} // namespace

void LessonNotices::Tell(std::string notice, double until) {
    // A duration is wanted here, not an hour: at 8:40:10, a lesson until 9:30 leaves 2990 seconds.
    // The text is moved away only afterwards.
    System().messages->ShowEventNotice(notice, until - System().clock->GameTime());
    notices_.push_back(std::move(notice));
}

void LessonNotices::Frame() {
    if (!System().m_CharacterStatus || Game::Instance().time.Scale < 1) return;
    const TownClock& clock = *System().clock;
    const int played = System().m_CharaNum;
    const bool isPupil = IsPupil(played);
    const bool isNewDay = std::exchange(toldOn_, clock.day()) != clock.day();
    // Both exchanges run before the test; joined by || the second would be skipped on a new day
    // and toldTo_ would stay old.
    const bool isSomebodyElse = std::exchange(toldTo_, played) != played;
    if (isNewDay || isSomebodyElse) {
        told_.clear();
        for (const std::string& old : std::exchange(notices_, {})) System().messages->TakeBack(old);
    }
    // Only after the clearing, so that old notices also go on a Sunday or for somebody who is no
    // pupil.
    if (!isPupil || !IsSchoolDay(clock.week())) return;
    RemindOfFirstLesson(played, clock.week());
    RemindOfSports(played, clock.week());
    const Period* period = BeginningAt(clock.GameTime());
    if (!period) return;
    const Subject& subject = SubjectIn(*period, played, clock.week());
    // The trophy is asked first, so a subject enters told_ only when its notice really goes out.
    if (HasTrophy(subject.trophy) || !told_.insert(subject.name).second) return;
    Tell(subject.Name() + "  " + period->hours + "\n" + subject.Room() + WhatToWear(subject),
         period->End());
}
