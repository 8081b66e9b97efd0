// What breaks in the town, and who minds.
#include "Town.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "world/breaking/BombEnterTrigger.h"
#include "world/breaking/HouseBreak.h"

namespace {

class TownBreakables : public TownTest {};

TEST_F(TownBreakables, TheStoresClerkMindsABlowAtHisShelves) {
    const CharacterAI& clerk = *StudentManager::Instance()->Clerks.at(5)->Get<CharacterAI>();
    Put({-16.4f, 0.2f, -21.4f}, 0);
    EXPECT_FALSE(clerk.GetAttacker());
    Press("Fire");
    Frames(30);
    EXPECT_EQ(clerk.GetAttacker(), System().m_Character.Get());
    EXPECT_TRUE(clerk.isAttacker());
}

TEST_F(TownBreakables, TheDispensersBallsBurstWhenSomebodyTouchesThem) {
    const Object& dispenser = *game.world.Find("Dispenser switch");
    Put(dispenser.Position() + Vec3{0, 0.1f, 0}, dispenser.Angles().y);
    Press("Action");
    const auto balls = [&] { return game.world.FindAll<BombEnterTrigger>(); };
    ASSERT_EQ(balls().size(), 2u);
    Frames(90);
    ASSERT_EQ(balls().size(), 2u) << "they only bounce";
    for (int i = 0; i < 10 && balls().size() == 2; ++i)
        Put(balls()[0]->object->Position() - Vec3{0.5f, 0.2f, 0}, 90), Walk(0.5f);
    EXPECT_LT(balls().size(), 2u);
}

TEST_F(TownBreakables, HousesWithstandWhoeverRunsIntoThemAndNoHardBall) {
    const auto buildings = game.world.FindAll<HouseBreak>();
    EXPECT_EQ(buildings.size(), 5u);
    for (HouseBreak* building : buildings) {
        const Vec3 middle = building->object->Get<Collider>()->Bounds().Center();
        const Vec3 front = building->object->Forward();
        const auto hit = [&](float speed) {
            Object& ball = game.world.Add("Ball", middle - front * 5);
            ball.Add<SphereCollider>().Radius = 0.2f;
            ball.Add<RigidBody>([](RigidBody& body) { body.SetGravity(false); })
                .SetVelocity(front * speed);
            Frames(int(30 * 6 / speed));
            ball.Destroy();
        };
        hit(7);
        EXPECT_FALSE(building->hasBreak) << building->ObjRigidbodyResPath;
        hit(12);
        EXPECT_TRUE(building->hasBreak) << building->ObjRigidbodyResPath;
    }
}

} // namespace
