/*
 * Hands one gift at a time from the player to a friend and checks both sides of the deal. A table
 * gives the worth of the gift and the state of the friend, and from the one expected liking follow
 * the feelings of both and the contents of both bags. The friend, the bags and the feelings are
 * set afresh for each row, so the rows do not depend on their order.
 */
#include "props/items/GiveItem.h"

#include "engine/objects/Resources.h"
#include "game/Centre.h"
#include "props/DeskObjManager.h"
#include "props/ItemSub.h"
#include "props/items/ItemManager.h"

namespace {

class GiveItemTest : public CentreTest {
protected:
    GiveItemTest() {
        friend_.ID = 48;
        status.GiveChara = friend_.object;
        status.HandRtrm = player.AddChild("RightHand");
        // The builders add nothing, as a bare object under the right name is enough for these
        // gifts.
        for (const char* gift : {"Scene/Onigiri", "Obj/Friendship Drink", "Obj/FlowerHanatabaPink"})
            game.resources.Register(gift, [](Object&) {});
    }

    ItemManager& items = system.object->Add<ItemManager>();
    DeskObjManager& props = system.object->Add<DeskObjManager>();
    CharacterStatus& friend_ = game.world.Add("Itsuki").Add<CharacterStatus>();
};

TEST_F(GiveItemTest, GiftsPleaseByWorthAndHungerUnlessTheyAreDeclined) {
    struct {
        const char* item;
        int value, sex, hunger, owned;
        int liking; // 0: the giver keeps it
    } const cases[] = {
        {"Onigiri", 100, 0, 60, 0, 2},         // (100 + 60 / 2) / 50
        {"Onigiri", 100, 0, 7, 0, 0},          // is full
        {"Onigiri", 100, 0, 60, 2, 0},         // has food, and more
        {"FriendshipDrink", 900, 0, 60, 0, 1}, // whatever it costs
        {"HanatabaPink", 1000, 1, 0, 0, 22},   // a tenth more
        {"HanatabaPink", 2550, 0, 0, 0, 51},   // beyond 50 it takes much more
        {"FireWorks", 1200, 0, 60, 0, 0},      // for places, not for people
        {"DanceMist", 1200, 0, 60, 0, 0},
    };
    for (const auto& [item, value, sex, hunger, owned, liking] : cases) {
        SCOPED_TRACE(std::string(item) + " " + std::to_string(value));
        // A copy, so that changing its value leaves the manager's own item alone.
        const auto gift = std::make_shared<ItemSub>(*items.Find(item));
        gift->value = value;
        friend_.Sex = sex;
        friend_.Hungry = hunger;
        friend_.items->assign(size_t(owned), items.Find("Onigiri"));
        // Liking is compared as a total, so what the row before has earned must go first.
        friend_.Likability[8] = status.Likability[48] = 0;
        status.items->assign(1, gift);
        GiveItem(status, gift);
        EXPECT_EQ(friend_.LikingOf(status.ID), liking);
        EXPECT_EQ(status.LikingOf(friend_.ID), liking);
        // The gift changes bags or stays: with liking 2 the giver ends with none and the friend
        // with one more, with liking 0 both bags are as before.
        EXPECT_EQ(status.items.size(), liking ? 0u : 1u);
        EXPECT_EQ(friend_.items.size(), size_t(owned) + (liking ? 1 : 0));
    }
}

} // namespace
