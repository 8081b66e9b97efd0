// What the switches of the town share: their kinds and their prompts.
#pragma once

#include "core/choices/SentakuManager.h"
#include "core/controls/ActionSpot.h"

enum class ActionSwitchType {
    SpeedChange,
    Illumi,
    Danro = 4,
    MomogumiDungeonEnter,
    MomogumiDungeonExit1,
    MomogumiDungeonExit2,
    Momogumi_1F_Laser,
    Momogumi_2F_Laser,
    Syogatsu,
    SwingSpeed,
    BoundBombMake,
    BoundBallONOFF,
    CurtainOpen,
    PalaceDinner
};

class WorldSwitch : public ActionSpot {
public:
    std::string Label() const override;
    virtual void Strike() {} // a good blow of the player's

protected:
    virtual ActionSwitchType Kind() const = 0;

    void RestUntilNextVisit() { isResting_ = true; }
    bool CanAct(const Object&) const override { return !isResting_; }
    void Entered(Object&) override { isResting_ = false; }

private:
    bool isResting_ = false;
};
