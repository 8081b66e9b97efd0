// Who can meet whom: by layers, by single pairs, and because some things never need to.
#pragma once

#include "engine/physics/Placed.h"

class Filter : public btOverlapFilterCallback {
public:
    Filter();
    ~Filter() override;

    bool Ignores(int a, int b) const { return ignored_[size_t(a)] & 1u << b; }
    void Ignore(int a, int b, bool ignore);
    bool CanMeet(const PlacedCollider& a, const PlacedCollider& b) const;
    bool needBroadphaseCollision(btBroadphaseProxy* first,
                                 btBroadphaseProxy* second) const override;

private:
    uint32_t ignored_[32] = {}; // a bit a layer
};
