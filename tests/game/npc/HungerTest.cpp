// Hunger, and what people do about it.
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "engine/objects/Resources.h"
#include "game/Centre.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "props/DeskObjManager.h"
#include "props/ItemSub.h"
#include "props/items/GiveItem.h"
#include "props/items/ItemManager.h"
#include "props/items/UseItem.h"

namespace {

class HungerTest : public CentreTest {
protected:
    HungerTest() {
        // Makers that add nothing: props can be put into a hand by name without any model being
        // loaded.
        for (const char* prop : {"Scene/Onigiri", "Scene/Greentea", "Obj/Friendship Drink",
                                 "Obj/Confusion medicine", "Obj/FlowerHanatabaPink"})
            game.resources.Register(prop, [](Object&) {});
        friend_.SetActive(false);
        anime = friend_.Add<GenericAnime>();
        friend_.Add<RigidbodyCharacterController>();
        friend_.Add<Health>();
        its = friend_.Add<CharacterStatus>();
        its->ID = 48;
        mind = friend_.Add<CharacterAI>();
        mind->VisibleAlways = true;
        friend_.SetActive(true);
        its->HandRtrm = friend_.AddChild("RightHand");
        status.HandRtrm = player.AddChild("RightHand");
    }
    // Replaces whatever the case before has left, so each one starts with just these items, the
    // main one first.
    void Own(const char* item, int hunger, const char* other = nullptr) {
        its->items->assign(1, items.Find(item));
        if (other) its->items->push_back(items.Find(other));
        its->Hungry = hunger;
    }
    void LiveARound() { Live(3.02f); } // each has one turn to think of it

    ItemManager& items = system.object->Add<ItemManager>();
    DeskObjManager& props = system.object->Add<DeskObjManager>();
    Object& friend_ = game.world.Add("Itsuki");
    Ref<GenericAnime> anime;
    Ref<CharacterStatus> its;
    Ref<CharacterAI> mind;
};

TEST_F(HungerTest, PeopleHaveWhatTheyCarryOnceTheyFeelLikeIt) {
    struct {
        const char* item;
        // A round adds one point of hunger by itself. An Onigiri takes off 130 / 20 = 6 in whole
        // numbers, so 20 becomes 20 + 1 - 6 = 15, and 5 becomes 0. At 4 it is not eaten yet and
        // the hunger just grows to 5.
        int before, after;
        bool isEaten, isPlayable = false, wasGiven = false;
        const char* present = nullptr; // that came after it
    } const kCases[] = {
        {"Onigiri", 4, 5, false},
        {"Onigiri", 5, 0, true}, // 130 / 20
        {"Onigiri", 20, 15, true},
        {"Greentea", 0, 1, false},
        {"Greentea", 1, 2, true}, // does not fill
        {"HanatabaPink", 50, 51, false},
        {"Onigiri", 20, 21, false, true}, // the player's to use
        {"Onigiri", 20, 15, true, true, true},
        {"Onigiri", 20, 15, true, false, false, "HanatabaPink"},
    };
    for (const auto& c : kCases) {
        SCOPED_TRACE(std::string(c.item) + " " + std::to_string(c.before));
        // Whoever is listed here can be played, and then keeps what they carry for the player,
        // unless EatFlag marks it as given to them.
        system.ChangeCharacter[0] = c.isPlayable ? &friend_ : nullptr;
        mind->EatFlag = c.wasGiven;
        Own(c.item, c.before, c.present);
        LiveARound();
        EXPECT_EQ(its->items.size(), (c.isEaten ? 0u : 1u) + (c.present ? 1u : 0u));
        EXPECT_EQ(its->Hungry, c.after);
        // What one case has left here must not hold up the next.
        mind->StopTalkWait = 0;
    }
}

// The tea is the player's, who has bought it.
TEST_F(HungerTest, WhoCanBePlayedHasOnlyTheMealThatTheyAreGiven) {
    constexpr int kHungry = 50;
    constexpr struct {
        const char* gift;
        bool isPlayedMeanwhile;
        size_t left;
    } kCases[] = {{"HanatabaPink", false, 1}, {"Onigiri", false, 1}, {"Onigiri", true, 2}};
    system.ChangeCharacter[0] = friend_;
    for (const auto& [gift, isPlayedMeanwhile, left] : kCases) {
        SCOPED_TRACE(gift);
        Own("Greentea", kHungry);
        const auto present = items.Find(gift);
        status.items->assign(1, present);
        status.GiveChara = friend_;
        GiveItem(status, present);
        // No clip runs in this test, so the call that ends the handing over is made by hand.
        player.Call("GiveEnd"); // says the clip
        if (isPlayedMeanwhile)
            for (const int number : {0, 1}) system.ChangeSelectCharacter(number, true);
        for (int i = 0; i < 4; ++i) LiveARound();
        // The tea is among these in all cases. The given Onigiri is eaten and leaves 1, but if the
        // character was changed in between, it is kept like the tea, which makes 2.
        ASSERT_EQ(its->items.size(), left);
        EXPECT_EQ(its->items[0]->Name, "Greentea");
    }
}

TEST_F(HungerTest, ASnackInterruptsWorkOnlyForAMoment) {
    anime->SetAnimeStart("", "desk_write", "", false, false, false, false);
    Own("Onigiri", 50);
    // Stops at the frame in which the item leaves the list. The eating begins there: the clip
    // plays and the prop is in the hand, until both are gone 92 frames later and the work goes on.
    for (int i = 0; i < 95 && its->items.size(); ++i) Frames(1);
    EXPECT_EQ(anime->GetUpperState(), "eat_stand");
    EXPECT_EQ(its->HandRtrm->Children().size(), 1u);
    Frames(92);
    EXPECT_EQ(anime->GetUpperState(), "desk_write");
    EXPECT_EQ(its->HandRtrm->Children().size(), 0u);
}

TEST_F(HungerTest, MedicineWorksWhenItIsDrunkUp) {
    Own("FriendshipDrink", 50);
    for (int i = 0; i < 95 && its->items.size(); ++i) Frames(1);
    // The drink has left the list but is not drunk up yet, so nothing may have changed. Later the
    // liking rises on both sides.
    EXPECT_EQ(its->LikingOf(status.ID), 0);
    Frames(92);
    EXPECT_EQ(its->LikingOf(status.ID), 70);
    EXPECT_EQ(status.LikingOf(its->ID), 70);

    Own("DizzyTonic", 50);
    for (int i = 0; i < 95 && its->items.size(); ++i) Frames(1);
    Frames(120);
    EXPECT_TRUE(anime->m_Active) << "dizzy";
    // The tonic wears off by itself, so its end is waited for as well as its beginning.
    Frames(30 * 12);
    EXPECT_FALSE(anime->m_Active) << "it passes";
}

TEST_F(HungerTest, ThePlayerEnjoysAMealByItsWorthAndTheHunger) {
    constexpr struct {
        // The hunger falls by value / 20 in whole numbers: 100 takes off 5, 30 takes off 1, and 19
        // nothing, though even that one lifts the mood.
        int value, hunger, mood, left;
    } kCases[] = {{100, 60, 3, 55}, {30, 60, 1, 59}, {19, 60, 1, 60}};
    player.Add<Health>();
    status.m_Health = player.Get<Health>();
    for (const auto& c : kCases) {
        SCOPED_TRACE(c.value);
        // A copy, so that the changed value does not end up in the item that Find hands out.
        const auto meal = std::make_shared<ItemSub>(*items.Find("Onigiri"));
        meal->value = c.value;
        status.items->assign(1, meal);
        status.Hungry = c.hunger;
        status.isMood = 0;
        UseItem(status, meal);
        EXPECT_EQ(status.isMood, c.mood);
        EXPECT_EQ(status.Hungry, c.left);
    }
}

} // namespace
