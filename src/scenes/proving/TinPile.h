// Tins to throw at. Each clatters when it falls, and a bell stacks them up again.
#pragma once

#include "kit/services/Interactable.h"

class Clatter : public ComponentOf<Clatter> {
public:
    void CollisionEnter(const Collision& collision) override;

private:
    double last_ = -1;
};

class TinBell : public ComponentOf<TinBell, Interactable> {
public:
    std::vector<Ref<Object>> Tins;

    void Started() override; // they stand as they are to stand
    void Interact(Object& who) override;
    std::optional<Place> TargetPoint(Object& who) override;

private:
    std::vector<Place> places_;
};
