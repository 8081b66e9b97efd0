// The school at night: a class of skeletons has a lesson, and the three figures that stand about by
// day are awake. Skeletons and statues have a trophy each. The last of them comes to the player.
#pragma once

#include "core/Manager.h"
#include "events/kit/TimedEvent.h"

class DoorOpen;
class EnemyReplaceTrigger;
class SitObject;

class HoneoManager : public ManagerOf<HoneoManager, TimedEvent> {
public:
    // What pupils see of them. The first two wait for somebody to come near.
    Ref<EnemyReplaceTrigger> HoneoFreezeObj, TyoukokuFreezeObj;
    Ref<Object> BronzeFreezeObj;
    Ref<Object> BronzePoint;               // where he steps down to
    std::vector<Ref<SitObject>> ObjPoint;  // of the class
    std::vector<Ref<DoorOpen>> BronzeDoor; // to its room, each with a seal "DoorSyodouFuusa"
    Troupe statues;
    bool ZouClear = false;

    void Created() override;
    void Started() override;

private:
    const Plan& ItsPlan() const override;
    bool IsPlayerThere() const override;
    bool HasTrophy() const override;
    Routine CharacterShow() override;
    bool CharacterHide() override;
    bool IsWon() const override;
    std::vector<Ref<Object>> Sought() const override;
    void CheckFigures();
    void Open(bool isOpen) const;

    Ref<Object> playground_; // in the school, where the player was last
};
