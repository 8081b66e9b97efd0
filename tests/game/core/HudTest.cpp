/*
 * Checks what the player reads on the screen against the game state behind it. Most tests change
 * the state, run one frame so that the texts and bars catch up, and then read the controls by
 * name. The later tests turn to popularity, which adds up how much the others like the played
 * character and also feeds the friends line and the trophies.
 */
#include "characters/CharacterMarkers.h"
#include "core/clock/TownClock.h"
#include "core/hud/CanvasInfoManager.h"
#include "core/hud/CollectionManager.h"
#include "core/hud/Popularity.h"
#include "core/messages/Messages.h"
#include "game/WithHud.h"
#include "kit/characters/Health.h"

using ui::AsText, ui::Icon;

TEST_F(HudTest, TheCardTellsDayTimeAndMoneyInBothLanguages) {
    status.Money = 1'234'500;
    Frames(1);
    EXPECT_EQ(Read("day"), "Day 1  Monday");
    EXPECT_EQ(Read("time"), "07:21");
    EXPECT_EQ(Read("money"), "￥1234500");
    // The card has to follow even while time stands still. Day 1 is a Monday, so the jump to
    // Sunday must give day 7.
    game.time.Scale = 0;
    game.JumpTo("Sun 23:05");
    status.Money = -500;
    Localize::Instance()->CurrentLanguage = "Japanese";
    Frames(1);
    EXPECT_EQ(Read("day"), "7日目  日曜日");
    EXPECT_EQ(Read("time"), "23:05");
    EXPECT_EQ(Read("money"), "￥-500");
}

TEST_F(HudTest, BarsFollowTheOneWhoIsPlayed) {
    Health& health = player.Add<Health>([](Health& it) { it.m_MaxShield = 40; });
    // Of 40 shield 10 remain, which is 0.25. The next 60 use up those 10 and take 50 from life,
    // and a bar at 0.5 then fits a full life of 100.
    health.Damage({.amount = 30});
    Frames(1);
    EXPECT_FLOAT_EQ(game.layers.Find<ui::Bar>("shield")->value, 0.25f);
    health.Damage({.amount = 60});
    Frames(1);
    EXPECT_FLOAT_EQ(game.layers.Find<ui::Bar>("life")->value, 0.5f);
}

TEST_F(HudTest, ItMakesRoomForFingersAndGoesForCleanPictures) {
    const float top = game.layers.Find("face")->Area().min.y;
    game.layers.device = ui::Device::Touch;
    // Without a message its text would be empty in both rounds below, and the check after unhiding
    // would fail.
    system.messages->MessageAdd("Hello", 3);
    Frames(1);
    EXPECT_GT(game.layers.Find("face")->Area().min.y, top + 100);
    for (const bool isHidden : {true, false}) {
        settings.HideUIFlag = isHidden;
        Frames(1);
        for (const char* name : {"time", "friends", "messages"})
            EXPECT_EQ(Read(name).empty(), isHidden) << name;
    }
}

TEST_F(HudTest, TheBusyMarkComesWithSkippedTimeAndGoesByItself) {
    EXPECT_EQ(Read("processing"), "");
    system.clock->NextTime();
    // The mark lasts about 3 s: it is still there at 2.9 s and gone at 3.1 s.
    Live(2.9f);
    EXPECT_EQ(Read("processing"), "Getting ready...");
    Live(0.2f);
    EXPECT_EQ(Read("processing"), "");
}

TEST_F(HudTest, ACollectionShakesItsNumberFromTheSecondTimeOn) {
    CollectionManager& collection = *CollectionManager::Instance();
    for (const int number : {0, 1}) {
        collection.Show("Robbers", number, 12);
        Frames(1);
        EXPECT_EQ(Read("collection") + Read("collected") + Read("to collect"),
                  "Robbers" + std::to_string(number) + "/12");
        // The first showing, with 0, leaves the number at its normal size; the step to 1 enlarges
        // it.
        EXPECT_EQ(game.layers.Find("collected")->scale > 1, number == 1);
    }
    Localize::Instance()->CurrentLanguage = "Japanese";
    // The shown name must change language by itself, with no second call of Show.
    Frames(1);
    EXPECT_EQ(Read("collection"), "強盗");
    collection.Hide();
    EXPECT_EQ(Read("collection"), "");
}

TEST_F(HudTest, BestFriendsStopBlushingWhenThePlayerWantsNoBlushes) {
    CharacterStatus &best = AddPerson(1), &friend_ = AddPerson(2);
    // Likability is indexed by the ID of the one who is liked, here the player's 8. A best friend
    // starts at 70, so 69 just misses it.
    best.Likability[8] = 70;
    friend_.Likability[8] = 69;
    for (CharacterStatus* one : {&best, &friend_}) {
        one->Headtrm = one->object->AddChild("head");
        one->Headtrm->AddChild("blush").Add<BlushFace>();
    }
    EXPECT_EQ(system.popularity->GetBestFriendsCnt(true), 1);
    system.popularity->RemoveBestFriendsBlush();
    Frames(1);
    EXPECT_FALSE(best.object->GetBelow<BlushFace>());
    EXPECT_TRUE(friend_.object->GetBelow<BlushFace>());
    best.object->DestroyNow();
    system.popularity->PopCalcDelete();
    EXPECT_TRUE(system.popularity->BestFriendObj.empty());
}

TEST_F(HudTest, FriendsAreCountedByHowMuchTheyLikeTheOneWhoIsPlayed) {
    // IDs 2 and 3 are friends, 4 and 48 best friends. The second 4 counts no more, and neither the
    // player's own 8 nor -1 counts at all. The sum 29 + 30 + 69 + 70 + 801 = 999 is shown in
    // tenths as 99.9.
    const std::pair<int, int16_t> kLikings[] = {{1, 29}, {2, 30},  {3, 69},   {4, 70},
                                                {4, 70}, {8, 999}, {-1, 999}, {48, 801}};
    CharacterStatus* last = nullptr;
    for (const auto& [id, liking] : kLikings) (last = &AddPerson(id))->Likability[8] = liking;
    system.popularity->PopCalcBegin();
    Frames(1);
    EXPECT_EQ(Read("friends"), AsText(Icon::People) + " 2   " + AsText(Icon::Hug) + " 2   " +
                                   AsText(Icon::Star) + " 99.9   ");
    EXPECT_FALSE(TrophyManager::Instance()->MissionCheck(Trophy::ID::LikePlus100));

    // One more point makes 1000, which is 100.0 and just enough for the trophy.
    last->AddLike(status.ID, 1);
    Frames(1);
    EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::LikePlus100));

    status.Likability[48] = -999;
    AddPerson(5).Likability[48] = -2;
    // Now 48 is played, so the likings at index 48 count: -999 - 2 = -1001 gives -100.1, past -100
    // but far from -500.
    system.m_CharacterStatus = last;
    Frames(1);
    EXPECT_FLOAT_EQ(system.popularity->PopLike, -100.1f);
    EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::LikeMinus100));
    EXPECT_FALSE(TrophyManager::Instance()->MissionCheck(Trophy::ID::LikeMinus500));
}
