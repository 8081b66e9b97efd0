/*
 * Brings the player to the moments at which a trophy is due, and checks on both sides of them: not
 * yet won, then won. A test sets the hour, then clothes and place, and lets the game run before it
 * asks, because the triggers answer only as the game advances. Other tests read the notices,
 * reminders and help texts that tell players about the same lessons and events.
 */
#include "TownLife.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/messages/Messages.h"
#include "core/trophies/JetAoiTrophyTrigger.h"
#include "engine/Data.h"
#include "engine/Table.h"
#include "engine/ui/Panels.h"
#include "events/kit/TimedEvent.h"
#include "kit/characters/Health.h"
#include "npc/school/StudentManager.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/texts/Localize.h"
#include "vehicles/flight/Fly.h"

namespace {

class Trophies : public TownLifeTest {
protected:
    // A text that is missing and one that cannot be reached both give an empty string, so tests
    // can compare without looking for null.
    std::string Read(const char* name) {
        const auto* text = game.layers.Find<ui::Text>(name);
        return text && text->IsReachable() ? text->text : "";
    }
    // The last step may pass the given time a little, so callers should not rely on stopping
    // exactly there.
    void LiveUntil(double time) { // on a slow machine
        while (System().clock->GameTime() < time) game.Advance(0.2f);
    }
};

TEST_F(Trophies, WhoGoesToTheLessonOfTheNoticeAndSitsDownThereWinsItForGood) {
    game.JumpTo("Mon 08:36");
    Frames(2);
    EXPECT_NE(Read("notice").find("School at 8:40: Japanese Class\nRoom 1-1, 1st floor, right\n"),
              std::string::npos)
        << Read("notice");
    LiveUntil(At(8, 40) + 10);
    EXPECT_TRUE(Read("notice").ends_with("Japanese Class  8:40-9:30  Room 1-1, 1st floor, right"))
        << Read("notice");
    Put({95.6f, 0.8f, 98.8f}, 180); // before the door of 1-1
    Walk(1.5f);
    EXPECT_LT(System().m_Character->Position().z, 97);
    Sit& sit = *System().m_Character->Get<Sit>();
    // A seat in the neighbouring classroom comes first: sitting in a lesson's hour is not enough
    // when the room is the wrong one.
    SitObject& nextDoor = Seat("class_1_2.6");
    GoToSeat(nextDoor);
    TakeSeat(nextDoor);
    Live(4);
    EXPECT_TRUE(sit.isSat);
    EXPECT_FALSE(HasWon(Trophy::ID::Jugyou_Kokugo)) << "next door";
    // The player has to be on their feet again before walking to another seat.
    sit.StopAbility();
    Live(1);
    GoToSeat(Seat("class_1_1.7"));
    // Arriving at the right seat does not win it yet; only sitting down does.
    EXPECT_FALSE(HasWon(Trophy::ID::Jugyou_Kokugo));
    Press("Action");
    // Stops at the very frame of the win and gives one more for the message to appear, so that it
    // is read while it is still shown.
    for (int i = 0; i < 300 && !HasWon(Trophy::ID::Jugyou_Kokugo); ++i) Frames(1);
    Frames(1);
    EXPECT_EQ(Read("trophy won"), "Trophy [ Well Read ] Complete!");
    EXPECT_EQ(System().m_CharacterStatus->Intelligence, 2);

    // Saving has to keep this trophy without adding another, and loading must not pay the
    // intelligence out a second time.
    SaveAndLoad();
    EXPECT_TRUE(HasWon(Trophy::ID::Jugyou_Kokugo));
    EXPECT_FALSE(HasWon(Trophy::ID::Jugyou_Eigo));
    EXPECT_EQ(System().m_CharacterStatus->Intelligence, 2);
}

TEST_F(Trophies, WhoeverIsFoundInALessonHasToJoinItToWinIt) {
    using enum Trophy::ID;
    const struct {
        const char* when;
        std::vector<Trophy::ID> lessons;
    } kCases[] = {{"Mon 08:50", {Jugyou_Kokugo, SitMySeat}},
                  {"Mon 10:55", {Jugyou_Taiiku_Marathon}},
                  {"Mon 11:55", {Jugyou_Taiiku_Ballet}}};
    for (const auto& [when, lessons] : kCases) {
        // Plays as somebody else while the hour changes and then takes over the pupil, who is by
        // then already in the lesson. That is how one is found there without having gone.
        System().ChangeSelectCharacter(0, true);
        game.JumpTo(when);
        Live(2);
        System().ChangeSelectCharacter(1, true);
        Live(4);
        for (const Trophy::ID lesson : lessons) EXPECT_FALSE(HasWon(lesson)) << NameOf(lesson);
    }
    // Still in the last case, the ballet: a short walk of the player's own is what makes it count.
    Walk(0.3f);
    EXPECT_TRUE(HasWon(Jugyou_Taiiku_Ballet));
}

TEST_F(Trophies, WhoeverIsFoundInALessonHasWonItOnceTheBoardIsWritten) {
    System().ChangeSelectCharacter(0, true);
    game.JumpTo("Mon 08:41");
    Live(2);
    System().ChangeSelectCharacter(1, true);
    Live(4);
    EXPECT_FALSE(HasWon(Trophy::ID::Jugyou_Kokugo));
    // Nothing but time passes here. The pupil stays in the lesson from 8:41, has nothing after the
    // first seconds and has won by 8:54.
    LiveUntil(At(8, 54));
    EXPECT_TRUE(HasWon(Trophy::ID::Jugyou_Kokugo));
}

TEST_F(Trophies, PupilsAreToldWhereToGoInTheMorningAndWhatToWearForSports) {
    const Vec3 road = {80, 0, 38}, gym = {44, 0.5f, 150}, field = {120, 0, 260};
    const struct {
        int player;
        const char* when;
        Vec3 place;
        std::string_view cloth, told; // empty: nothing
    } kCases[] = {{1, "Mon 08:00", road, "", "Room 1-1, 1st floor, right"},
                  {0, "Tue 08:00", road, "", "Home economics room, 2nd floor, left"},
                  {0, "Sun 08:00", road, "", ""},
                  {2, "Tue 08:00", road, "", ""},
                  {1, "Tue 08:00", {95, 0.8f, 92}, "", ""}, // is there
                  {1, "Mon 12:00", gym, "", "Change into: Ballet Costume"},
                  {1, "Mon 12:00", gym, "Gym", "Girls' changing room, 1st floor, right"},
                  {1, "Mon 12:00", gym, "Ballet", "Join the dancers!"},
                  {1, "Mon 11:00", gym, "", ""}, // not hers
                  {1, "Mon 11:00", field, "", "Change into: Gym Clothes"}};
    for (const auto& [player, when, place, cloth, told] : kCases) {
        SCOPED_TRACE(testing::Message() << player << ' ' << when << ' ' << cloth);
        System().ChangeSelectCharacter(player, true);
        game.JumpTo(when);
        // No cloth means that the pupil keeps what the game gave them for that hour. Dressing
        // comes before Put, so that the reminder is read at the place of the case.
        if (!cloth.empty()) Dress(cloth), Click("close");
        Put(place, 0);
        Live(1);
        const std::string reminder = System().messages->Reminder();
        // This check carries the cases without a reminder, since an empty text is found in any
        // string and the next check then passes whatever is shown.
        EXPECT_EQ(reminder.empty(), told.empty()) << reminder;
        EXPECT_NE(reminder.find(told), std::string::npos) << reminder;
    }
}

// The lesson is announced one minute before it begins. Each case puts on certain clothes after the
// jump and says whether the notice should still ask for others.
TEST_F(Trophies, TheNoticeOfALessonAsksForClothesThatAreNotWornYet) {
    using enum Cloth;
    const struct {
        int player;
        const char *when, *hours;
        Cloth cloth;
        bool isAsked;
    } kCases[] = {{1, "Mon 10:39", "10:40-11:30", SeihukuA, true},
                  {1, "Mon 11:39", "11:40-12:30", Gym, true},
                  {0, "Mon 14:09", "14:10-15:00", Gym, true},
                  {1, "Tue 10:39", "10:40-11:30", Gym, false},
                  {1, "Tue 11:39", "11:40-12:30", Ballet, false},
                  {0, "Tue 13:09", "13:10-14:00", Gym, false},
                  {0, "Tue 14:09", "14:10-15:00", Ballet, false}};
    Put({80, 0, 38}, 0);
    for (const auto& [player, when, hours, cloth, isAsked] : kCases) {
        SCOPED_TRACE(testing::Message() << player << ' ' << when);
        System().ChangeSelectCharacter(player, true);
        game.JumpTo(when);
        CharacterBaseManager::Instance()->ChangeCloth(*System().m_Character, cloth);
        std::string notice;
        // An older notice may still be up, so this waits for the one with the right hours, up to
        // 600 frames. If it never comes, the checks below fail with the text that was there.
        for (int i = 0; i < 600 && notice.find(hours) == notice.npos; ++i) {
            Frames(1);
            notice = System().messages->Notice();
        }
        EXPECT_NE(notice.find("P.E."), notice.npos) << notice;
        EXPECT_EQ(notice.find("Change into") != notice.npos, isAsked) << notice;
        // The studio changes where the notice stands, and it takes a frame to be laid out. Its
        // lower edge must stay on the canvas, and the flag is cleared again for the next case.
        System().controls->inStudio = true;
        Frames(1);
        auto& text = *game.layers.Find<ui::Text>("notice");
        EXPECT_LE(text.Covers().max.y, text.Within<ui::Canvas>()->Area().max.y) << notice;
        System().controls->inStudio = false;
    }
}

// The ring of the class is as wide as the gymnasium.
TEST_F(Trophies, WhoeverJoinsTheBalletClassAnywhereDancesAlong) {
    game.JumpTo("Mon 11:57");
    // Kept to compare with later, because winning this one must also make the legs stronger.
    const int strength = System().m_CharacterStatus->LegStrength;
    Dress("Ballet");
    Click("close");
    Put({43.8f, 0.5f, 164}, 0); // between them and the door
    Live(1);
    // Being inside the ring is not enough as long as the player stands still; the walk below makes
    // the difference.
    EXPECT_FALSE(HasWon(Trophy::ID::Jugyou_Taiiku_Ballet));
    Walk(1.5f);
    EXPECT_LT(System().m_Character->Position().z, 169) << "among the first of them";
    EXPECT_TRUE(HasWon(Trophy::ID::Jugyou_Taiiku_Ballet));
    EXPECT_GT(System().m_CharacterStatus->LegStrength, strength);
}

TEST_F(Trophies, TheListAndTheHelpNameTheHoursOfTheEvents) {
    const auto events = game.world.FindAll<TimedEvent>(Among::All);
    EXPECT_FALSE(events.empty());
    for (const TimedEvent* event : events) {
        const TimedEvent::Plan& plan = event->ItsPlan();
        // Equal ends mean that the event has no hours of its own, so there is nothing that the
        // help could name.
        if (plan.hours.from == plan.hours.to) continue;
        EXPECT_TRUE(Localize::FindKey("help.9").find(plan.hours.Text()) != std::string::npos)
            << plan.title;
        if (plan.trophy == Trophy::ID::None) continue;
        const std::string how = Localize::FindKey(std::string(NameOf(plan.trophy)) + ".how");
        EXPECT_TRUE(how.find(plan.hours.Text()) != std::string::npos) << how;
    }
}

// Sitting down is enough in two of the rooms, while the computer has to be used as well. Each
// round ends with getting up, since the next one starts on foot.
TEST_F(Trophies, SomeSeatsAreWorthOne) {
    const struct {
        const char *when, *room;
        Trophy::ID trophy;
    } kSeats[] = {{"Mon 13:20", "kateika.", Trophy::ID::Jugyou_Kateika_Ankou},
                  {"Mon 14:20", "pc.", Trophy::ID::Jugyou_PC},
                  {"Mon 15:30", "teddy_in.", Trophy::ID::Yuenchi_Teddy}};
    Sit& sit = *System().m_Character->Get<Sit>();
    for (const auto& [when, id, trophy] : kSeats) {
        SCOPED_TRACE(id);
        game.JumpTo(when);
        EXPECT_FALSE(HasWon(trophy));
        SitDownIn(id);
        Live(3);
        if (trophy == Trophy::ID::Jugyou_PC) Press("Action");
        Live(2);
        EXPECT_TRUE(HasWon(trophy));
        sit.StopAbility();
        Live(1);
    }
}

TEST_F(Trophies, AllFurnitureOfTheHauntedHouseIsWorthOne) {
    for (const Trophy::ID trophy : {Trophy::ID::ObakeIsu, Trophy::ID::ObakeKagami,
                                    Trophy::ID::ObakeKanoke, Trophy::ID::ObakeMokuba}) {
        const std::string name(NameOf(trophy));
        SCOPED_TRACE(name);
        // The pieces are found by the name of their trophy, so the points of the town and the
        // trophies have to be named alike.
        Put(game.world.Find("Points")->Child(name)->Position() + Vec3{1.2f, 0, 0}, 180);
        Press("Action");
        Live(2);
        EXPECT_TRUE(HasWon(trophy));
        // A step backwards gets the player off the piece. If they stayed on it, the next press
        // would not begin with a player who is free.
        Walk(0.2f, -1);
        Live(1);
        EXPECT_FALSE(System().isCharacterSitting());
    }
}

// In clothes that the changing rooms of the school and of the pool have.
TEST_F(Trophies, SomeAreOnlyWonInTheRightClothes) {
    const auto dress = [&](std::string_view cloth) {
        Dress(cloth);
        Click("close");
        const Object& eye = *System().cameras->m_CameraController->object;
        // The camera has to look against the way the character faces: a product below -0.8 means
        // more than about 143 degrees between the two.
        EXPECT_LT(Dot(eye.Forward(), System().m_Character->Forward()), -0.8f) << "sees the face";
        EXPECT_GT(Distance(eye.Position(), System().m_Character->Position()), 1.5f);
    };
    game.JumpTo("Mon 09:00");
    // The same run is tried in ordinary clothes, then in gym clothes but flying, and only at last
    // properly. Each earlier try has to leave the trophy open, or the last would prove nothing.
    RunThrough("TrophyTrigger.marathon");
    EXPECT_FALSE(HasWon(Trophy::ID::Jugyou_Taiiku_Marathon));
    dress("Gym");
    Press("JetPack");
    // Ends the test if the flight did not start, because the next check would then be about an
    // ordinary run.
    ASSERT_TRUE(Player().Get<Fly>()->m_Active);
    RunThrough("TrophyTrigger.marathon");
    EXPECT_FALSE(HasWon(Trophy::ID::Jugyou_Taiiku_Marathon)) << "in flight";
    Press("JetPack");
    Put({122, 0.5f, 245}, 0);
    EXPECT_FALSE(HasWon(Trophy::ID::Jugyou_Taiiku_Marathon)) << "only steps onto the track";
    RunThrough("TrophyTrigger.marathon");
    EXPECT_TRUE(HasWon(Trophy::ID::Jugyou_Taiiku_Marathon));
    dress("Ballet");
    RunThrough("TrophyTrigger.ballet");
    EXPECT_TRUE(HasWon(Trophy::ID::Jugyou_Taiiku_Ballet));

    dress("Alice");
    Press("Small");
    Live(5);
    EXPECT_TRUE(HasWon(Trophy::ID::AliceSmall));
    // Brings the player back to size before the pool, where the following steps need them as
    // usual.
    Press("Big");
    Live(5);

    const auto changeAtPool = [&] {
        Put({69, 2, 152}, 90);
        Press("Action");
        EXPECT_TRUE(Wears(*System().m_Character, "Swim"));
    };
    changeAtPool();
    SaveAndLoad();
    EXPECT_TRUE(Wears(*System().m_Character, "Alice")) << "swimwear stays at the pool";
    // Loading has put the former clothes back on, so the swimwear is needed again before entering
    // the water.
    changeAtPool();
    Put({88, 2, 158}, 0);
    Live(1);
    EXPECT_TRUE(HasWon(Trophy::ID::Jugyou_Taiiku_Swim));
}

TEST_F(Trophies, AHundredKnockOutsInADayAreWorthOne) {
    int& count = SaveGameManager::Instance()->KillCnt;
    // Starts just below the mark: two knockouts make 99 and 100. The loop checks before each of
    // them, so neither 98 nor 99 may win it.
    count = 98;
    for (const size_t pupil : {0, 1}) {
        EXPECT_FALSE(HasWon(Trophy::ID::Kill_100over));
        Object& who = *StudentManager::Instance()->Pupils()[pupil];
        // The damage names the player as attacker, so that the knockout is one of theirs.
        who.Get<Health>()->Damage(
            {.amount = 1000, .position = who.Position(), .attacker = System().m_Character.Get()});
    }
    EXPECT_EQ(count, 100);
    EXPECT_TRUE(HasWon(Trophy::ID::Kill_100over));
}

TEST_F(Trophies, TheFastestRunnerIsNearForASecondOnly) {
    const Object& runner = *game.world.FindFirst<JetAoiTrophyTrigger>()->object;
    const auto isNear = [&] {
        return Distance(runner.Position(), System().m_Character->Position()) < 5;
    };
    Put({140, 0, 3.5f}, -90); // beside her way
    // Waits up to 1000 frames, about 33 seconds, for her to come within 5 m. The first moment of
    // nearness must not win it yet; that takes a little longer.
    for (int i = 0; i < 1000 && !isNear(); ++i) Frames(1);
    EXPECT_TRUE(isNear());
    EXPECT_FALSE(HasWon(Trophy::ID::JetAoiRun));
    Live(5);
    EXPECT_TRUE(HasWon(Trophy::ID::JetAoiRun));
}

TEST_F(Trophies, TheWaterwayIsWorthOneFromEndToEnd) {
    // All four are visited, but not in sequence. Going back for 2 and 1 after 3 completes the way
    // 4, 3, 2, 1, and only then is it won.
    Wade({4, 2, 3, 1});
    EXPECT_FALSE(HasWon(Trophy::ID::Suiro));
    Wade({2, 1});
    EXPECT_TRUE(HasWon(Trophy::ID::Suiro));
}

} // namespace
