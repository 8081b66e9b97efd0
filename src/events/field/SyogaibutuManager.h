// The obstacle course on the school's field, for the segway: arches that show one after the other,
// barriers, prank bombs, and class 2-2 beside it.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"
#include "events/field/FieldGame.h"
#include "persistence/saves/SaveKeeper.h"

class SyogaibutuManager : public ManagerOf<SyogaibutuManager, FieldGame>, public SaveKeeper {
public:
    std::vector<Ref<Object>> Baria, Jirai, CheckPoint, BombPoint;
    Ref<Object> Bomb;   // the template
    Ref<Object> Segway; // waits at the start
    int Checked = -1;   // arches passed; -1: nobody is on the field, and nothing stands there
    float bTimer = 0;   // seconds until the next bombs
    float BestTime = 0; // seconds; 0: none yet

    void GameStart() override;
    void CheckAdd();
    void SegwayRide(bool bl); // the player has got on, or off
    void End() override;
    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;

    static const std::vector<NamedCall> kCalls;
    void Created() override { ResetObj(); }
    void Frame() override;

private:
    void ResetObj();
    void Refresh();
    void Hide();
    void BombON();
    void Goal();
    void Applaud();
    void Cheer() const;
    Object* NextArch() const;

    double begun_ = 0;
};

class SyogaibutuCheckPoint : public ComponentOf<SyogaibutuCheckPoint, PlayerTrigger> {
public:
    void Entered(Object& player) override;
};

class SegwayStartTrigger : public ComponentOf<SegwayStartTrigger, PlayerTrigger> {
public:
    void Entered(Object& player) override;
};
