// Things that lie about or stand around: picked up, pressed, climbed, crawled under.
#include "Yard.h"

#include "kit/characters/abilities/HeightChange.h"
#include "kit/characters/abilities/Interact.h"
#include "kit/characters/abilities/ShortClimb.h"
#include "kit/characters/items/ItemPickup.h"
#include "kit/characters/items/PickupItem.h"
#include "kit/services/Interactable.h"

namespace {

// Remembers how often it was rung and where the ringer stood at that moment, so that a test can
// tell whether she walked up first.
struct Bell : ComponentOf<Bell, Interactable> {
    int rings = 0;
    Vec3 rungFrom;
    void Interact(Object& who) override { ++rings, rungFrom = who.Position(); }
    // The place to ring from is half a unit from the bell towards negative z, the side on which
    // she starts.
    std::optional<Place> TargetPoint(Object&) override {
        return Place{object->Position() + Vec3{0, 0, -0.5f}, {}};
    }
};

class HandlingTest : public ItemsTest {
protected:
    template <class T> T& Learn() { return girl->Add<T>(); }
    bool Press(const char* button) {
        return girl->Get<CharacterController>()->PressAbilityButton(button);
    }
    // Takes two opposite corners, which are easier to read in a scene, and turns them into the
    // middle and size of the box.
    void AddBox(Vec3 lo, Vec3 hi) { OpenField::AddBox("Box", (lo + hi) / 2, hi - lo); }
    // Lays out three of the named thing inside a trigger. The flag decides whether touching is
    // enough or a hand is needed, and once taken the pickup returns after 5 s.
    ItemPickup& Drop(const char* name, Vec3 at, bool walksInto) {
        Object& thing = game.world.Add("Pickup", at);
        thing.Add<SphereCollider>().SetTrigger(true);
        return thing.Add<ItemPickup>([&](ItemPickup& pickup) {
            pickup.m_ItemList = {{types->Find(name), 3, true}};
            pickup.m_PickupOnTrigger = walksInto;
            pickup.m_RespawnSeconds = 5;
        });
    }
};

TEST_F(HandlingTest, WhoWalksIntoThingsTakesThemIfAllowed) {
    const ItemPickup& balls = Drop("Ball", {0, 0.5f, 0}, true);
    Live(0.2f);
    EXPECT_FALSE(Bag().Has(Type("Ball"))) << "without the ability nothing happens";
    auto& ability = Learn<PickupItem>();
    ability.SetEnabled(false);
    Live(0.2f);
    EXPECT_FALSE(Bag().Has(Type("Ball")));
    ability.SetEnabled(true);
    // She has stood inside the trigger all the while, so enabling the ability must be enough,
    // without her leaving and entering again.
    Live(0.2f);
    EXPECT_EQ(Bag().GetItemCount(Type("Ball"), false), 3);
    EXPECT_FALSE(balls.object->IsActive());
    Live(5);
    // Still on the spot when the pickup returns after 5 s, she takes another three, which makes
    // six.
    EXPECT_EQ(Bag().GetItemCount(Type("Ball"), false), 6) << "they come back";
}

TEST_F(HandlingTest, TheAmountOfAGunIsThatOfItsRounds) {
    ItemPickup& pickup = Drop("Blaster", {0, 0.5f, 9}, false);
    pickup.m_ItemList.push_back({types->Find("Foam")});
    pickup.SetAmount(30);
    // The pickup lies 9 units away, so it is handed to the bag directly. Its amount of 30 shows up
    // as rounds for the gun rather than as 30 guns.
    pickup.PickUpItems(Bag());
    EXPECT_EQ(Bag().GetItemCount(Type("Blaster"), false), 30);
}

TEST_F(HandlingTest, ThingsArePickedUpWithAHand) {
    Drop("Sword", {0, 0, 0.6f}, false);
    Learn<PickupItem>();
    Live(0.5f);
    EXPECT_EQ(InHand(), "Fist");
    ASSERT_TRUE(Press("Action"));
    Live(0.5f);
    EXPECT_EQ(InHand(), "Fist") << "it bends down first";
    // Together with the first half second this leaves 2.5 s from the press for bending down and
    // taking hold.
    Live(2);
    EXPECT_EQ(InHand(), "Sword");
    EXPECT_FALSE(girl->Get<PickupItem>()->m_Active);
    EXPECT_FALSE(Press("Action")) << "nothing is left to pick up";
}

TEST_F(HandlingTest, ABellIsRungFromWhereOneStandsOrFromItsPlace) {
    Object& post = game.world.Add("Post", {0.3f, 0, 0.9f});
    post.Add<BoxCollider>().Size = {0.1f, 2, 0.1f};
    const Bell& bell = post.Add<Bell>();
    auto& interact = Learn<Interact>();
    Live(0.2f);
    ASSERT_TRUE(Press("Action"));
    Live(1.5f);
    EXPECT_EQ(bell.rings, 1);
    // By default she rings from where she stands, which is the origin.
    EXPECT_LT(Length(bell.rungFrom), 0.05f);
    interact.MoveToObjectPoint = true;
    ASSERT_TRUE(Press("Action"));
    Live(3);
    EXPECT_EQ(bell.rings, 2);
    // The post is at z 0.9 and its place half a unit nearer, at 0.4. This time she has to walk
    // there before ringing.
    EXPECT_LT(Distance(bell.rungFrom, {0.3f, 0, 0.4f}), 0.1f);
}

TEST_F(HandlingTest, NobodyStandsUpUnderATable) {
    Learn<HeightChange>().m_InputName = "Dive";
    Live(0.2f);
    ASSERT_TRUE(Press("Dive"));
    // The board comes at a height of 1.3 only once she is down, so that it blocks getting up and
    // not the crouching.
    AddBox({-1, 1.3f, -1}, {1, 1.4f, 1});
    Press("Dive");
    Live(0.2f);
    EXPECT_TRUE(girl->Get<HeightChange>()->m_Active);
    // The board ends at z 1, so from z 3 on the same button lets her up again.
    girl->SetPosition({0, 0, 3});
    Live(0.2f);
    Press("Dive");
    EXPECT_FALSE(girl->Get<HeightChange>()->m_Active);
}

TEST_F(HandlingTest, OneClimbsOntoWhatHandsCanReachAndWhereThereIsRoom) {
    // Only the crate passes: the step is too low to need hands, the house too high at 1.6, and
    // over the shelf just 1.4 remain below the ceiling. A ceiling of 0 means none.
    const struct {
        const char* name;
        float height, ceiling;
        bool isClimbed;
    } walls[] = {{"Step", 0.3f, 0, false},
                 {"Crate", 0.8f, 0, true},
                 {"Shelf", 0.8f, 2.2f, false},
                 {"House", 1.6f, 0, false}};
    const auto& climb = Learn<ShortClimb>();
    float x = 0;
    for (const auto& wall : walls) {
        SCOPED_TRACE(wall.name);
        AddBox({x - 1, 0, 0.5f}, {x + 1, wall.height, 2});
        if (wall.ceiling > 0) AddBox({x - 1, wall.ceiling, 0.5f}, {x + 1, wall.ceiling + 0.1f, 2});
        girl->Get<CharacterController>()->SetPosition({x, 0, 0});
        Live(0.2f);
        EXPECT_EQ(Press("Jump"), wall.isClimbed);
        Live(1.5f);
        EXPECT_NEAR(girl->Position().y, wall.isClimbed ? wall.height : 0, 0.02f);
        EXPECT_FALSE(climb.m_Active);
        // Walls are 2 wide and stand 5 apart, so those already tried stay clear of the next one.
        x += 5;
    }
}

} // namespace
