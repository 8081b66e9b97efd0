/*
 * Feeds the channels through which the game speaks to the player and reads back the widgets that
 * show them. Short lines go to a box that keeps the last four, while notices queue and are shown
 * one at a time. Subtitles, system messages, trophies and rewards have places of their own. A text
 * reaches its widget only as frames pass, so a test adds something, lets time run with Live and
 * then reads. Pauses, open windows, settings and clock jumps are set between these steps to show
 * what waits, what is dropped and what goes on.
 */
#include "core/messages/Messages.h"

#include "core/canvas/Windows.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/hud/CollectionManager.h"
#include "core/menus/CanvasGameSettingManager.h"
#include "core/menus/Menus.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "core/trophies/CanvasTrophyMessageManager.h"
#include "game/WithHud.h"

namespace {

struct MessagesTest : HudTest {
    Messages& messages = *system.messages;
    // A shown notice starts with the mission icon and a space, so expected texts are built with
    // this prefix.
    const std::string flag = ui::AsText(ui::Icon::Mission) + " ";
};

TEST_F(MessagesTest, TheBoxShowsTheLastFourLinesUntilTheirTimeIsUp) {
    // Four lines of 3 seconds fill the 12 that the box stays. At 11.9 it still stands, and "a" has
    // been pushed out by the fifth line.
    for (const char* line : {"a", "b", "c", "d", "e"}) messages.MessageAdd(line, 3);
    Live(11.9f); // the fifth adds no time: twelve seconds are enough
    EXPECT_EQ(Read("messages"), "b\nc\nd\ne");
    // In the pause the remaining 0.1 seconds are not used up, however long it lasts. Once time
    // runs again, 0.2 seconds carry the box past its end.
    game.time.Scale = 0;
    Live(5);
    EXPECT_NE(Read("messages"), "");
    game.time.Scale = 1;
    Live(0.2f);
    EXPECT_EQ(Read("messages"), "");
    messages.MessageAdd("f", 3);
    Live(0.1f);
    // An emptied box still remembers its lines, so a new one brings the three before it back. Only
    // ForgetWords drops them.
    EXPECT_EQ(Read("messages"), "c\nd\ne\nf");
    messages.ForgetWords();
    messages.MessageAdd("g", 3);
    Live(0.1f);
    EXPECT_EQ(Read("messages"), "g") << "the others were for whom the player was before";
}

TEST_F(MessagesTest, WithFingersLongLinesStayBetweenTheCounterAndTheWheel) {
    constexpr float kWheel = 445; // higher than the stick to walk with
    CollectionManager::Instance()->Show("Robbers", 0, 7);
    game.layers.device = ui::Device::Touch;
    const std::string once = "The robbers have been seen between the market and the harbor. ",
                      twice = once + once;
    // A single sentence has 62 characters and a double one 124. The first case has four double
    // lines, the second mixes short and long. Older lines may give way to keep the box between its
    // two limits, but the newest has to remain.
    const std::string cases[][4] = {{twice + "1", twice + "2", twice + "3", twice + "4"},
                                    {"1", once + "2", once + "3", "4"}};
    for (const auto& all : cases) {
        for (const std::string& line : all) messages.MessageAdd(line, 9);
        Live(0.1f);
        const ui::Rect& lines = game.layers.Find("messages")->Area();
        // Here y grows downwards: the box begins below the counter's lower edge and ends above the
        // wheel.
        EXPECT_GT(lines.min.y, game.layers.Find("collected")->Area().max.y);
        EXPECT_LT(lines.max.y, kWheel);
        EXPECT_TRUE(Read("messages").ends_with("4")) << "the last ones count";
    }
}

TEST_F(MessagesTest, OfWhatComesWhileAMenuIsOpenTheLastIsShownAfterIt) {
    CanvasGameSettingManager::AddTo(game.world.Add("Menu"));
    system.menus->ShowGameSetting();
    for (const char* line : {"a", "b", "c"}) messages.MessageAdd(line, 9);
    // While the menu is open nothing enters the list. Afterwards only "c" appears, and for about 3
    // seconds instead of the 9 it was given: it is there at 2.9 and gone at 3.1.
    EXPECT_TRUE(messages.messtr.empty());
    system.menus->SettingBack();
    Live(2.9f);
    EXPECT_EQ(Read("messages"), "c");
    Live(0.2f);
    EXPECT_EQ(Read("messages"), "");
}

TEST_F(MessagesTest, TheStudioShowsWhatIsNewWhereItsPanelsLeaveRoom) {
    // In the studio the same call fills the notice and leaves the box empty. The 3 seconds given
    // still count.
    system.controls->inStudio = true;
    messages.MessageAdd("Sit down first", 3);
    Live(0.1f);
    EXPECT_EQ(Read("messages"), "");
    EXPECT_EQ(Read("notice"), flag + "Sit down first");
    Live(3);
    EXPECT_EQ(Read("notice"), "");
}

TEST_F(MessagesTest, BelowAPanelOfTheStudioALongNoticeIsWholeOnTheScreen) {
    system.controls->inStudio = true;
    messages.ShowEventNotice("School at 8:40: Home Economics, cooking\n"
                             "Home economics room, 2nd floor, left\nWhere it is: M");
    Live(0.1f);
    auto& notice = *game.layers.Find<ui::Text>("notice");
    // Compares the extent of the text with the canvas it stands on, so a notice that runs over the
    // lower edge fails.
    EXPECT_LE(notice.Covers().max.y, notice.Within<ui::Canvas>()->Area().max.y);
}

TEST_F(MessagesTest, NoticesFollowEachOtherAndLongerOnesStayLonger) {
    messages.ShowEventNotice("寿司屋開店！\n9:0"); // ten letters
    messages.ShowEventNotice("Rain");
    Live(3.9f);
    // A line break in a notice is shown as two spaces.
    EXPECT_EQ(Read("notice"), flag + "寿司屋開店！  9:0");
    // Looks at every frame of the next two seconds, because a gap between the two notices would be
    // missed by a single read at the end. At 5.9 seconds "Rain" is still there, at 6.2 it is gone.
    for (int frame = 0; frame < 100; ++frame) {
        Live(0.02f);
        ASSERT_NE(Read("notice"), "");
    }
    EXPECT_EQ(Read("notice"), flag + "Rain");
    Live(0.3f);
    EXPECT_EQ(Read("notice"), "");
}

TEST_F(MessagesTest, WhoSwitchesNoticesOffSeesNoneFromThenOn) {
    for (const char* event : {"Wedding", "Barbecue"}) messages.ShowEventNotice(event);
    Live(0.1f);
    // The first round removes the notice on show and the one waiting behind it. The second
    // switches notices on again and proves that neither was merely hidden.
    for (const bool areWanted : {false, true}) {
        settings.EventNotice = areWanted;
        Live(0.1f);
        EXPECT_EQ(Read("notice"), "") << "neither what showed nor what waited";
    }
}

TEST_F(MessagesTest, OnceHoursAreSkippedOnlyWhatStillHoldsIsTold) {
    Frames(1);
    // The second argument is how long the news holds on the town's clock: twelve hours, twenty
    // minutes, or for good.
    messages.ShowEventNotice("Wedding", At(12));
    messages.ShowEventNotice("Barbecue", At(0, 20));
    messages.ShowEventNotice("Friends", Messages::kForGood);
    system.clock->TimePlus();
    Live(0.1f);
    EXPECT_EQ(Read("notice"), flag + "Wedding") << "it goes on, a minute later";
    messages.MessageAdd("Police!", 9);
    messages.JimakuNewText("Halt!", 9);
    // Three jumps of ten minutes outlast the barbecue's twenty. They also clear the box and the
    // subtitle, whose 9 seconds have hardly begun.
    for (int i = 0; i < 3; ++i) system.clock->JumpBy(At(0, 10));
    Live(0.1f);
    EXPECT_EQ(Read("messages") + Read("subtitle"), "");
    EXPECT_EQ(Read("notice"), flag + "Friends") << "the first has been read, the second is over";
}

TEST_F(MessagesTest, OrdersAreInTheLanguageThatThePlayerReadsNow) {
    // Each line of the orders is a key that is looked up by itself. The text follows a change of
    // language without the orders being given again.
    messages.GiveOrders("menu.help\nmenu.save");
    Live(0.1f);
    const std::string before = Read("notice");
    Localize::Instance()->CurrentLanguage = "Japanese";
    Live(0.1f);
    EXPECT_NE(Read("notice"), before);
    EXPECT_EQ(Read("notice"),
              flag + Localize::FindKey("menu.help") + "  " + Localize::FindKey("menu.save"));
}

TEST_F(MessagesTest, AfterALongMissionOnlyWhatStillHoldsIsTold) {
    Frames(1);
    // Notices that come during orders wait until EndOrders. Five hours later the lesson's fifty
    // minutes are over, and so is "Goal!", which was given no time of its own. "Sushi" with twelve
    // hours and "Friends" are still told, in the order they came.
    messages.GiveOrders("Catch them!");
    messages.ShowEventNotice("Lesson", At(0, 50));
    messages.ShowEventNotice("Goal!");
    messages.ShowEventNotice("Sushi", At(12));
    messages.ShowEventNotice("Friends", Messages::kForGood);
    game.clock.Forward(At(5));
    messages.EndOrders();
    Live(0.1f);
    EXPECT_EQ(Read("notice"), flag + "Sushi");
    Live(3);
    EXPECT_EQ(Read("notice"), flag + "Friends");
    Live(3);
    EXPECT_EQ(Read("notice"), "");
}

TEST_F(MessagesTest, WhatIsNoLongerTrueMakesRoomForTheNext) {
    for (const char* notice : {"Class 2-1", "Rain", "Class 1-1"}) messages.ShowEventNotice(notice);
    Live(0.1f);
    // A notice is taken back by its text, whether it is on show, as the first is here, or still
    // waiting, as the last is.
    messages.TakeBack("Class 2-1");
    messages.TakeBack("Class 1-1");
    Live(0.1f);
    EXPECT_EQ(Read("notice"), flag + "Rain");
    Live(3);
    EXPECT_EQ(Read("notice"), "");
}

TEST_F(MessagesTest, ANoticeOfThePauseComesWhenTimeRunsButNoneThatIsNotWanted) {
    game.time.Scale = 0;
    // The setting is looked at when a notice arrives: "Snow" is lost for good, although notices
    // are on again before any could be shown. "Rain" waits for the pause to end.
    settings.EventNotice = false;
    messages.ShowEventNotice("Snow");
    settings.EventNotice = true;
    messages.ShowEventNotice("Rain");
    Live(5);
    EXPECT_EQ(Read("notice"), "");
    game.time.Scale = 1;
    Frames(1);
    EXPECT_EQ(Read("notice"), flag + "Rain");
}

TEST_F(MessagesTest, BehindAWindowNoticeAndBoxWaitEvenIfTimeRuns) {
    auto& window = game.layers.Add(CanvasOrder::Window, true);
    window.Add<ui::Panel>(ui::Place{.size = {0, 0}});
    messages.ShowEventNotice("Wedding");
    messages.MessageAdd("Got 200 yen!", 3);
    // A minute behind the window uses up none of the message's 3 seconds, since its time starts
    // only once it can be seen.
    Live(60);
    EXPECT_EQ(Read("messages"), "");
    window.Remove();
    Live(0.1f);
    EXPECT_EQ(Read("notice"), flag + "Wedding");
    EXPECT_EQ(Read("messages"), "Got 200 yen!");
    Live(4);
    EXPECT_EQ(Read("notice") + Read("messages"), "");
}

TEST_F(MessagesTest, ANewSubtitleHasItsOwnTime) {
    messages.JimakuNewText("Welcome!", 2);
    Live(1.5f);
    // The second subtitle replaces the first half a second before that one's end. It must stay its
    // full 3 seconds and not inherit the old end.
    messages.JimakuNewText("Tuna?", 3);
    Live(2.9f);
    EXPECT_EQ(Read("subtitle"), "Tuna?");
    Live(0.2f);
    EXPECT_EQ(Read("subtitle"), "");
}

TEST_F(MessagesTest, ANewSystemMessageHasItsOwnTimeWhichRunsInThePause) {
    game.time.Scale = 0;
    // The third argument adds the explanation about saving. The next message comes without it and
    // so takes it away.
    CanvasSystemMassageManager::Instance()->Show("Saving", 10, true);
    Live(2);
    EXPECT_EQ(Read("save explanation"), Localize::FindKey("save.info"));
    CanvasSystemMassageManager::Instance()->Show("Saved", 10);
    // By now 11.9 seconds have passed since the first message, more than its 10, but the second
    // counts from its own start, even at time scale 0.
    Live(9.9f);
    EXPECT_EQ(Read("system message"), "Saved");
    EXPECT_EQ(Read("save explanation"), "");
    Live(0.2f);
    EXPECT_EQ(Read("system message"), "");
}

TEST_F(MessagesTest, ASystemMessageStaysOverItsOwnWindowAndGivesWayToTheNext) {
    auto& message = *CanvasSystemMassageManager::Instance();
    // The window is open before the message comes, so the message shows over it and outlives it. A
    // question opened later hides the message.
    ui::Canvas* window = &game.layers.Add(CanvasOrder::Window, true);
    message.Show("Saving", 10);
    Live(1);
    EXPECT_EQ(Read("system message"), "Saving");
    window->Remove();
    Live(1);
    EXPECT_EQ(Read("system message"), "Saving");
    game.layers.Add(CanvasOrder::Question, true);
    Live(0.1f);
    EXPECT_EQ(Read("system message"), "");
}

TEST_F(MessagesTest, ASystemMessageStandsBelowANoticeOfManyLines) {
    messages.ShowEventNotice(
        "School\nRoom 1-1\nWhere\nWhen\nWith whom\nWhat to wear\nWhat to bring", 600);
    CanvasSystemMassageManager::Instance()->Show("Saved", 10);
    Live(0.2f);
    const ui::Widget &notice = *game.layers.Find("notice"),
                     &message = *game.layers.Find("system message");
    EXPECT_GT(message.Area().min.y, notice.Area().max.y);
}

TEST_F(MessagesTest, AWonTrophyCanBeReadBelowASystemMessage) {
    CanvasTrophyMessageManager::AddTo(game.world.Add("Trophy")).Show("Well read", 9);
    CanvasSystemMassageManager::Instance()->Show("Saved", 5, true);
    Live(0.2f);
    // Looks the widget up anew at each call, as its place changes once the message above it is
    // gone.
    const auto top = [&] { return game.layers.Find("trophy won")->Area().min.y; };
    const float below = top();
    EXPECT_GT(below, game.layers.Find("save explanation")->Area().max.y);
    // After 6.2 seconds the message with its 5 is over, while the trophy with its 9 still stands
    // and has moved up.
    Live(6);
    EXPECT_LT(top(), below) << "there is room again";
}

TEST_F(MessagesTest, ARewardStaysUntilItIsClosed) {
    messages.ItemGetMessageShow("A teddy");
    Live(30);
    EXPECT_EQ(Read("reward"), "A teddy");
    // Time nearly stops while the reward is open, and closing it has to bring the scale back to 1.
    EXPECT_LT(game.time.Scale, 0.1f);
    Click("done");
    EXPECT_FALSE(game.layers.IsWindowOpen());
    EXPECT_EQ(game.time.Scale, 1);
}

} // namespace
