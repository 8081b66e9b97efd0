// Somebody on the way through the town, with the player's eyes on them and off them.
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/school/ChairManager.h"
#include "scenes/Town.h"

namespace {

constexpr float kWalk = 2.8f; // metres a second

class OnTheWaySlow : public TownTest {
protected:
    Object& Point(const char* name) const { return *game.world.Find("Points")->Child(name); }
    // The route is set before the mode changes, so that Goto has a goal from its first moment.
    void SendTo(CharacterAI& mind, Object& goal) {
        mind.SetRoute(goal);
        mind.Patrol = true;
        mind.ChangeMoveMode(MoveMode::Goto);
    }
    // The player is beside somebody, and looks there or the other way.
    void StandBeside(const Object& who, bool looks) {
        // The spot is 8 behind the person, moved to walkable ground if there is some within 4. The
        // angle is measured from the z axis: a way of (0, 0, 8) gives 0 degrees, (8, 0, 0) gives
        // 90. Looking away reverses the way and so turns the player by 180.
        const Vec3 at = who.Position() - who.Forward() * 8;
        const Vec3 way = looks ? who.Position() - at : at - who.Position();
        Put(game.navigation.Nearest(at, 4).value_or(at), std::atan2(way.x, way.z) * 180 / kPi);
    }
};

// Seen and unseen walkers are moved by different means, and the changes between the two must
// neither make the pupil jump nor cost time.
TEST_F(OnTheWaySlow, FromHomeToClassWhileThePlayerLooksAwayAndBack) {
    Object& goal = Point("Room_1_1");
    const Vec3 home = game.navigation.Nearest({40, 0, -60}, 15).value();
    Object& pupil = AddCharacter(*game.world.Find("People"), content.cast.At(3).objectName, home);
    auto& mind = *pupil.Get<CharacterAI>();
    const float length = game.navigation.PathBetween(home, goal.Position()).length;
    // More than 100 metres take over 35 seconds at walking pace. A round of the loop below lasts
    // about 11.5, so the view changes several times on the way.
    ASSERT_GT(length, 100);
    SendTo(mind, goal);

    const double begin = game.time.Now;
    Vec3 last;
    const auto live = [&](float seconds) {
        // Taken anew with each call, so that what happens between two calls does not count as a
        // jump.
        last = pupil.Position();
        for (int i = 0; i < int(seconds * 30) && !mind.PatrolEnd; ++i) {
            Frames(1);
            // At 30 frames a second a walker covers about 0.09 in a frame; both limits leave room
            // for unevenness but not for a leap.
            const float step = mind.m_IsRendered->_isRendered ? 0.5f : 1.2f; // unseen ones are long
            EXPECT_LT(Distance(pupil.Position(), last), step) << "jumps";
            last = pupil.Position();
        }
    };
    // Gives up after twice the expected time, or at the first failure, rather than repeating it in
    // each frame.
    while (!mind.PatrolEnd && game.time.Now - begin < 2 * length / kWalk && !HasFailure()) {
        Put({-300, 0, 500}, 0); // far away
        live(7);
        for (const bool looks : {true, false, true}) {
            if (mind.PatrolEnd) break;
            StandBeside(pupil, looks);
            EXPECT_EQ(mind.m_IsRendered->_isRendered, looks);
            // The agent moves the object itself just while nobody looks.
            EXPECT_EQ(mind.m_Agent->MovesObject, !looks);
            live(1.5f);
        }
    }
    const auto seconds = float(game.time.Now - begin);
    EXPECT_LT(Distance(pupil.Position(), goal.Position()), 2);
    // Within 15 percent of the plain walking time: for 140 metres, 50 seconds give or take 7.5.
    EXPECT_NEAR(seconds, length / kWalk, 0.15f * length / kWalk);
}

// The player takes the pupil's chair before the pupil exists, so the pupil finds it occupied on
// arrival and has to look for another.
TEST_F(OnTheWaySlow, WhoFindsThePlayerOnTheirChairLeavesThemTheirOwnAndComesBack) {
    constexpr int kPupil = 10;
    SitObject* own = ChairManager::Instance()->IDCheck(kPupil, Room::Classroom);
    Put(own->object->Parent()->Position() + Vec3{0, 0, 0.8f}, 180);
    Sit& sit = *System().m_Character->Get<Sit>();
    sit.SetSitObject(own);
    sit.StartAbility();
    Live(3);
    const Vec3 door = game.navigation.Nearest(Point("Room_1_1").Position(), 2).value();
    Object& pupil =
        AddCharacter(*game.world.Find("People"), content.cast.At(kPupil).objectName, door);
    auto& mind = *pupil.Get<CharacterAI>();
    mind.AItitle = "SeatAuto Classroom";
    mind.SitSeatAuto(false);
    Live(30, 0.1f);
    EXPECT_TRUE(mind.m_Sit->m_Active);
    // The substitute must not be the player's own seat either, or the player would have none to
    // return to.
    EXPECT_NE(mind.m_Sit->m_SitObject, System().m_CharacterStatus->MySeat);
    // Changing what is done on the chair must not send the pupil back to the occupied one.
    mind.isActionMode = ActionMode::SitNote;
    Live(3);
    EXPECT_TRUE(mind.m_Sit->m_Active);
    EXPECT_NE(mind.m_Sit->m_SitObject.Get(), own);

    // The player gets up and steps aside, and the pupil is expected to move from the substitute to
    // the chair that has become free.
    sit.StopAbility();
    Put(own->object->Parent()->Position() + Vec3{0, 0, 3}, 180);
    Live(20, 0.1f);
    EXPECT_TRUE(mind.m_Sit->m_Active);
    EXPECT_EQ(mind.m_Sit->m_SitObject.Get(), own);
}

// Sitting down happens far from the player, with the mesh switched off. Once seen, the pupil must
// already be in the right place and pose, without a walk or a sitting down to catch up on.
TEST_F(OnTheWaySlow, WhoSatDownUnseenIsSeenSeatedAndGetsUp) {
    Object& seat = *game.world.Find("Seats")->Child("class_1_1.5");
    const Vec3 door = game.navigation.Nearest(Point("Room_1_1").Position(), 2).value();
    Object& pupil = AddCharacter(*game.world.Find("People"), content.cast.At(3).objectName, door);
    auto& mind = *pupil.Get<CharacterAI>();
    mind.m_MySeat = seat.GetBelow<SitObject>();
    Put({-300, 0, 500}, 0);
    mind.ChangeMoveMode(MoveMode::SitMySeat);
    Live(30, 0.1f);
    ASSERT_TRUE(mind.m_Sit->m_Active);
    EXPECT_FALSE(mind.Mesh->IsActive());

    Put(Point("Room_1_1").Position(), 0);
    StandBeside(pupil, true);
    ASSERT_TRUE(mind.m_IsRendered->_isRendered);
    EXPECT_LT(Distance(Level(pupil.Position()), Level(seat.Position())), 0.8f);
    EXPECT_EQ(mind.m_Animator->State(), mind.m_Sit->m_SitObject->StateFor(0));

    mind.isActionMode = ActionMode::Stand;
    Live(2);
    EXPECT_FALSE(mind.m_Sit->m_Active);
    // Walking needs the controller enabled and the body under physics again; the height is
    // compared with the floor at the door, lest the pupil stays at the level of the seat.
    EXPECT_TRUE(mind.m_RigidbodyCC->IsEnabled());
    EXPECT_FALSE(pupil.Get<RigidBody>()->IsKinematic());
    EXPECT_NEAR(pupil.Position().y, door.y, 0.1f);
}

TEST_F(OnTheWaySlow, WhoIsPlayedNextWalksAtOnceAndTheLastOneIsLeftBehind) {
    // Kept before the change, because m_Character refers to somebody else afterwards.
    const Ref<Object> first = System().m_Character;
    Put({-300, 0, 500}, 0);
    Frames(90); // the others are far away by now
    const auto& mind = *System().ChangeCharacter[0]->Get<CharacterAI>();
    // Makes sure that the next one is really hidden and distant, since that is the state from
    // which the change has to wake them.
    ASSERT_FALSE(mind.Mesh->IsActive());
    System().ChangeSelectCharacter(0, true);
    Frames(10);
    const Vec3 from = mind.object->Position();
    Walk(1);
    EXPECT_GT(Distance(mind.object->Position(), from), 2);
    EXPECT_TRUE(mind.Mesh->IsActive());
    EXPECT_FALSE(first->Get<CharacterAI>()->Mesh->IsActive());
}

// Six classes change rooms at once, in narrow corridors, with the player in the middle.
TEST_F(OnTheWaySlow, NobodyGetsStuckBetweenLessons) {
    // The first six are where the classes start, the last six where they go: class 1 walks from
    // Room_1_2 to Room_Rika, six places further on.
    constexpr const char* kRooms[] = {"Room_1_1",     "Room_1_2", "Room_2_1",    "Room_2_2",
                                      "Room_3_1",     "Room_3_2", "Room_Ongaku", "Room_Rika",
                                      "Room_Kateika", "Room_PC",  "Room_Tosyo",  "Room_Bijutsu"};
    constexpr int kClasses = 6, kPupils = 16;
    constexpr float kPatience = 15; // seconds, in which a jam dissolves
    struct Walker {
        Ref<CharacterAI> mind;
        Vec3 at;
        double since = 0;
    };
    std::vector<Walker> walkers;
    Object& people = *game.world.Find("People");
    const Object& first = AddCharacter(people, content.cast.At(3).objectName, {});
    // 96 copies of one character; the one they are copied from gets no route and is not counted.
    for (int i = 0; i < kClasses * kPupils; ++i) {
        const Vec3 room = Point(kRooms[i / kPupils]).Position();
        auto& mind = *game.world.Copy(first, {.parent = &people}).Get<CharacterAI>();
        // Scattered around the room within 4, so that a class does not start from a single point.
        mind.MoveWithNavMesh(game.navigation.RandomAround(room, 4, game.random).value());
        SendTo(mind, Point(kRooms[i / kPupils + kClasses]));
        walkers.push_back({mind, {}, game.time.Now});
    }
    Put(Point("Room_2_1").Position(), 90);
    for (int i = 0; i < 90 * 30; ++i) {
        Frames(1);
        for (Walker& walker : walkers) {
            const Vec3 at = walker.mind->object->Position();
            // Measured from the last place noted and not from the frame before, so whoever just
            // shuffles to and fro within a metre counts as stuck. Those who have arrived may stand
            // as long as they like.
            if (Distance(at, walker.at) > 1 || walker.mind->PatrolEnd) {
                walker.at = at;
                walker.since = game.time.Now;
            }
            ASSERT_LT(game.time.Now - walker.since, kPatience)
                << "to " << walker.mind->Agent_Target->name << ", stands at " << at.x << ' ' << at.y
                << ' ' << at.z;
        }
    }
    const auto isThere = [](const Walker& walker) { return walker.mind->PatrolEnd; };
    EXPECT_EQ(std::ranges::count_if(walkers, isThere), kClasses * kPupils);
}

} // namespace
