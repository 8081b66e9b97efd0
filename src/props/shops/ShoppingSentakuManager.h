// What a shop sells, and for how much.
#pragma once

#include "core/canvas/CanvasOf.h"

struct ItemSub;
class ShoppingTrigger;

class ShoppingSentakuManager : public CanvasOf<ShoppingSentakuManager> {
public:
    std::vector<std::shared_ptr<ItemSub>> itemsub; // what the player could buy when the list opened

    void Show(ShoppingTrigger& shop);

    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;

    Ref<ShoppingTrigger> shop_;
};
