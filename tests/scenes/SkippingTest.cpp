// The player skips ahead by the button of the menu, and everybody is where the day has them.
#include "Town.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/clock/TownClock.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "persistence/settings/SettingManager.h"

namespace {

class SkippingTest : public TownTest {
protected:
    void SkipTo(double time) {
        Press("Setting");
        do Click("menu.time");
        while (!HasFailure() && std::abs(System().clock->GameTime() - time) > 30);
        Click("close");
    }
    // Who has another day's jobs, or is not at their desk though the lesson is given there?
    std::string Missing() const {
        const StudentManager& school = *StudentManager::Instance();
        std::string missing;
        for (const Object* pupil : school.Pupils()) {
            const auto& mind = *pupil->Get<CharacterAI>();
            const auto today = school.GetAI_School(*mind.m_CharacterStatus);
            const bool isToday = std::ranges::equal(mind.m_CharacterAI_Time->nextMove, today, {},
                                                    &NextMove::title, &NextMove::title);
            const bool isAtDesk =
                mind.m_Sit->isSat || mind.AItitle.find("Seat") == std::string::npos;
            if (!pupil->IsActive() || !isToday || !isAtDesk)
                missing += ' ' + pupil->name + " (" + mind.AItitle + ")";
        }
        return missing;
    }
};

TEST_F(SkippingTest, ThroughTheNightToAFullClass) {
    SkipTo(At(16));
    Live(5, 0.1f);
    SettingManager::Instance()->BoysON = false;
    SkipTo(At(8, 40));
    SettingManager::Instance()->BoysON = true;
    Live(25, 0.1f);
    EXPECT_EQ(Missing(), "");
    for (const Object* pupil : StudentManager::Instance()->Pupils()) {
        const auto& voice = *pupil->Get<ChatEvent>();
        EXPECT_EQ(voice.str_Aisatu, voice.str_AisatuBU) << "says goodbye in the morning";
    }
}

TEST_F(SkippingTest, TwiceAndNobodyWritesInTheAir) {
    for (const int hour : {16, 17}) SkipTo(At(hour));
    for (int i = 0; i < 100; ++i) {
        game.Advance(0.1f);
        for (const CharacterAI* mind : game.world.FindAll<CharacterAI>()) {
            const GenericAnime* anime = mind->m_GenericAnime.Get();
            const bool writes =
                anime && anime->m_Active && anime->GetUpperState().starts_with("desk");
            ASSERT_TRUE(!writes || mind->m_Sit->m_Active)
                << mind->object->name << ": " << mind->AItitle;
        }
    }
}

} // namespace
