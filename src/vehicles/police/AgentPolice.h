// A police car on call. It chases whomever its AgentController has as target, bumps them over
// without hurting them, and drives home when that is over; where nobody looks it is gone.
//   car.Get<AgentPolice>()->SendAfter(troublemaker, point);
#pragma once

#include "engine/objects/Object.h"

class AICarDriver;

class AgentPolice : public ComponentOf<AgentPolice> {
public:
    static constexpr int kOrder = -15; // between its agent and its driver

    float patrolSpeed = 70; // kilometres an hour
    Ref<Object> Home;       // where it goes afterwards
    Ref<Object> Officer;    // at the wheel

    static void AddTo(Object& car); // with its mind and its driver

    void SendAfter(Object& attacker, const Object* point); // from there, or from where it stands
    void GiveUp();
    void Hide();                // until it is sent again
    bool AreWePolicing() const; // or does it drive home
    void PlaySiren();
    void StopSiren();

    void Started() override;
    void Frame() override;
    void Wrecked();
    void Mended() { SetEnabled(true); }
    void HoursPass(); // enough to be home again
    static inline const std::vector<NamedCall> kCalls = {{"Wrecked", &AgentPolice::Wrecked},
                                                         {"Mended", &AgentPolice::Mended},
                                                         {"ClockJumped", &AgentPolice::GiveUp},
                                                         {"HoursPass", &AgentPolice::HoursPass}};

private:
    bool IsOver(const Object& prey);
    void Chase(const Object& prey);
    void GoHome();

    Ref<AICarDriver> myAIDriver;
    float lostFor_ = 0, chasedFor_ = 0; // seconds
};
