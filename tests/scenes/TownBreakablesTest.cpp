// What breaks in the town, and who minds.
#include "Town.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/props/ItemMoves.h"
#include "editor/props/PlacedProps.h"
#include "editor/stores/TownProps.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "world/breaking/BombEnterTrigger.h"
#include "world/breaking/HouseBreak.h"

namespace {

// Breaks things in the town by playing: the player is put somewhere, walks, strikes or grows to a
// giant, or a ball is thrown, and the tests read the result from hasBreak, from the number of
// balls left or from the clerk's attacker. Both sides of a limit are tried where it matters, so
// that a runner or a slow ball leaves a house whole and a fast ball or a giant does not. Buildings
// set up through PlacedProps go through the same trials as the town's own and are removed after
// each round, since that instance is shared.
class TownBreakables : public TownTest {
protected:
    // Searches the world anew on each call, so balls that have burst drop out of the count.
    std::vector<BombEnterTrigger*> Balls() const { return game.world.FindAll<BombEnterTrigger>(); }
    // Places the player at the switch, turned the same way as it is, and waits three seconds after
    // the press. Two balls must still be there then, which shows that falling and bouncing alone
    // does not burst them.
    void DropBalls() {
        const Object& dispenser = *game.world.Find("Dispenser switch");
        Put(dispenser.Position() + Vec3{0, 0.1f, 0}, dispenser.Angles().y);
        Press("Action");
        Frames(90);
        ASSERT_EQ(Balls().size(), 2u) << "they only bounce";
    }
};

TEST_F(TownBreakables, TheStoresClerkMindsABlowAtHisShelves) {
    const CharacterAI& clerk = *StudentManager::Instance()->Clerks.at(5)->Get<CharacterAI>();
    Put({-16.4f, 0.2f, -21.4f}, 0);
    // Makes sure that the attacker found later comes from this blow and not from something
    // earlier.
    EXPECT_FALSE(clerk.GetAttacker());
    Press("Fire");
    Frames(30);
    EXPECT_EQ(clerk.GetAttacker(), System().m_Character.Get());
    EXPECT_TRUE(clerk.isAttacker());
}

TEST_F(TownBreakables, TheDispensersBallsBurstWhenSomebodyTouchesThem) {
    DropBalls();
    // A ball may roll away, so there are up to ten tries, each aimed at where the first ball is
    // now: half a unit to its negative x side, facing it at yaw 90. The loop ends as soon as one
    // has burst.
    for (int i = 0; i < 10 && Balls().size() == 2; ++i)
        Put(Balls()[0]->object->Position() - Vec3{0.5f, 0.2f, 0}, 90), Walk(0.5f);
    EXPECT_LT(Balls().size(), 2u);
}

TEST_F(TownBreakables, TheDispensersBallsBurstUnderWhoeverLandsOnThem) {
    DropBalls();
    Put(Balls()[0]->object->Position() + Vec3{0, 1.5f, 0}, 0);
    Frames(30);
    // Exactly one: the ball landed on is gone and the other is untouched.
    EXPECT_EQ(Balls().size(), 1u);
}

TEST_F(TownBreakables, HousesWithstandWhoeverRunsIntoThemAndNoHardBall) {
    const auto buildings = game.world.FindAll<HouseBreak>();
    EXPECT_EQ(buildings.size(), 5u);
    for (HouseBreak* building : buildings) {
        const Vec3 middle = building->object->Get<Collider>()->Bounds().Center();
        const Vec3 front = building->object->Forward();
        const auto hit = [&](float speed) {
            // Starts 5 before the middle and flies straight at it, without gravity so that it
            // keeps its height and speed.
            Object& ball = game.world.Add("Ball", middle - front * 5);
            ball.Add<SphereCollider>().Radius = 0.2f;
            ball.Add<RigidBody>([](RigidBody& body) { body.SetGravity(false); })
                .SetVelocity(front * speed);
            // Time enough for 6 units at the given speed, a little more than the 5 to the middle:
            // 15 frames at speed 12, and 25 frames at speed 7.
            Frames(int(30 * 6 / speed));
            ball.Destroy();
        };
        // The slow ball has to come first, as a house already broken could not show that it
        // withstands one.
        hit(7);
        EXPECT_FALSE(building->hasBreak) << building->ObjRigidbodyResPath;
        hit(12);
        EXPECT_TRUE(building->hasBreak) << building->ObjRigidbodyResPath;
    }
}

TEST_F(TownBreakables, AGiantWalksIntoHousesAndKicksCarsAndBoxesAside) {
    const Object& giant = *System().m_Character;
    System().m_CharacterStatus->ChangeSizeBig(false);
    Frames(90);
    const auto walkInto = [&](Vec3 middle, Vec3 way, float from) {
        // Steps back from the middle against the way and turns to face along it. The angle is
        // measured from z towards x, so a way of {0, 0, 1} gives 0 and {1, 0, 0} gives 90.
        Put(middle - way * from, std::atan2(way.x, way.z) * 180 / kPi);
        Walk(1);
    };
    for (const HouseBreak* building : game.world.FindAll<HouseBreak>()) {
        const Bounds bounds = building->object->Get<Collider>()->Bounds();
        const Vec3 front = building->object->Forward();
        // Starts at the foot of the house and outside its wall: half the depth along front, plus
        // 2.5. With a half size of 6 along z and front {0, 0, 1} that is 8.5 from the middle. The
        // absolute value covers fronts that point in a negative direction.
        walkInto({bounds.Center().x, bounds.lo.y, bounds.Center().z}, front,
                 std::abs(Dot(bounds.Half(), front)) + 2.5f);
        EXPECT_TRUE(building->hasBreak) << building->ObjRigidbodyResPath;
    }
    Object& box = game.world.Add("Box", {82, 0.3f, -52});
    box.SetLayer(Layer::LooseProp);
    box.Add<BoxCollider>().Size = Vec3{0.6f};
    box.Add<RigidBody>().SetMass(5);
    for (const Object* thing : {&box, game.world.Find("CompactCar (White")}) {
        const Vec3 place = thing->Position();
        walkInto(place, {0, 0, 1}, 5);
        // Pushed on by more than 2 in the walking direction, while the giant's own height shows
        // that he did not climb over it instead.
        EXPECT_GT(thing->Position().z, place.z + 2) << thing->name;
        EXPECT_LT(giant.Position().y, 0.5f) << "on top of it";
    }
}

TEST_F(TownBreakables, WhatThePlayerBuildsBreaksAsTheTownsHousesDo) {
    constexpr Vec3 kLawn{58, 0, -73.5f};
    constexpr int kFirst = 10054, kLast = 10058; // small shop, office, house, silo, camp fire
    PlacedProps& placed = *PlacedProps::Instance();
    placed.itemParentType = ItemParentType::Props;
    CharacterStatus& player = *System().m_CharacterStatus;
    enum { Walker, Ball, Giant };
    for (int number = kFirst; number <= kLast; ++number)
        for (const auto what : {Walker, Ball, Giant}) {
            SCOPED_TRACE(std::to_string(number) + " " + std::to_string(what));
            Put(kLawn, 0);
            const Ref<Object> building = *placed.SetItemObj(*player.object, number);
            Frames(5);
            const HouseBreak& house = *building->GetBelow<HouseBreak>();
            const Bounds box = house.object->Get<Collider>()->Bounds();
            const Vec3 before{box.Center().x, 0.1f, box.lo.z - 2};
            // For the ball, the player is sent 9 behind the lawn so that only the ball can hit the
            // house. Otherwise the player stands 2 before its near side, facing it.
            Put(what == Ball ? kLawn - Vec3{0, 0, 9} : before, 0);
            if (what == Giant) {
                player.ChangeSizeBig(false);
                Frames(90);
            }
            if (what == Ball) {
                Object& ball = game.world.Add("Ball", before + Vec3{0, 0.3f, 0});
                ball.Add<SphereCollider>().Radius = 0.2f;
                ball.Add<RigidBody>().SetVelocity({0, 0, 12});
                Frames(20);
                ball.Destroy();
            } else {
                Walk(1.5f);
            }
            EXPECT_EQ(house.hasBreak, what != Walker);
            // A building that breaks must also leave the list of placed things, so one entry
            // remains after the walker and none after the ball or the giant.
            EXPECT_EQ(TownProps::Instance()->All().size(), what == Walker ? 1u : 0u)
                << "a saved game has no use for the pieces";
            // Both undo this round: a building left standing would raise the next count, and a
            // player still grown would no longer be a mere walker.
            placed.RemoveAll();
            player.RegainSize(true);
            Frames(5);
        }
}

TEST_F(TownBreakables, WhoeverIsInTheWayAsABuildingIsTurnedDoesItNoHarm) {
    constexpr int kOffice = 10055, kRound = 24; // steps
    PlacedProps::Instance()->itemParentType = ItemParentType::Props;
    Put({58, 0, -73.5f}, 0);
    CanvasCharaEditManager& studio = *CanvasCharaEditManager::Instance();
    for (const bool isFrozen : {false, true}) {
        studio.Show(true);
        const Ref<Object> office = *PlacedProps::Instance()->SetItemObj(*studio.EditChara, kOffice);
        Frames(5);
        if (isFrozen) Click("edit.freeze");
        // Each step turns the building by 360 / 24 = 15 degrees. The first pass makes a full
        // round, the frozen one stops after 7 steps at 105 degrees and so leaves the building at a
        // slant.
        for (int i = 0; i < (isFrozen ? 7 : kRound); ++i) {
            ItemMoves::Instance()->SetItemRotateAdd({0, 360.f / kRound, 0});
            Frames(2);
        }
        studio.Hide();
        // The building is judged only after the studio has closed and another second has passed,
        // so harm done on returning to the town counts too.
        Frames(30);
        EXPECT_FALSE(office->GetBelow<HouseBreak>(Among::All)->hasBreak) << isFrozen;
        PlacedProps::Instance()->RemoveAll();
    }
}

TEST_F(TownBreakables, AGiantStopsBeforeEavesAndStaysOnTheGround) {
    const Object& giant = *System().m_Character;
    System().m_CharacterStatus->ChangeSizeBig(false);
    Frames(90);
    const Vec3 castleYard{-330, 27.65f, 519};
    Put(castleYard, 90); // before its gate
    Walk(3);
    // Walking on for three seconds may stop him but must not lift him: his height has to stay
    // within 0.1 of the yard's 27.65.
    EXPECT_NEAR(giant.Position().y, castleYard.y, 0.1f);
}

} // namespace
