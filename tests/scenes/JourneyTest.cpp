// Two evenings at the computer: a whole day is lived and saved on the first, and is there on the
// second.
#include "ReachScene.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/menus/Menus.h"
#include "core/trophies/TrophyManager.h"
#include "creator/CharaMakeManager.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Panels.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "scenes/Content.h"
#include "world/sound/SoundManager.h"

#include <set>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

// Kept as one constant because the first evening stores a copy of it and the second compares the
// loaded item with the whole of it.
const ItemSub kRiceBall{.Name = "Onigiri",
                        .type = ItemSub::Type::Eat,
                        .value = 120,
                        .objType = PropType::Onigiri,
                        .object = "Onigiri"};

// One run of the program upon a folder of saves. Its end is the end of the run, so a second
// Evening with the same folder stands for the next start; what lives in statics outlasts it and
// has to be cleared by hand.
struct Evening : Playing {
    explicit Evening(const fs::path& saves) : Playing({.saves = saves}) {
        game.scenes.Load("Title");
        Frames(3);
    }
    void Clicks(std::initializer_list<const char*> names) {
        for (const char* name : names) Click(name);
    }
    // The slot counts characters, not saves. Nothing is checked for null here, so the town has to
    // be loaded first.
    static CharacterStatus& Played(size_t slot) {
        return *System().ChangeCharacter[slot]->Get<CharacterStatus>();
    }

    Content content{game};
};

// What the player hears and reads meanwhile.
std::set<std::string> LiveADay(Evening& evening) {
    std::set<std::string> met;
    const double start = System().clock->GameTime();
    // Midnight alone does not end the day: once day() has left 0, the time must also have come
    // round to where it started. This counts on a clock that begins at day 0.
    while (System().clock->day() == 0 || System().clock->GameTime() < start) {
        // A look round every 30 frames, one second of play. A tune or notice that comes and goes
        // between two looks is not counted.
        evening.Frames(30);
        met.insert(SoundManager::Instance()->Bgm());
        if (evening.CanClick("notice"))
            met.insert(evening.game.layers.Find<ui::Text>("notice")->text);
    }
    return met;
}

// From the window's edge, say, or because the computer is switched off.
TEST(Journey, WhoeverIsDesignedAsTheProgramEndsIsThereAtTheNextStart) {
    // The process id keeps test programs that run side by side out of each other's folder.
    const std::string saves = testing::TempDir() + "design-" + std::to_string(getpid());
    CharaLook girl;
    {
        Evening first(saves);
        first.Clicks({"slot1", "title.creator"});
        ReachScene(first, "CharaMake");
        first.Clicks({"make.Hair", "offer13", "color13"});
        first.game.layers.Find<ui::TextField>("name")->Type("!");
        // Taken after the last change, so that the name with its "!" belongs to what must come
        // back.
        girl = CharaMakeManager::Instance()->Look();
        EXPECT_TRUE(girl.Cname.ends_with("!"));
        // The creator is still open and nothing in it has been confirmed: closing the program has
        // to keep the look by itself.
        Menus::CloseProgram();
        EXPECT_TRUE(first.game.hasQuit);
    }
    // The live looks are static and would survive into the second run; emptied, they cannot stand
    // in for what was written to the folder.
    CharaLooks::Live() = {};
    Evening second(saves);
    // No slot is clicked this time, so the look has to be found under the one chosen in the first
    // run.
    second.Click("title.creator");
    ReachScene(second, "CharaMake");
    EXPECT_EQ(CharaMakeManager::Instance()->Look(), girl);
    fs::remove_all(saves);
}

TEST(JourneySlow, ADayIsLivedSavedAndThereAtTheNextStart) {
    // The totals at the end shall count what this test logs, not what ran before it.
    ForgetLog();
    const fs::path saves = testing::TempDir() + "journey-" + std::to_string(getpid());
    int money = 0;
    {
        Evening first(saves);
        first.Clicks({"slot1", "title.new"});
        ReachScene(first, "velmaren");
        const std::set<std::string> met = LiveADay(first);
        EXPECT_EQ(first.game.clock.Text(), "Tue 07:21");
        for (const char* music : {"BGM_Morning", "BGM_Afternoon", "BGM_AfterSchool"})
            EXPECT_TRUE(met.contains(music)) << music;
        // Three tunes and 1 + 6 + 1 + 1 + 4 = 13 notices make 16. A set holds equal texts once, so
        // two lessons with the same notice would already break the sum, as would any new tune or
        // notice.
        EXPECT_EQ(met.size(), 3u + 1 + 6 + 1 + 1 + 4)
            << "and a notice for one's class, for each lesson, for lunch, for the sushi shop, and "
               "for "
               "what happens in the evening";

        System().MoneyAddPay(2500, true);
        // Noted between the pay of 2500 and the 1000 spent after saving: the second evening must
        // find this sum, neither the later one nor that of a new game.
        money = first.Played(1).Money;
        first.Played(1).items->push_back(std::make_shared<ItemSub>(kRiceBall));
        // Goes one way, from character 0 to character 1, and is read back the same way. The exact
        // 75 at the end counts on a liking that starts at 0.
        first.Played(0).AddLike(first.Played(1).ID, 75);
        TrophyManager::Instance()->MissionClear(Trophy::ID::Sushiya_Eat);

        first.Press("Setting");
        // Fps30limit is a switch that is on at first, so this click turns it off, as the second
        // evening expects.
        first.Clicks({"menu.settings", "set.screen", "Fps30limit", "close"});
        Localize::Instance()->CurrentLanguage = "Japanese";
        SoundManager::Instance()->volume.bgm = 0.25f;
        first.Frames(2);
        first.Clicks({"menu.save", "saveHere"});
        System().MoneyAddPay(-1000, true); // too late
        first.Press("Setting");
        first.Clicks({"menu.toTitle", "answer2"});
        ReachScene(first, "Title");
        first.Clicks({"title.quit", "answer2"});
        EXPECT_TRUE(first.game.hasQuit);
    }
    {
        // The first evening has been destroyed by now, so the two never run at once.
        Evening second(saves);
        second.Click("title.load");
        ReachScene(second, "velmaren");
        EXPECT_EQ(second.game.clock.Text(), "Tue 07:21");
        EXPECT_EQ(System().clock->day(), 1);
        EXPECT_EQ(second.Played(1).Money, money);
        ASSERT_EQ(second.Played(1).items.size(), 1u);
        EXPECT_EQ(*second.Played(1).items[0], kRiceBall);
        EXPECT_EQ(second.Played(0).LikingOf(second.Played(1).ID), 75);
        EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::Sushiya_Eat));
        // A trophy nobody has earned must stay open, or loading could pass by marking them all.
        EXPECT_FALSE(TrophyManager::Instance()->MissionCheck(Trophy::ID::Jugyou_PC));
        EXPECT_EQ(SettingManager::Chosen().Slot, 1);
        EXPECT_FALSE(SettingManager::Chosen().Fps30limit);
        EXPECT_TRUE(Localize::IsJapanese());
        EXPECT_EQ(SoundManager::Instance()->volume.bgm, 0.25f);
        EXPECT_FALSE(second.game.layers.IsWindowOpen());
    }
    // Covers both evenings, with their starts, loading and ends.
    EXPECT_EQ(LogTotal().errors, 0);
    EXPECT_EQ(LogTotal().warnings, 0);
    fs::remove_all(saves);
}

} // namespace
