// What the switches of the town share: their kinds, their prompts and their way to ask.
#pragma once

#include "conversation/SentakuManager.h"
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

protected:
    virtual ActionSwitchType Kind() const = 0;

    // Title and labels are keys of the texts.
    template <class T>
    void Ask(Sentaku kind, const char* title, std::vector<std::string> labels,
             void (T::*take)(int answer)) {
        Ref(SentakuManager::Instance())->On(kind, static_cast<T&>(*this), take);
        Show(kind, title, std::move(labels));
    }
    void RestUntilNextVisit() { isResting_ = true; }
    bool CanAct(const Object&) const override { return !isResting_; }

private:
    static void Show(Sentaku kind, const char* title, std::vector<std::string> labels);
    void Entered(Object&) override { isResting_ = false; }

    bool isResting_ = false;
};
