// What changes how large people are. The player passes through mists unchanged.
#pragma once

#include "engine/objects/Object.h"

class CharacterStatus;

class SmallTrigger : public ComponentOf<SmallTrigger> {
public:
    void TriggerEnter(Collider& other) override;
};

// A room from which people come with the proportions of a child, and the next time with their own.
class ChangeBodyTrigger : public ComponentOf<ChangeBodyTrigger> {
public:
    void Started() override { Every(kBetweenLooks, kBetweenLooks, &ChangeBodyTrigger::SeeOff); }
    void TriggerEnter(Collider& other) override;

private:
    static constexpr float kBetweenLooks = 0.2f; // seconds
    void SeeOff();

    std::vector<Ref<CharacterStatus>> visitors_;
};

class BigFaceTrigger : public ComponentOf<BigFaceTrigger> {
public:
    void TriggerEnter(Collider& other) override;

private:
    std::vector<Ref<Object>> instanceIDs_; // each head grows once in the same mist
};
