// On some afternoons the convenience store is full of moths. Whoever gets rid of them all has a
// friend behind the counter, and they never come again.
#pragma once

#include "core/Manager.h"
#include "events/kit/TimedEvent.h"

class ShopDestroyTrigger;

class GaAI_GotoPoints : public ManagerOf<GaAI_GotoPoints, TimedEvent> {
public:
    Ref<Object> GaObj; // where the first one sits; the others are in line behind it
    std::vector<Ref<Object>> PosTen, PosKabe1, PosKabe2, PosKabe3; // ceiling and walls
    // In a fight with moths something may break.
    std::vector<Ref<ShopDestroyTrigger>> mShopDestroyTrigger;
    Ref<Object> Clerk;
    int Max = 10; // come after the first one

    const Ref<Object>& AnyPoint(bool onWall) const;

protected:
    const Plan& ItsPlan() const override;
    bool MayBegin() const override;
    Routine CharacterShow() override;
    bool CharacterHide() override;
    void Won() override;

private:
    void AddMoth(Vec3 at);
    void MindShop(bool minds);
    void Complain();
    void AisatuResetInvoke();

    std::string AisatuBU; // the clerk's own greeting
};
