// A shop: while the player is in its trigger, the buy button shows what it sells.
#pragma once

#include "core/places/PlayerTrigger.h"

class CharacterStatus;
class ChatEvent;
struct ItemSub;

class ShoppingTrigger : public ComponentOf<ShoppingTrigger, PlayerTrigger> {
public:
    std::string Title;                             // a key of the texts
    std::vector<std::shared_ptr<ItemSub>> itemsub; // the offer
    int Keeper = -1; // the number of whoever stands behind the counter

    void OrderStart(); // the player has sat down at one of its tables
    virtual void ShoppingCanvasShow();
    static const std::vector<NamedCall> kCalls;
    void KeeperSays(const std::string& line) const;
    void KeeperThanks() const;

    void Started() override;
    void Entered(Object& player) override;
    void Stays(Object& player) override;
    void Left(Object& player) override;

protected:
    ChatEvent* ShopCharacter() const; // none: is away

private:
    bool IsOpen() const; // sells something, or has somebody who says why not

    Ref<CharacterStatus> keeper_;
    static inline Ref<ShoppingTrigger> m_ShoppingTrigger; // where the player is
};
