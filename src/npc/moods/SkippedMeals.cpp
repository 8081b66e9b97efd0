/*
 * Carries characters through a stretch of time that the clock is about to jump: for each it takes
 * the day's timetable, adds the hunger up to the end of each meal in it, then the meal, and at
 * last the hunger of what remains. The played character's timetable is fetched from the school,
 * the others' from their own component.
 */
#include "npc/moods/SkippedMeals.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "events/cooking/KateikaManager.h"
#include "npc/CharacterAI.h"
#include "npc/moods/Hunger.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Time.h"

#include <algorithm>

namespace {

constexpr double kGetsHungrier = 45; // seconds of the clock, by one
constexpr int kFull = 100;

// In the kitchen a class eats at the end of its lesson, and may be about it already.
bool EatsWhatItCooks(const CharacterAI& ai, const NextMove& job) {
    return job.actionMode == ActionMode::SitActionRandom &&
           RoomIn(job.title, Room::None) == Room::Kateika &&
           !KateikaManager::IsMealtimeAt(ai.object->Position());
}

// The cast drops the fraction: 100 seconds add 2.
void Live(CharacterStatus& who, double seconds) { who.AddHungry(int(seconds / kGetsHungrier)); }

void EatMeanwhile(CharacterAI& ai, const std::vector<NextMove>& day, double from, double to) {
    CharacterStatus& who = *ai.m_CharacterStatus;
    double last = from;
    for (const NextMove& job : day) {
        const double end = job.EndTimes.Getfloat();
        const bool isLunch = job.actionMode == ActionMode::SitEatRandom;
        // A meal counts by its end: one that ends exactly at `from` is past, one exactly at `to`
        // is still eaten.
        if (end <= last || end > to || !(isLunch || EatsWhatItCooks(ai, job))) continue;
        // Hunger comes before the meal, and `last` moves on: from 1000 to a meal's end at 1900
        // adds 20.
        Live(who, end - std::exchange(last, end));
        if (isLunch)
            who.AddHungry(-kFull);
        else
            Feed(who);
    }
    Live(who, to - last);
}

} // namespace

void EatMeanwhile(double seconds) {
    const double now = System().clock->GameTime(), then = now + seconds;
    const auto* school = StudentManager::Instance();
    for (CharacterAI* ai : Game::Instance().world.FindAll<CharacterAI>()) {
        if (!ai->m_CharacterStatus) continue;
        if (ai->IsPlayed() && school) // whose timetable rests
            EatMeanwhile(*ai, school->GetAI_School(*ai->m_CharacterStatus), now, then);
        else if (ai->m_CharacterAI_Time)
            EatMeanwhile(*ai, ai->m_CharacterAI_Time->nextMove, now, then);
    }
}
