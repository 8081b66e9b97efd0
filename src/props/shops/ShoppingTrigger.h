// A shop: while the player is in its trigger, the buy button shows what it sells.
#pragma once

#include "engine/objects/Object.h"

class ChatEvent;
struct ItemSub;

class ShoppingTrigger : public ComponentOf<ShoppingTrigger> {
public:
    std::string Title;                             // a key of the texts
    std::vector<std::shared_ptr<ItemSub>> itemsub; // the offer
    int Keeper = -1; // the number of whoever stands behind the counter

    void OrderStart(); // the player has sat down at one of its tables
    virtual void ShoppingCanvasShow();
    static const std::vector<NamedCall> kCalls;
    void KeeperSays(const std::string& line) const;
    void KeeperThanks() const;

    void Created() override { SetEnabled(false); }
    void TriggerStay(Collider& other) override;
    void Frame() override; // while the player is there

protected:
    ChatEvent* ShopCharacter() const;

private:
    static inline Ref<ShoppingTrigger> m_ShoppingTrigger; // where the player is
    double seen_ = 0;
};
