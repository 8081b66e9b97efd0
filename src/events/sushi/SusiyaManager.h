// The sushi shop, open from nine to nine. Its keeper asks whoever sits down there, and serves one
// thing after the other. What the chef chooses is a surprise.
#pragma once

#include "core/Manager.h"
#include "props/PropType.h"
#include "props/shops/ShoppingTrigger.h"

#include <span>

class CharacterStatus;
class DoorOpen;

class SusiyaManager : public ManagerOf<SusiyaManager, ShoppingTrigger> {
public:
    bool Open = false;
    Ref<DoorOpen> DoorTrigger;
    Ref<Object> ClosedPlate;     // hangs at the door
    bool isEventSusiSet = false; // somebody is being served

    void OpenShop();
    void CloseShop();
    void EventSusiSet(size_t course); // the player has chosen that one

    void Created() override;
    void ShoppingCanvasShow() override;

private:
    void CheckHours();
    std::span<const std::shared_ptr<ItemSub>> DishesOf(size_t course) const; // one is served
    void Say(const char* line) const;
    Routine Serve(Ref<CharacterStatus> guest, Ref<Object> set, PropType course);
};
