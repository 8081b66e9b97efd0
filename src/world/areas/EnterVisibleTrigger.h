// On a trigger: shows things to who comes in, and hides them behind them.
#pragma once

#include "core/places/PlayerTrigger.h"

struct ThingsToShow {
    std::vector<Ref<Object>> Objs;
    bool UnVisible = false;      // the other way round
    bool In = true, Exit = true; // whether coming and leaving count
    bool OnStartVisible = false;

protected:
    void Begin() const;
    void SomebodyCame() const;
    void SomebodyLeft() const;

private:
    void Show(bool isShown) const;
};

class EnterVisibleTrigger : public ComponentOf<EnterVisibleTrigger, PlayerTrigger>,
                            public ThingsToShow {
public:
    void Started() override { Begin(); }
    void Entered(Object&) override { SomebodyCame(); }
    void Left(Object&) override { SomebodyLeft(); }
};

// Leaves its things as they are until the player comes.
class EnterTriggerObjActive : public ComponentOf<EnterTriggerObjActive, EnterVisibleTrigger> {
public:
    EnterTriggerObjActive() { OnStartVisible = true; }
};

// For the main camera.
class EnterVisibleTriggerS : public ComponentOf<EnterVisibleTriggerS>, public ThingsToShow {
public:
    void Started() override { Begin(); }
    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
};

// For cars. What one has brought stays.
class EnterVisibleTriggerCar : public ComponentOf<EnterVisibleTriggerCar>, public ThingsToShow {
public:
    void Started() override { Begin(); }
    void TriggerEnter(Collider& other) override;
};
