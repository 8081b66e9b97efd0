// What class 2-2 plays with the player on the school's field.
#include "Guide.h"
#include "Town.h"
#include "actions/CharacterRespawner.h"
#include "actions/Sit.h"
#include "core/clock/TownClock.h"
#include "core/hud/CanvasScore.h"
#include "core/messages/Messages.h"
#include "engine/navigation/NavAgent.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "events/field/OodamaManager.h"
#include "events/field/SyogaibutuManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/school/StudentManager.h"
#include "persistence/saves/SavedGame.h"
#include "vehicles/segway/SegwayController.h"
#include "vehicles/segway/SegwayRide.h"

namespace {

// Each test starts on a Monday at 16:00, with the segway course and the ball game reached through
// their managers. Begin walks the player into a game, and moving them to kAway ends it.
class FieldGamesTest : public TownTest {
protected:
    static constexpr Vec3 kBesideSegway{26, 0, 218}, kBesideBall{123, 0, 262}, kAway{60, 0, 120};

    FieldGamesTest() { game.JumpTo("Mon 16:00"), Frames(5); }

    // Of class 2-2, who do nothing but play.
    static int Players() {
        // Takes an interrupted pupil as one who plays, so 0 means that all have gone back to their
        // day. Places in the class without an object are passed over.
        int players = 0;
        for (const auto& pupil : StudentManager::Instance()->Classes[3].pupils)
            players += pupil.object && IsInterrupted(*pupil.object->Get<CharacterAI>());
        return players;
    }
    // Put sets the player down beside the start and the short walk takes them into it, since a
    // game begins when someone enters.
    void Begin(Vec3 beside, float yaw) {
        Put(beside, yaw);
        Walk(0.9f);
    }
    bool Rides() const { return System().m_Character->Get<SegwayRide>()->m_Active; }
    // Turns the camera and pushes forward, as a player would: a way along +x gives a yaw of 90,
    // along +z one of 0. The axis stays pushed until a test sets it back to 0.
    void Steer(Vec3 way) {
        System().cameras->m_CameraController->Yaw = std::atan2(way.x, way.z) * 180 / kPi;
        game.input.SetAxis("Vertical", 1);
        Frames(1);
    }
    // Level leaves out the height, so distances to a goal are measured along the ground.
    static Vec3 WayTo(Vec3 goal) { return Level(goal - System().m_Character->Position()); }
    // Whoever is thrown off walks back, and gets on again.
    bool RideTo(Vec3 goal, float within) {
        // Gives up after 1800 frames, a minute at 30 frames a second; the result then tells that
        // the goal was not reached.
        for (int i = 0; i < 30 * 60 && Length(WayTo(goal)) > within; ++i) {
            const Vec3 segway = WayTo(course.Segway->Position());
            Steer(Rides() ? WayTo(goal) : segway);
            // Mounts again once within a metre of the segway; until then Steer has been heading
            // for it instead of the goal.
            if (!Rides() && Length(segway) < 1) Press("Action");
        }
        return Length(WayTo(goal)) <= within;
    }

    SyogaibutuManager& course = *SyogaibutuManager::Instance();
    OodamaManager& ball = *OodamaManager::Instance();
};

TEST_F(FieldGamesTest, TheCourseIsRiddenArchByArchPastBombsAndMines) {
    EXPECT_FALSE(course.Baria[0]->IsActive()) << "nobody is on the field";
    Begin(kBesideSegway, 90);
    ASSERT_TRUE(course.isOn);
    EXPECT_GE(Players(), 8);
    Press("Action");
    Frames(10);
    ASSERT_TRUE(Rides());
    for (size_t i = 0; i < course.CheckPoint.size(); ++i) {
        SCOPED_TRACE(i);
        EXPECT_EQ(course.Checked, int(i));
        // Just the arch that comes next may show.
        for (size_t k = 0; k < course.CheckPoint.size(); ++k)
            EXPECT_EQ(course.CheckPoint[k]->IsActive(), k == i) << k;
        // Past the barrier, on the side without a mine.
        const Vec3 barrier = course.Baria[i]->Position(), mine = course.Jirai[i]->Position();
        // Mirrors the mine at the barrier: with the barrier at x = 10 and the mine at 12, the goal
        // is 8. The first arch is ridden to directly.
        EXPECT_TRUE(i == 0 || RideTo(barrier * 2 - mine, 0.7f));
        EXPECT_TRUE(RideTo(course.CheckPoint[i]->Position(), 0.3f));
        Frames(3);
    }
    game.input.SetAxis("Vertical", 0);
    EXPECT_TRUE(course.Goaled);
    EXPECT_GT(course.BestTime, 60);
    EXPECT_LT(course.BestTime, 150);
    SavedGame saved;
    course.Save(saved);
    // Sets the time to 0 before loading, so that the old value can only come back out of the save.
    const float best = std::exchange(course.BestTime, 0);
    course.Load(saved);
    EXPECT_EQ(course.BestTime, best);
    Live(12, 1 / 30.f);
    EXPECT_EQ(Players(), 0);
    EXPECT_TRUE(course.StartTrigger->IsActive()) << "can be ridden again";
}

TEST_F(FieldGamesTest, MinesThrowTheRiderOff) {
    Begin(kBesideSegway, 90);
    Press("Action");
    Frames(10);
    ASSERT_TRUE(Rides());
    const Ref<Object> mine = course.Jirai[0];
    // Rides straight at the mine for at most 20 seconds, until it has gone off and is switched
    // off.
    for (int i = 0; i < 600 && mine->IsActive(); ++i) Steer(WayTo(mine->Position()));
    game.input.SetAxis("Vertical", 0);
    Frames(5);
    EXPECT_FALSE(mine->IsActive());
    EXPECT_FALSE(Rides());
    EXPECT_FALSE(course.CheckPoint[0]->IsActive()) << "shows for riders";
    EXPECT_TRUE(System().m_Character->Get<Health>()->IsAlive());
}

TEST_F(FieldGamesTest, ThePlayerScoresAndTheGameGoesOnUntilTheyLeave) {
    const auto& pupil = *StudentManager::Instance()->Classes[3].pupils[1].object->Get<NavAgent>();
    // Read before the game begins, because pupils run faster while they play and must be back at
    // this pace afterwards.
    const float pace = pupil.Speed;
    Begin(kBesideBall, 0);
    ASSERT_TRUE(ball.isOn);
    EXPECT_GE(Players(), 8);
    const auto& score = CanvasScore::Instance()->m_CanvasScoreText;
    EXPECT_EQ(score, "0 - 0");
    for (int goal = 1; goal <= 2; ++goal) {
        // The ball lies 1.5 metres in front of the goal and the player stands 3.4 metres in front
        // of it, so walking towards the goal pushes the ball in.
        ball.Ball->object->SetPosition(ball.Goals[0]->ToWorld({0, 0.6f, 1.5f}));
        ball.Ball->SetVelocity({});
        Put(ball.Goals[0]->ToWorld({0, 0, 3.4f}), -90);
        Walk(2.5f);
        // Adds both scores, so the check holds whichever side is credited.
        EXPECT_EQ(ball.scoreA + ball.scoreB, goal) << score;
        // Long enough for the next kick-off, which clears Goaled and puts the player back at their
        // starting point.
        Live(5, 1 / 30.f);
        EXPECT_FALSE(ball.Goaled);
        EXPECT_LT(Distance(System().m_Character->Position(), ball.StartPoint[0]->Position()), 3);
    }
    Put(kAway, 0);
    Frames(5);
    EXPECT_EQ(pupil.Speed, pace) << "hurries no more";
    EXPECT_FALSE(ball.isOn);
    EXPECT_EQ(Players(), 0);
    EXPECT_FALSE(CanClick("score"));
    EXPECT_FALSE(ball.Ball->object->IsActive());
}

TEST_F(FieldGamesTest, WhoeverIsDownAtTheNextKickOffGoesOnWithTheirDayOnceUp) {
    auto& pupil = *StudentManager::Instance()->Classes[3].pupils[1].object->Get<CharacterAI>();
    const float pace = pupil.m_Agent->Speed;
    Begin(kBesideBall, 0);
    ASSERT_TRUE(IsInterrupted(pupil));
    Frames(30);
    // The pupil is down before the goal is called, so the kick-off that follows has to go on
    // without them.
    pupil.m_Health->Damage({.amount = 1000, .position = pupil.object->Position()});
    ball.Goal(OodamaManager::B);
    Live(6, 1 / 30.f);
    ASSERT_TRUE(ball.isOn && !ball.Goaled && !pupil.IsAlive());
    // The game ends while the pupil is still down. Only afterwards do they get up, and they must
    // then find their old pace and their own day again.
    Put(kAway, 0);
    pupil.object->Get<CharacterRespawner>()->SpawnThere();
    Live(10, 1 / 30.f);
    EXPECT_FALSE(IsInterrupted(pupil));
    EXPECT_EQ(pupil.m_Agent->Speed, pace);
}

TEST_F(FieldGamesTest, NoKickOffFetchesWhoeverHasLeftThePitch) {
    constexpr Vec3 kBesideCourse{60, 0, 225}; // on the same field
    Begin(kBesideBall, 0);
    ASSERT_TRUE(ball.isOn);
    // About 73 metres from where the game was entered. That counts as having left, so the game
    // ends and the kick-off leaves the player where they are.
    Put(kBesideCourse, 0);
    ball.Goal(OodamaManager::B);
    Live(6, 1 / 30.f);
    EXPECT_LT(Distance(System().m_Character->Position(), kBesideCourse), 3);
    EXPECT_EQ(Players(), 0);
    EXPECT_TRUE(ball.StartTrigger->IsActive()) << "can be played again";
}

TEST_F(FieldGamesTest, NoKickOffFetchesWhoeverWalksAwayFromTheBall) {
    // About 39 metres from where the game was entered: near enough for the game to go on, unlike
    // in the test before, but the kick-off must still not fetch the player back.
    constexpr Vec3 kBesideTrack{86, 0, 250};
    Begin(kBesideBall, 0);
    Put(kBesideTrack, 0);
    ball.Ball->object->SetPosition(ball.Goals[1]->ToWorld({0, 0.6f, 1.5f}));
    ball.Goal(OodamaManager::B);
    Live(6, 1 / 30.f);
    EXPECT_TRUE(ball.isOn && !ball.Goaled);
    EXPECT_LT(Distance(System().m_Character->Position(), kBesideTrack), 3);
}

TEST_F(FieldGamesTest, PupilsPlayTheBallAndItComesBackFromBeyondTheField) {
    Begin(kBesideBall, 0);
    const Vec3 middle = ball.StartTrigger->Position();
    float farthest = 0;
    // For 40 seconds the player does nothing, so whatever moves the ball is the pupils' doing.
    for (int i = 0; i < 30 * 40; ++i) {
        Frames(1);
        farthest = std::max(farthest, Distance(Level(ball.Ball->Position()), Level(middle)));
    }
    EXPECT_GT(farthest, 8);
    // Dropped 29 metres from the middle, the ball must be within 22 again after three seconds.
    ball.Ball->object->SetPosition(middle + Vec3{0, 1, 29});
    Live(3, 1 / 30.f);
    EXPECT_LT(Distance(Level(ball.Ball->Position()), Level(middle)), 22);
    EXPECT_TRUE(ball.Ball->object->IsActive());
}

TEST_F(FieldGamesTest, EndsCleanlyWhateverEndsItAndBeginsAnew) {
    const std::pair<Vec3, std::function<bool()>> kGames[] = {
        {kBesideSegway, [&] { return course.isOn; }}, {kBesideBall, [&] { return ball.isOn; }}};
    // Three ways out of a game: walking off, a jump of half an hour, and dying and waking up
    // again.
    const std::function<void()> kEnds[] = {
        [&] { Put(kAway, 0); },
        [&] { System().clock->JumpBy(At(0, 30)); },
        [&] {
            System().m_Character->Get<Health>()->InstantDeath(), Live(9, 1 / 30.f),
                Click("down.wake"), Live(3, 1 / 30.f);
        },
    };
    for (const auto& [beside, isOn] : kGames)
        for (const auto& end : kEnds) {
            SCOPED_TRACE(std::to_string(beside.x) + " " + std::to_string(&end - kEnds));
            // Away from both games first, so that Begin always counts as entering anew.
            Put(kAway, 0);
            // An x below 50 is the segway's place at 26, where the player has to face 90; the
            // ball's is at 123.
            Begin(beside, beside.x < 50 ? 90 : 0);
            EXPECT_TRUE(isOn());
            EXPECT_GE(Players(), 6);
            end();
            Frames(10);
            EXPECT_FALSE(isOn());
            EXPECT_EQ(Players(), 0);
        }
    Begin(kBesideSegway, 90);
    // Enters the ball game without leaving the course first, which must close the course.
    Begin(kBesideBall, 0);
    EXPECT_TRUE(ball.isOn && !course.isOn) << "one game at a time";
}

TEST_F(FieldGamesTest, WhoeverSkipsToTheMorningInTheMiddleOfThePitchFetchesNobodyFromClass) {
    Begin(kBesideBall, 0);
    ASSERT_TRUE(ball.isOn);
    // In the middle of the pitch when the clock jumps. Standing there the next morning is not
    // entering, so no game may begin.
    Put({123, 0, 268}, 0);
    game.JumpTo("Tue 08:50");
    Frames(30);
    EXPECT_FALSE(ball.isOn);
    EXPECT_EQ(Players(), 0);
    // Outside the pitch, from where three seconds of walking lead back in; that does count as
    // entering.
    Put({123, 0, 255}, 0); // walks off, and back again
    Walk(3);
    EXPECT_TRUE(ball.isOn);
}

TEST_F(FieldGamesTest, AMissionEndsThemAndLetsNoneBegin) {
    UFOMissionManager& mission = *UFOMissionManager::Instance();
    for (const Vec3 beside : {kBesideSegway, kBesideBall}) {
        SCOPED_TRACE(beside.x);
        const auto isOn = [&] { return course.isOn || ball.isOn; };
        // Goes away first, so that each call is a fresh entry and a refusal is due to the mission
        // alone.
        const auto begin = [&] { Put(kAway, 0), Begin(beside, beside.x < 50 ? 90 : 0); };
        begin();
        EXPECT_TRUE(isOn());
        // The mission ends the running game and keeps new ones from starting until its End is
        // called.
        mission.EventStart(2);
        Frames(2);
        EXPECT_FALSE(isOn());
        begin();
        EXPECT_FALSE(isOn());
        mission.End();
        begin();
        EXPECT_TRUE(isOn());
    }
}

TEST_F(FieldGamesTest, NoTaskComesWhenTheGameIsOver) {
    Messages& messages = *System().messages;
    // Five notices are waiting before the game adds its own, so its task would come up long after
    // the player has left. The 40 seconds below watch that it never does.
    for (int i = 0; i < 5; ++i) messages.ShowEventNotice("News");
    Begin(kBesideBall, 0);
    Put(kAway, 0);
    for (int second = 0; second < 40; ++second) {
        EXPECT_EQ(messages.Notice().find("red goal"), std::string::npos);
        Frames(30);
    }
}

TEST_F(FieldGamesTest, TheClassLeavesItsLessonForThemAndGoesBack) {
    game.JumpTo("Tue 09:00");
    Frames(30);
    // Counts pupils of the class who sit within 20 metres of their classroom, so a seat elsewhere
    // does not count.
    const auto inClass = [&] {
        return std::ranges::count_if(
            StudentManager::Instance()->Classes[3].pupils, [](const auto& pupil) {
                // The lambda's parameter is auto, so the compiler needs the word template to read
                // Get<Sit> as a template call.
                return pupil.object && pupil.object->template Get<Sit>()->isSat &&
                       Distance(pupil.object->Position(), {107, 0, 95}) < 20;
            });
    };
    const auto before = inClass();
    EXPECT_GE(before, 8);
    for (const Vec3 beside : {kBesideBall, kBesideSegway}) {
        SCOPED_TRACE(beside.x);
        Begin(beside, beside.x < 50 ? 90 : 0);
        EXPECT_TRUE(ball.isOn || course.isOn);
        EXPECT_GE(Players(), 8);
        Put(kAway, 0);
        EXPECT_EQ(Players(), 0);
        // Waits up to two minutes for the walk back, and stops as soon as as many sit there as
        // before.
        for (int second = 0; second < 120 && inClass() < before; ++second) Frames(30);
        EXPECT_EQ(inClass(), before);
    }
}

TEST_F(FieldGamesTest, WhoeverIsAtHomeStaysThere) {
    for (const char* time : {"Mon 20:30", "Sun 05:00"}) {
        SCOPED_TRACE(time);
        game.JumpTo(time);
        Begin(kBesideBall, 0);
        EXPECT_FALSE(ball.isOn);
        EXPECT_EQ(Players(), 0);
    }
}

TEST_F(FieldGamesTest, WhoeverRunsIntoAGoalScoresOnce) {
    Begin(kBesideBall, 0);
    for (const auto team : {OodamaManager::A, OodamaManager::B}) {
        SCOPED_TRACE(team);
        const int scored = ball.scoreA + ball.scoreB;
        // Puts the ball 20 metres from the middle, so that the goal scored below comes from the
        // player running in and not from the ball.
        ball.Ball->object->SetPosition(ball.StartTrigger->Position() + Vec3{0, 1, 20});
        const Object& goal = *ball.Goals[team];
        Put(goal.ToWorld({0, 0, 1.5f}), goal.Angles().y + 180);
        // In, back out and in again: the second entry falls before the next kick-off and must not
        // score.
        Walk(1.5f);
        Walk(0.8f, -1);
        Walk(1.2f);
        EXPECT_EQ(ball.scoreA + ball.scoreB, scored + 1);
        // Each team's own score is 1 after its round, so a goal credited to the wrong side would
        // show.
        EXPECT_EQ(team == OodamaManager::A ? ball.scoreA : ball.scoreB, 1);
        Live(5, 1 / 30.f);
        EXPECT_LT(Distance(System().m_Character->Position(), ball.StartPoint[0]->Position()), 3);
    }
}

TEST_F(FieldGamesTest, TheCoachAsksWhetherToBegin) {
    const Object& coach = *game.world.Find("MobGirl_Segway_110");
    // The refusal comes first, while no game is on; after answer1 the course is running and a
    // refusal would prove nothing.
    for (const char* answer : {"answer2", "answer1"}) {
        Put(coach.ToWorld({0, 0, 1.1f}), coach.Angles().y + 180);
        Press("Talk");
        Click(answer);
        Frames(5);
        EXPECT_EQ(course.isOn, std::string(answer) == "answer1");
    }
    // Ends the course that answer1 began and leaves a mission running, during which the coach
    // still talks but does not offer to begin.
    UFOMissionManager::Instance()->EventStart(2);
    Frames(5);
    Put(coach.ToWorld({0, 0, 1.1f}), coach.Angles().y + 180);
    Press("Talk");
    EXPECT_FALSE(CanClick("answer1")) << "whose task would stay hidden behind the mission's";
    EXPECT_TRUE(CanClick("talk.Hello"));
}

} // namespace
