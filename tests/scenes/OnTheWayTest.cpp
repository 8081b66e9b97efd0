// Somebody on the way through the town, with the player's eyes on them and off them.
#include "core/places/Places.h"
#include "engine/navigation/NavAgent.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "scenes/People.h"
#include "scenes/Town.h"

namespace {

constexpr float kWalk = 2.8f; // metres a second

class OnTheWaySlow : public TownTest {
protected:
    Object& Point(const char* name) const { return *game.world.Find("Points")->Child(name); }
    void SendTo(CharacterAI& mind, Object& goal) {
        mind.SetRoute(goal);
        mind.Patrol = true;
        mind.ChangeMoveMode(MoveMode::Goto);
    }
    // The player is beside somebody, and looks there or the other way.
    void StandBeside(const Object& who, bool looks) {
        const Vec3 at = who.Position() - who.Forward() * 6;
        const Vec3 way = looks ? who.Position() - at : at - who.Position();
        Put(game.navigation.Nearest(at, 4).value_or(at), std::atan2(way.x, way.z) * 180 / kPi);
    }
};

TEST_F(OnTheWaySlow, FromHomeToClassWhileThePlayerLooksAwayAndBack) {
    Object& goal = Point("Room_1_1");
    const Vec3 home = game.navigation.Nearest({40, 0, -60}, 15).value();
    Object& pupil = AddCharacter(*game.world.Find("People"), content, content.cast.At(3), home);
    auto& mind = *pupil.Get<CharacterAI>();
    const float length = game.navigation.PathBetween(home, goal.Position()).length;
    ASSERT_GT(length, 100);
    SendTo(mind, goal);

    const double begin = game.time.Now;
    Vec3 last;
    const auto live = [&](float seconds) {
        last = pupil.Position();
        for (int i = 0; i < int(seconds * 30) && !mind.PatrolEnd; ++i) {
            Frames(1);
            EXPECT_LT(Distance(pupil.Position(), last), 0.5f) << "jumps";
            last = pupil.Position();
        }
    };
    while (!mind.PatrolEnd && game.time.Now - begin < 2 * length / kWalk && !HasFailure()) {
        Put({-300, 0, 500}, 0); // far away
        live(8);
        for (const bool looks : {true, false, true}) {
            if (mind.PatrolEnd) break;
            StandBeside(pupil, looks);
            EXPECT_EQ(mind.m_IsRendered->_isRendered, looks);
            EXPECT_EQ(mind.m_Agent->MovesObject, !looks);
            live(1.5f);
        }
    }
    const auto seconds = float(game.time.Now - begin);
    EXPECT_LT(Distance(pupil.Position(), goal.Position()), 2);
    EXPECT_NEAR(seconds, length / kWalk, 0.15f * length / kWalk);
}

} // namespace
