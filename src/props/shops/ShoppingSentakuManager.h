// What a shop sells, and for how much.
#pragma once

#include "core/choices/QuestionOf.h"

struct ItemSub;
class ShoppingTrigger;

class ShoppingSentakuManager : public QuestionOf<ShoppingSentakuManager> {
public:
    std::vector<std::shared_ptr<ItemSub>> itemsub; // what the player could buy when the list opened

    void Show(ShoppingTrigger& shop);

private:
    void Build(ui::Canvas& canvas) override;
    void Sell(const std::shared_ptr<ItemSub>& goods);

    Ref<ShoppingTrigger> shop_;
};
