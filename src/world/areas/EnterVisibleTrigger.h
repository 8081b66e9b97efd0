// On a trigger: shows things to who comes in, and hides them behind them.
#pragma once

#include "engine/objects/Object.h"

class EnterVisibleTrigger : public ComponentOf<EnterVisibleTrigger> {
public:
    std::vector<Ref<Object>> Objs;
    std::string Visitor = "Player"; // the tag that it minds
    bool UnVisible = false;         // the other way round
    bool In = true, Exit = true;    // whether coming and leaving count
    bool OnStartVisible = false;

    void Started() override;
    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;

private:
    void Show(bool isShown);
};

// Leaves its things as they are until the player comes.
class EnterTriggerObjActive : public ComponentOf<EnterTriggerObjActive, EnterVisibleTrigger> {
public:
    EnterTriggerObjActive() { OnStartVisible = true; }
};

class EnterVisibleTriggerS : public ComponentOf<EnterVisibleTriggerS, EnterVisibleTrigger> {
public:
    EnterVisibleTriggerS() { Visitor = "MainCamera"; }
};

// What a car has brought stays.
class EnterVisibleTriggerCar : public ComponentOf<EnterVisibleTriggerCar, EnterVisibleTrigger> {
public:
    EnterVisibleTriggerCar() { Visitor = "Car", Exit = false; }
};
