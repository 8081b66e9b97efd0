// Houses that fall apart, toy bombs, and things that answer a blow.
#include "game/Centre.h"

#include "actions/CharacterHealth.h"
#include "actions/combat/shots/ToyBlast.h"
#include "core/clock/TownClock.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "world/breaking/BombEnterTrigger.h"
#include "world/breaking/HouseBreak.h"
#include "world/breaking/ObjHealth.h"
#include "world/breaking/ShieldUpTrigger.h"
#include "world/switches/SwitchSelectTrigger.h"

namespace {

constexpr const char* kHouse = "House";

// Each test starts with a standing house at the origin, copied from a registered resource and made
// breakable under the same key. The whole house and its pieces are two branches of one object, and
// the tests tell the state of the house by whether the breakable part's object is active.
class BreakingTest : public CentreTest {
protected:
    BreakingTest() {
        AddBox("Ground", {0, -1, 0}, {100, 2, 100});
        game.resources.Register(kHouse, [](Object& house) {
            AddSolid(house.AddChild("Whole"), {0, 1.5f, 0}, {4, 3, 4});
            Object& pieces = house.AddChild("Pieces");
            pieces.SetActive(false);
            // The middles are 2 apart and each piece is 1.9 wide, which leaves a gap of 0.1, so
            // the pieces do not overlap when they appear.
            for (const float x : {-1.f, 1.f})
                AddSolid(pieces.AddChild("Piece", {x, 1.5f, 0}), {}, {1.9f, 2.9f, 3.9f});
        });
        house = game.world.Copy(*game.resources.Find(kHouse));
        part = MakeBreakable(*house, kHouse);
    }

    static void AddSolid(Object& to, Vec3 middle, Vec3 size) {
        to.Add<BoxCollider>([&](BoxCollider& box) {
            box.Center = middle;
            box.Size = size;
        });
    }
    Object& AddBox(const char* name, Vec3 middle, Vec3 size) {
        Object& box = game.world.Add(name, middle);
        AddSolid(box, {}, size);
        return box;
    }
    // The body is added after the box and gets its speed at once, so it is under way from the
    // first step.
    Object& Throw(Vec3 from, Vec3 velocity, float size = 0.3f) {
        Object& thing = AddBox("Thrown", from, Vec3{size});
        thing.Add<RigidBody>().SetVelocity(velocity);
        return thing;
    }
    bool Stands() const { return part->object->IsActive(); }

    Ref<Object> house;
    Ref<HouseBreak> part;
};

TEST_F(BreakingTest, OnlyAHardHitLetsAHouseFallApart) {
    // The near wall is at z = -2 and the thing reaches to -2.35, so at speed 4 it arrives in less
    // than a tenth of a second. The limit lies between this speed and the 5.5 below.
    Throw({0, 1.5f, -2.5f}, {0, 0, 4});
    Live(0.5f);
    EXPECT_TRUE(Stands());
    Throw({0, 1.5f, -2.5f}, {0, 0, 5.5f});
    Live(2);
    EXPECT_FALSE(Stands());
    const auto pieces = part->ObjRigidbody->GetAllBelow<RigidBody>();
    ASSERT_EQ(pieces.size(), 2u);
    // The pieces began 2 apart, so more than 2.2 shows that they were driven from each other and
    // did not merely drop.
    EXPECT_GT(Distance(pieces[0]->Position(), pieces[1]->Position()), 2.2f);
    // Once the clearing time is over the rubble is destroyed, and the reference to it turns false.
    Live(part->m_ClearTime + 2);
    EXPECT_FALSE(part->ObjRigidbody);
}

TEST_F(BreakingTest, ABlastBreaksItAndItStandsAgainTheNextDayWhenNobodyIsInTheWay) {
    game.world.Add("Blast", {3, 1, 0}).Add<ToyBlast>().Explode(nullptr);
    Live(0.1f);
    EXPECT_FALSE(Stands());
    Live(90);
    EXPECT_FALSE(Stands()) << "it is the same day";
    // This spot is inside the walls, which reach 2 to each side, so the house cannot return
    // without enclosing the visitor. The new day alone is therefore not enough, and the house
    // stands again only after the visitor has moved away.
    Object& visitor = AddBox("Visitor", {1, 1, 1}, {0.4f, 1.8f, 0.4f});
    visitor.SetLayer(Layer::Player);
    system.clock->SetDay(system.clock->day() + 1);
    Live(30);
    EXPECT_FALSE(Stands());
    visitor.SetPosition({20, 1, 0});
    Live(30);
    EXPECT_TRUE(Stands());
}

TEST_F(BreakingTest, ABombGoesOffAtTheTouchOfWhoeverItIsFor) {
    game.resources.Register("Blast", [](Object& blast) { blast.Add<ToyBlast>(); });
    // Pushes one body into a fresh bomb and returns whether the bomb went off. The gap is 0.3 and
    // the speed 3, so they meet after about a tenth of a second, well within the half second
    // given. Health must fall in just those cases in which the bomb is gone.
    const auto touch = [&](int layer, const char* tag, bool attacksPlayer) {
        Object& bomb = AddBox("Bomb", {20, 0.5f, 0}, Vec3{0.5f});
        bomb.Add<BombEnterTrigger>([&](BombEnterTrigger& its) {
            its.m_Explosion = "Blast";
            its.AttackPlayer = attacksPlayer;
        });
        Object& toucher = AddBox("Toucher", {20, 0.5f, -0.8f}, Vec3{0.5f});
        toucher.SetLayer(layer);
        toucher.tag = tag;
        auto& health = toucher.Add<Health>();
        toucher.Add<RigidBody>().SetVelocity({0, 0, 3});
        Live(0.5f);
        const bool isGone = !bomb.IsActive();
        EXPECT_EQ(health.m_CurrentHealth < 100, isGone);
        bomb.Destroy();
        toucher.Destroy();
        // Gives the destruction time to happen, so that the next pair does not meet the last one
        // at the same spot.
        Live(0.1f);
        return isGone;
    };
    EXPECT_TRUE(touch(Layer::Player, "Player", true));
    EXPECT_FALSE(touch(Layer::Player, "Player", false));
    EXPECT_TRUE(touch(Layer::Player, "Character 1", false));
    EXPECT_TRUE(touch(Layer::Vehicle, "Car", false));
    EXPECT_FALSE(touch(Layer::Prop, "Untagged", true));
}

TEST_F(BreakingTest, AGoodBlowOfThePlayerThrowsASwitch) {
    Object &post = game.world.Add("Post"), &balls = game.world.Add("Balls");
    Object& somebody = game.world.Add("Somebody");
    balls.SetActive(false);
    auto& health = post.Add<ObjHealth>();
    post.AddChild("Reach").Add<SwitchSelectTrigger>([&](SwitchSelectTrigger& its) {
        its.Atype = ActionSwitchType::BoundBallONOFF;
        its.gobj = {balls};
    });
    // Returns whether the blow changed the balls from shown to hidden or back. The two good blows
    // at the end therefore switch them on and then off again.
    const auto answers = [&](float amount, Object& attacker) {
        const bool before = balls.IsActive();
        health.Damage({.amount = amount, .attacker = &attacker});
        return balls.IsActive() != before;
    };
    // Too weak by one, as 5 is enough. The next blow is strong but does not come from the player.
    EXPECT_FALSE(answers(4, player));
    EXPECT_FALSE(answers(50, somebody));
    EXPECT_TRUE(answers(5, player));
    EXPECT_TRUE(answers(5, player));
}

TEST_F(BreakingTest, ArmourNeverTakesAnythingAway) {
    auto& health = player.Add<CharacterHealth>();
    AddSolid(player, {}, Vec3{1});
    player.Add<RigidBody>().SetKinematic(true);
    const auto putOn = [&] {
        Object& armour = game.world.Add("Armour");
        armour.Add<BoxCollider>().SetTrigger(true);
        armour.Add<ShieldUpTrigger>();
        Live(0.2f);
    };
    putOn();
    EXPECT_EQ(health.m_CurrentShield, 100);
    EXPECT_EQ(health.m_MaxShield, 101);
    // A limit above the 101 that armour gives. The second armour must leave it alone and not pull
    // it down.
    health.SetMaxShield(250);
    putOn();
    EXPECT_EQ(health.m_MaxShield, 250);
}

} // namespace
