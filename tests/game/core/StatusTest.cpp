/*
 * Opens the status window for a pupil and reads its lines by name: money, life, charms,
 * relationship, favourites and the next lesson. What is shown comes from the CharacterStatus of
 * the person, partly in relation to the played one, whose ID picks the entry in Likability. Tests
 * change these records before Show and close the window before the next round. Standing, which
 * turns liking into a bar, is tested without the window.
 */
#include "core/status/StatusManager.h"

#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/status/Standing.h"
#include "game/WithHud.h"
#include "kit/characters/Health.h"

namespace {

class StatusTest : public HudTest {
protected:
    StatusTest() { StatusManager::AddTo(*system.object); }

    void Show(CharacterStatus& who) {
        StatusManager::Instance()->ShowStatus(*who.object);
        Frames(2);
    }
    std::string RelationshipAt(int liking) {
        // The boy's liking for whoever is played, stored under that one's ID.
        boy.Likability[size_t(status.ID)] = int16_t(liking);
        Show(boy);
        const std::string word = Read("textRelationship");
        Click("close");
        return word;
    }

    CharacterStatus& boy = AddPerson(48);
};

TEST_F(StatusTest, ItTellsHowSomebodyFares) {
    boy.object->Add<Health>();
    boy.m_Health = boy.object->Get<Health>();
    // Life is cut to a whole number, not rounded: 37.9 is shown as 37.
    boy.m_Health->SetHealthAmount(37.9f);
    // Tens are the year and units the class, so 21 is read as 2-1.
    boy.ClassRoom = 21;
    boy.Money = 1200;
    boy.ArmStrength = 7.5f;
    boy.TimeCharmON = true;
    boy.TimeCharmRecoverUp = boy.TimeCharmBarrier = 1;
    Show(boy);
    constexpr struct {
        const char *name, *text;
    } kLines[] = {{"textName", "Itsuki Harukawa"},
                  {"textClassroom", "Class 2-1"},
                  {"textMoney", "￥1200"},
                  {"textLife", "37"},
                  {"textArmStrength", "7.5"},
                  {"textCharm", "[Healing up][Barrier against hits]"},
                  {"textLike", ""},
                  {"textHate", ""}};
    for (const auto& [name, text] : kLines) EXPECT_EQ(Read(name), text) << name;
}

TEST_F(StatusTest, LikingHasAWordAndThePlayerNeedsNone) {
    const auto word = [](const char* key) { return Localize::FindKey(key); };
    const std::string heart = ui::AsText(ui::Icon::Heart) + " ";
    // Values come in pairs on both sides of a limit: 70 and 69, 50 and 49, 1 and 0, -10 and -11.
    // The heart stands only before words for a liking above 0.
    EXPECT_EQ(RelationshipAt(70), heart + word("親友"));
    EXPECT_EQ(RelationshipAt(69), heart + "Best friend soon");
    EXPECT_EQ(RelationshipAt(50), heart + "Best friend soon");
    EXPECT_EQ(RelationshipAt(49), heart + word("友人"));
    EXPECT_EQ(RelationshipAt(1), heart + word("知り合い"));
    EXPECT_EQ(RelationshipAt(0), word("他人"));
    EXPECT_EQ(RelationshipAt(-10), word("ボコボコにしたい"));
    EXPECT_EQ(RelationshipAt(-11), word("殺したい"));
    EXPECT_EQ(RelationshipAt(-21), word("消したい"));
    Show(status);
    EXPECT_EQ(Read("textRelationship"), "");
}

TEST_F(StatusTest, TheBarGrowsTowardsTheNextFriendshipAndWithEachOffence) {
    const auto standingAt = [&](int liking) {
        boy.Likability[size_t(status.ID)] = int16_t(liking);
        return Standing::With(boy);
    };
    // The bar fills between two steps of friendship: 40 is halfway from 30 to 50, and at 50 it
    // starts again towards 70, where it stays full. Below 0 it grows by a fortieth per point, so
    // -10 gives 0.25, and -99 is held at 1.
    constexpr struct {
        int liking;
        float progress;
    } kCases[] = {{0, 0},  {30, 0},      {40, 0.5f},   {50, 0},     {60, 0.5f}, {70, 1},
                  {99, 1}, {-1, 0.025f}, {-10, 0.25f}, {-20, 0.5f}, {-99, 1}};
    for (const auto& [liking, progress] : kCases) {
        EXPECT_FLOAT_EQ(standingAt(liking).progress, progress) << liking;
        EXPECT_EQ(standingAt(liking).isCross, liking < 0) << liking;
    }
}

TEST_F(StatusTest, TheMostLikedHasTheNameThatThePlayerGave) {
    status.NameChange = true;
    status.Name = "Momo";
    // One point below the 70 that a favourite needs. For dislike a single point is enough, as the
    // -1 shows.
    boy.Likability[size_t(status.ID)] = 69;
    boy.Likability[3] = -1;
    Show(boy);
    EXPECT_EQ(Read("textLike"), "");
    EXPECT_NE(Read("textHate"), "");
    Click("close");
    boy.Likability[size_t(status.ID)] = 70;
    Show(boy);
    EXPECT_EQ(Read("textLike"), "Momo");
}

// Friends and charms come with the weeks.
TEST_F(StatusTest, AllThatCanBeToldOfAPupilHasRoom) {
    const auto idOf = [](std::string_view name) {
        for (int id = 1; id < SystemManager::MaxCharacter; ++id)
            if (StatusManager::GetPlayerNameFromIDnum(id) == name) return size_t(id);
        // Fails loudly if a name is not found, instead of letting the layout be tested with nobody
        // in it.
        throw std::runtime_error("nobody has that name");
    };
    // Long names in both lines and all four charms at once make the window as full as it gets
    // here, in either language.
    status.Likability[idOf("Tsumugi Kawarabayashi")] = 999;
    status.Likability[idOf("Midori Yakushimaruda")] = -999;
    status.TimeCharmON = true;
    status.TimeCharmRecoverUp = status.TimeCharmLikabilityUp = status.TimeCharmDamageDown =
        status.TimeCharmBarrier = 1;
    for (const char* language : {"English", "Japanese"}) {
        SCOPED_TRACE(language);
        Localize::Instance()->ChangeLanguage(language);
        Show(status);
        const ui::Rect close = game.layers.Find("close")->Area();
        EXPECT_GE(close.min.y, 0) << "beyond the edge";
        // Walks down the window: each fact has to begin at or below the end of the one before.
        float above = 0;
        for (const char* fact : {"textLike", "textHate", "textCharm", "nextLesson"}) {
            const ui::Rect area = game.layers.Find(fact)->Area();
            EXPECT_GE(area.min.y, above) << fact << " is written over another";
            above = area.max.y;
        }
        Click("close");
    }
}

TEST_F(StatusTest, ThePlayedPupilSeesTheNextLesson) {
    // A lesson that has just begun is still the one shown: at 9:45 it is that of 9:40. Before a
    // lesson it is the coming one, as at 14:05. After the last on day 5 it is Monday's first, and
    // the third character has none.
    constexpr struct {
        int played, day;
        double time;
        const char* lesson;
    } kCases[] = {{0, 0, At(7, 30), "8:40  Home Economics"},
                  {0, 1, At(9, 45), "9:40  Music Class"},
                  {0, 0, At(12, 35), "12:30  Lunch Break"},
                  {1, 1, At(14, 5), "14:10  Science Class"},
                  {1, 5, At(15), "15:00  Clubs"},
                  {1, 5, At(17), "8:40  Japanese Class"}, // of Monday
                  {2, 0, At(9), ""}};
    for (const auto& [played, day, time, lesson] : kCases) {
        SCOPED_TRACE(testing::Message() << played << " on day " << day);
        // Picks whose timetable is used. The same moment is then shown for the boy, who gets no
        // lesson as he is not the one played.
        system.m_CharaNum = played;
        system.clock->SetDay(day);
        game.clock.Seconds = time;
        Show(status);
        EXPECT_EQ(Read("nextLesson"), lesson);
        Click("close");
        Show(boy);
        EXPECT_EQ(Read("nextLesson"), "") << "somebody else's";
        Click("close");
    }
}

TEST_F(StatusTest, TimeStandsStillUntilItCloses) {
    Show(boy);
    // The open window stops time and takes the controls away, and closing it has to give back
    // both.
    EXPECT_EQ(game.time.Scale, 0);
    EXPECT_FALSE(system.controls->AreGiven());
    Click("close");
    EXPECT_EQ(game.time.Scale, 1);
    EXPECT_TRUE(system.controls->AreGiven() && !StatusManager::Instance()->IsOpen());
}

} // namespace
