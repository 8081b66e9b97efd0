// The town's own television: what it films, and that it films only for who watches.
#include "core/television/Television.h"
#include "Town.h"
#include "characters/CharacterStatus.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/television/AdsManager.h"
#include "engine/objects/World.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "npc/CharacterAI.h"

#include <set>

namespace {

// Takes the job at the repair shop, samples who is on the television until the adverts close, then
// checks the pay and that the filmed keepers are gone; a second test switches the television off
// from the settings menu. Both tests use Filming() to see that nothing is filmed once nobody
// watches.
class TelevisionTest : public TownTest {
protected:
    // The first character with this id decides: it counts as there while its LoopControl is off.
    // An id that nobody has gives false.
    bool IsKeeperThere(int id) {
        for (const CharacterStatus* each : game.world.FindAll<CharacterStatus>())
            if (each->ID == id) return !each->object->Get<CharacterAI>()->LoopControl;
        return false;
    }
};

} // namespace

TEST_F(TelevisionTest, ShowsLivingPlacesToWhoeverMindsTheRepairShop) {
    System().clock->JumpBy(At(8)); // shops are open by then
    Put({-5.9f, 0, 36}, -90);      // before the repair shop, far from those that are shown
    EXPECT_FALSE(game.visibility.Filming());
    Press("Talk");
    Click("アルバイト");
    Click("answer1");
    const int money = System().m_CharacterStatus->Money;
    Frames(2);
    game.layers.Push(ui::Key::Accept, ui::Device::Gamepad); // one press too many
    Frames(2);
    // Samples are 15 frames apart and can meet the same keeper twice; the set keeps one of each,
    // so its size counts different keepers.
    std::set<int> keepers;
    while (AdsManager::Instance()->IsOpen()) {
        Frames(15);
        const int keeper = Television::Instance()->Now().keeper;
        if (IsKeeperThere(keeper)) keepers.insert(keeper);
        EXPECT_EQ(game.time.Scale, 1);
        // Ends the test if the adverts never close, which would otherwise keep this loop running
        // forever.
        ASSERT_LT(game.time.Now, 90);
    }
    EXPECT_EQ(System().m_CharacterStatus->Money, money + 2500);
    EXPECT_GE(keepers.size(), 3u);
    Frames(60);
    EXPECT_FALSE(game.visibility.Filming());
    for (const int keeper : keepers) EXPECT_FALSE(IsKeeperThere(keeper)) << keeper;
    EXPECT_TRUE(System().controls->AreGiven());
}

TEST_F(TelevisionTest, StaysAwayFromTheMenuOnceItHasBeenSwitchedOffTwice) {
    // Filming must start again in the second round, so a single switch-off is not yet enough to
    // keep the television away.
    for (int i = 0; i < 2; ++i) {
        Press("Setting");
        Frames(10);
        EXPECT_TRUE(game.visibility.Filming());
        Click("tv.off");
        Frames(10);
        EXPECT_FALSE(CanClick("tv.banner"));
        EXPECT_FALSE(game.visibility.Filming());
        Click("close");
    }
    Press("Setting");
    EXPECT_FALSE(CanClick("tv.banner"));
}
