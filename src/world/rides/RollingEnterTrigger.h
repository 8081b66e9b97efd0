// A stage that turns while others than the player stand in its trigger, each on a place.
#pragma once

#include "world/movers/AnimeRotate.h"

#include <array>

class RigidbodyCharacterController;

class RollingEnterTrigger : public ComponentOf<RollingEnterTrigger, AnimeRotate> {
public:
    std::array<Ref<RigidbodyCharacterController>, 9> rbccS; // by place

    static RollingEnterTrigger& AddTo(Object& stage, float radius);
    void RunFor(float seconds); // then it is gone, and so is its base

    static const std::vector<NamedCall> kCalls;
    void Created() override;
    void Frame() override;
    void TriggerStay(Collider& other) override; // the player may leave somebody standing there
    void TriggerExit(Collider& other) override;

private:
    void RunDown();
    void HoursPass(); // skipped ones count
    void LetOff(Ref<RigidbodyCharacterController>& rider);

    bool runsDown_ = false;
};
