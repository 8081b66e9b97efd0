// Whoever a vehicle bumps into tumbles out of its way, and gets up angry. Nobody is hurt, for those
// who lie cannot be hit. Ramming brings it along.
#pragma once

#include "engine/objects/Object.h"

#include <deque>

class CharacterStatus;

// Before any vehicle: small children, animals, and townspeople whom the player does not fight.
bool JumpsAside(const Object& who);

class KnockOver : public ComponentOf<KnockOver> {
public:
    float LeastSpeed = 2.5f; // metres a second; slower it only pushes

    void Created() override;
    bool Bump(const Collision& collision); // false if that was nobody, or they stay on their feet
    bool IsSlow() const { return IsSlowerThan(LeastSpeed); }

private:
    bool IsSlowerThan(float speed) const;
    void Scold();

    std::deque<Ref<CharacterStatus>> down_; // the first one gets up first
};
