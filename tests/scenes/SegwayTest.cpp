#include "Player.h"
#include "core/SystemManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "persistence/texts/Localize.h"
#include "props/Props.h"
#include "vehicles/segway/SegwayController.h"
#include "vehicles/segway/SegwayRide.h"
#include "world/breaking/BombEnterTrigger.h"

namespace {

constexpr Vec3 kField{60, 100, -30}; // far from everything else

class SegwayTest : public PlayerTest {
protected:
    SegwayTest() {
        SegwayController::AddTo(segway);
        AddBox(kField - Vec3{0, 1, 0}, {60, 2, 60});
        controller->SetPosition(kField - Vec3{0, 0, 0.8f});
        camera->ImmediatePosition();
        Live(0.3f);
    }
    bool Rides() const { return player->Get<SegwayRide>()->m_Active; }
    Object& AddBox(Vec3 middle, Vec3 size) {
        Object& box = game.world.Add("Box", middle);
        box.Add<BoxCollider>().Size = size;
        return box;
    }

    Object& segway = *AddProp(game.world.Add("Vehicles"), "Scene/Segway", kField);
};

TEST_F(SegwayTest, GoesWhereTheStickPointsAndStandsWithoutIt) {
    const std::string prompt = "{Action} " + Localize::FindKey("prompt.Segway");
    EXPECT_TRUE(IsPrompted(prompt.c_str()));
    Press("Action");
    Live(0.5f);
    ASSERT_TRUE(Rides());
    EXPECT_FALSE(IsPrompted(prompt.c_str()));
    for (const float stick : {0.4f, 1.f}) {
        const Vec3 from = segway.Position();
        Push("Vertical", stick, 1);
        const Vec3 way = segway.Position() - from;
        EXPECT_NEAR(Length(way), 2, 0.3f) << "whatever the stick's deflection";
        EXPECT_GT(Dot(way, camera->object->Forward()), 1.5f);
    }
    Live(0.5f);
    const Vec3 stands = segway.Position();
    Live(1);
    EXPECT_LT(Distance(segway.Position(), stands), 0.02f);
    Press("Action");
    Live(0.7f);
    EXPECT_FALSE(Rides());
    EXPECT_NEAR(player->Position().y, kField.y, 0.05f);
    Push("Vertical", 1, 0.5f);
    EXPECT_LT(Distance(segway.Position(), stands), 0.02f) << "nobody rides it";
}

TEST_F(SegwayTest, TakesKerbsAndStopsAtWalls) {
    Press("Action");
    Live(0.5f);
    const Vec3 ahead = Normalize(Level(camera->object->Forward()));
    AddBox(kField + ahead * 2.5f + Vec3{0, 0.1f, 0}, {2, 0.2f, 2});
    Push("Vertical", 1, 1.2f);
    EXPECT_NEAR(segway.Position().y - kField.y, 0.2f, 0.04f);
    Push("Vertical", 1, 1.2f);
    EXPECT_NEAR(segway.Position().y, kField.y, 0.04f);
    AddBox(segway.Position() + ahead * 1.5f + Vec3{0, 1, 0}, {1, 2, 1});
    const Vec3 before = segway.Position();
    Push("Vertical", 1, 3);
    EXPECT_LT(Distance(segway.Position(), before), 1);
    EXPECT_GT(segway.Up().y, 0.999f);
}

TEST_F(SegwayTest, ABombBallInTheWayThrowsTheRiderOff) {
    Press("Action");
    Live(0.5f);
    const Vec3 ahead = Normalize(Level(camera->object->Forward()));
    const Vec3 aside = Cross({0, 1, 0}, ahead) * 0.2f;
    Object& ball = *AddProp(game.world.Add("Balls"), "Scene/BoundBomb", kField + ahead * 2 + aside);
    ball.SetLayer(Layer::LooseProp);
    ball.Add<RigidBody>();
    ball.Add<BombEnterTrigger>().m_Explosion = "Blast/Confetti";
    Live(0.5f);
    ASSERT_TRUE(ball.IsActive()) << "just lies there";
    Push("Vertical", 1, 1.5f);
    EXPECT_FALSE(ball.IsActive());
    EXPECT_FALSE(Rides());
}

TEST_F(SegwayTest, IsForWhoCrouchesTooAndStandsFreeOnceAnotherIsPlayed) {
    Press("Crouch");
    Live(0.3f);
    Press("Action");
    Live(0.5f);
    ASSERT_TRUE(Rides());
    SystemManager& system = *SystemManager::Instance();
    system.ChangeSelectCharacter(system.m_CharaNum == 0, true);
    EXPECT_FALSE(Rides());
    EXPECT_FALSE(segway.Get<SegwayController>()->RidingCharacter);
}

} // namespace
