// The dancing bears, from the first step onto their stage to the last bow.
#include "Town.h"
#include "characters/CharacterStatus.h"
#include "core/clock/TownClock.h"
#include "core/light/Lighting.h"
#include "core/menus/Menus.h"
#include "core/trophies/TrophyManager.h"
#include "engine/objects/World.h"
#include "events/teddies/Event_TeddyShowBegin.h"
#include "kit/characters/Health.h"

namespace {

// Walks the player onto the stage, lets the show run, kills bears by index and reads back the
// darkness, the bears in the world and the trophy. Beat works on the members list of the one show
// instance that the fixture refers to. StepOntoStage comes first, and time has to pass before the
// bears are counted or beaten.
class TeddyShowTest : public TownTest {
protected:
    static constexpr Vec3 kBenches{-103.5f, 7.9f, -64.5f}, kOutside{-140, 7.8f, -79};

    static bool IsDark() {
        const Lighting& lighting = *System().lighting;
        return lighting.LightChanged() && lighting.SpotLightShow &&
               lighting.SpotLightShow->IsActive();
    }
    void StepOntoStage() {
        Put(kBenches, 0);
        Walk(1.2f);
    }
    // Takes a half-open range: Beat(0, 2) kills members 0 and 1. The five frames let the show
    // notice the deaths before the next check.
    void Beat(size_t first, size_t last) {
        for (size_t i = first; i < last; ++i) show.teddys.members[i]->Get<Health>()->InstantDeath();
        Frames(5);
    }
    bool IsWon() const {
        return TrophyManager::Instance()->MissionCheck(Trophy::ID::Event_TeddyShowClear);
    }
    int Bears() const {
        int bears = 0;
        for (const CharacterStatus* who : game.world.FindAll<CharacterStatus>())
            bears += who->object->name.find("DanceShow") != std::string::npos;
        return bears;
    }

    Event_TeddyShowBegin& show = *Event_TeddyShowBegin::Instance();
};

TEST_F(TeddyShowTest, IsWonOnlyWhenAllPairsAreOutAndBeaten) {
    EXPECT_FALSE(IsDark());
    StepOntoStage();
    Live(3, 1 / 30.f);
    EXPECT_TRUE(IsDark());
    EXPECT_EQ(Bears(), 2);
    Beat(0, 2);
    EXPECT_FALSE(IsWon()) << "the others are still to come";
    Live(5, 1 / 30.f);
    EXPECT_EQ(Bears(), 8);
    // Member 7 is left alive, so seven beaten out of eight must not win yet.
    Beat(2, 7);
    EXPECT_FALSE(IsWon());
    Beat(7, 8);
    EXPECT_TRUE(IsWon());
    EXPECT_FALSE(IsDark());
    Put(kOutside, -90);
    EXPECT_EQ(Bears(), 0);
}

TEST_F(TeddyShowTest, GoesWithThePlayerAndBeginsAnew) {
    const std::function<void()> kLeave[] = {
        [&] { Put(kOutside, -90); },
        [&] { System().clock->JumpBy(At(1)); },
        [&] { System().menus->WarpHome(); },
        [&] {
            System().m_Character->Get<Health>()->InstantDeath();
            Live(12, 1 / 30.f);
            Click("down.wake");
            Live(3, 1 / 30.f);
        },
    };
    for (const auto& leave : kLeave) {
        SCOPED_TRACE(&leave - kLeave);
        StepOntoStage();
        // Equals the 3 + 5 of the first test, after which eight bears are out.
        Live(8, 1 / 30.f);
        EXPECT_EQ(Bears(), 8);
        leave();
        Frames(5);
        EXPECT_EQ(Bears(), 0);
        EXPECT_FALSE(IsDark());
        // IsDark is already false when one of its three conditions fails, so the spotlight is
        // checked by itself as well.
        EXPECT_FALSE(System().lighting->SpotLightShow->IsActive());
    }
    EXPECT_FALSE(IsWon());
}

} // namespace
