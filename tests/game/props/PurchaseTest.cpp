#include "props/shops/Purchase.h"

#include "game/Centre.h"
#include "props/DeskObjManager.h"
#include "props/ItemSub.h"
#include "props/items/ItemManager.h"

namespace {

class PurchaseTest : public CentreTest {
protected:
    std::shared_ptr<ItemSub> Goods(const char* item) { return items.Find(item); }

    ItemManager& items = system.object->Add<ItemManager>();
    DeskObjManager& props = system.object->Add<DeskObjManager>();
};

TEST_F(PurchaseTest, EitherPaysAndDeliversOrDoesNeither) {
    struct {
        const char* item;
        int money;
        size_t owned; // before
        bool isSold;
    } const cases[] = {
        {"Onigiri", 130, 9, true},            // to the last yen, and the last place in the bag
        {"Onigiri", 129, 0, false},           // cannot pay
        {"Onigiri", 500, 10, false},          // cannot carry it
        {"Cafe_Mango", 5000, 0, false},       // has no seat
        {"SniperRifleBullet", 5000, 0, false} // has nothing to load
    };
    for (const auto& [item, money, owned, isSold] : cases) {
        const int price = Goods(item)->value;
        status.Money = money;
        status.items->assign(owned, std::make_shared<ItemSub>());
        EXPECT_EQ(Buy(Goods(item), status), isSold) << item << money;
        EXPECT_EQ(status.Money, money - (isSold ? price : 0)) << item;
        EXPECT_EQ(status.items.size(), owned + isSold) << item;
    }
}

} // namespace
