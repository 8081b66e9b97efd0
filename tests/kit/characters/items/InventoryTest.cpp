/*
 * Exercises what a figure carries: counting and loading rounds, changing the thing in hand, and
 * emptying the hands for abilities that need them. Some calls act at once while others wait for
 * the hand to move, which is why certain checks follow directly and others only after a second of
 * play. Later tests add a changed body, a copied figure and abilities that overlap. The last test
 * needs no figure and reads a table of item types, counting errors in the shared log.
 */
#include "Yard.h"

#include "engine/Log.h"
#include "kit/characters/abilities/Ability.h"

namespace {

class InventoryTest : public ItemsTest {
protected:
    // Rounds in the clip and rounds still in the bag. Comparing both at once shows in a failure
    // whether a round was lost or merely moved.
    struct Counts {
        int loaded, unloaded;
        bool operator==(const Counts&) const = default;
    };
    Counts Of(const Inventory& bag, const char* name) const {
        return {bag.GetItemCount(Type(name), true), bag.GetItemCount(Type(name), false)};
    }
};

TEST_F(InventoryTest, RoundsAreLoadedFromWhatOneHas) {
    Inventory& bag = Bag();
    Take("Blaster");
    EXPECT_FALSE(bag.Reload(Type("Blaster"))) << "there are no rounds";
    bag.PickupItem(Type("Foam").m_ID, 20, false, true);
    EXPECT_TRUE(bag.Reload(Type("Blaster")));
    // Of 20 rounds 12 fill the clip and 8 remain. The gun and its ammunition report the same
    // remaining 8, as they draw on one store.
    EXPECT_EQ(Of(bag, "Blaster"), (Counts{12, 8}));
    EXPECT_EQ(Of(bag, "Foam"), (Counts{-1, 8})) << "ammunition itself is never loaded";
    EXPECT_TRUE(bag.Spend(Type("Blaster")));
    EXPECT_TRUE(bag.Reload(Type("Blaster")));
    // One shot leaves 11 in the clip, and loading tops it up with a single round instead of taking
    // a whole new clip: 8 becomes 7.
    EXPECT_EQ(Of(bag, "Blaster"), (Counts{12, 7}));
    Take("Blaster", 42);
    EXPECT_EQ(Of(bag, "Blaster"), (Counts{12, 7})) << "a second one is of no use";
}

TEST_F(InventoryTest, EndlessRoundsStayEndlessAndAddUpToANumber) {
    Inventory& bag = Bag();
    Take("Blaster");
    // Taken twice, because adding one endless amount to another must not run past the range of an
    // int.
    for (int i = 0; i < 2; ++i) bag.PickupItem(Type("Foam").m_ID, Inventory::kEndless, false, true);
    bag.Reload(Type("Blaster"));
    const Counts counts = Of(bag, "Blaster");
    // What is in the clip is taken off the number shown as unloaded, so the two add up to
    // kEndless. The sum is made in 64 bits so that the check itself cannot overflow.
    EXPECT_EQ(int64_t(counts.loaded) + counts.unloaded, Inventory::kEndless);
    EXPECT_EQ(bag.GetItemCount(Type("Foam"), false), Inventory::kEndless);
}

TEST_F(InventoryTest, BareHandsAreNeverPutAway) {
    Bag().UnequipCurrentItemLocal(); // but by whoever needs them empty
    // An index of -1 stands for nothing in hand, which is different from the fist, an item of its
    // own.
    EXPECT_EQ(Bag().m_CurrentPrimaryIndex, -1);
    Bag().SwitchItem();
    EXPECT_EQ(InHand(), "Fist");
    Bag().UnequipCurrentItem();
    Live(1);
    EXPECT_EQ(InHand(), "Fist");
    Take("Sword");
    EXPECT_EQ(InHand(), "Sword");
    Bag().UnequipCurrentItem(true);
    EXPECT_EQ(InHand(), "Sword") << "the hand still reaches behind the back";
    Live(1);
    EXPECT_EQ(InHand(), "Fist");
}

TEST_F(InventoryTest, AnotherBodyHoldsTheSameThing) {
    Take("Sword");
    Figures::ChangeBody(*girl, Girl());
    EXPECT_EQ(InHand(), "Sword");
    // The sword must hang on the wrist of the new body; left on the old one it would be lost with
    // it.
    EXPECT_TRUE(Bag().GetCurrentItem()->object->IsBelow(*girl->Below("wrist_R")));
    EXPECT_TRUE(Hands().TryUse());
}

TEST_F(InventoryTest, ThingsChangePlacesOneAfterTheOther) {
    Take("Sword");
    Take("Ball");
    Bag().SwitchItem();
    EXPECT_TRUE(Bag().IsChanging());
    Bag().SwitchItem(); // before the first one has come
    Live(1);
    EXPECT_EQ(InHand(), "Sword");
    Bag().SwitchItem(false);
    // Drops the change just asked for before the hand has carried it out, so the sword stays.
    Bag().ResetEquipStatus();
    Live(1);
    EXPECT_EQ(InHand(), "Sword") << "nothing is to change any more";
    int shown = 0;
    for (const Item* item : girl->GetAllBelow<Item>()) shown += item->object->IsActive();
    // Things that were put away remain below her but inactive. More than one active item would
    // mean that a change left something showing.
    EXPECT_EQ(shown, 1);
}

struct Crawl : ComponentOf<Crawl, Ability> {
    bool CanHaveItemEquipped() override { return false; }
};

TEST_F(InventoryTest, WhoNeedsBothHandsPutsThingsAwayMeanwhile) {
    Take("Sword");
    // Two abilities of one kind at the same time: the hands may fill again only when the last of
    // them has ended.
    auto &first = girl->Add<Crawl>(), &second = girl->Add<Crawl>();
    first.StartAbility();
    second.StartAbility();
    EXPECT_EQ(InHand(), "nothing");
    first.StopAbility();
    Live(1);
    EXPECT_EQ(InHand(), "nothing");
    second.StopAbility();
    Live(1);
    EXPECT_EQ(InHand(), "Sword");
    first.StartAbility();
    // Taken while the hands must stay empty, the ball is not shown yet but replaces the sword as
    // what comes back afterwards.
    Bag().PickupItem(Type("Ball").m_ID, 1, true, false);
    EXPECT_EQ(InHand(), "nothing");
    first.StopAbility();
    Live(1);
    EXPECT_EQ(InHand(), "Ball") << "what was taken meanwhile";
    first.StartAbility();
    Bag().ListenToAbilities(false);
    first.StopAbility();
    // The end of the ability went by unheard, so listening again has to look at what is active
    // now. Waiting for an end that has passed would leave the hands empty for good.
    Bag().ListenToAbilities(true);
    Live(1);
    EXPECT_EQ(InHand(), "Ball") << "it ended while nobody listened";
}

TEST_F(InventoryTest, ACopyOfSomebodyHoldsAThingOfItsOwn) {
    Take("Sword");
    Object& twin = game.world.Copy(*girl, {.position = Vec3{3, 0, 0}});
    Live(0.1f);
    auto* bag = twin.Get<Inventory>();
    ASSERT_TRUE(bag->GetCurrentItem());
    EXPECT_EQ(bag->GetCurrentItem()->ItemName(), "Sword");
    EXPECT_TRUE(bag->GetCurrentItem()->object->IsBelow(twin));
    bag->UnequipCurrentItem();
    Live(1);
    // The twin has put its sword away; hers is still in hand, so the two share neither bag nor
    // item.
    EXPECT_EQ(InHand(), "Sword");
}

TEST(ItemTypes, WhatHasNoNumberOrNameOfItsOwnIsLeftOut) {
    // The log is shared, so it is emptied first to count only this table's errors, and again at
    // the end to leave none behind.
    ForgetLog();
    const ItemTypes types(Table("items.tsv", "number\tname\tkind\tthing\tammunition\tclip\n"
                                             "1\tPen\tprimary\n"
                                             "1\tTwin\tprimary\n"
                                             "2\tPen\tprimary\n"
                                             "x\tNumberless\tprimary\n"
                                             "3\tGhost\tspooky\n"
                                             "4\tBow\tprimary\t\tArrow\t1\n"
                                             "5\tInk\tammunition\n"
                                             "6\tBrush\tprimary\t\tInk\t0\n"
                                             "7\tFountain pen\tprimary\t\tInk\t5\n"));
    // Nine rows give six types and six errors. Twin, the second Pen and Numberless lack a number
    // or name of their own and are dropped. Ghost's unknown kind, Bow's missing Arrow and Brush's
    // clip of 0 are reported, yet those rows stay.
    EXPECT_EQ(types.All().size(), 6u);
    EXPECT_EQ(types.Find(7)->ammunition, types.Find("Ink"));
    EXPECT_EQ(LogTotal().errors, 6);
    ForgetLog();
}

} // namespace
