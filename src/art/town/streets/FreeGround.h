#pragma once
#include "art/town/Site.h"

namespace art::town {

// Keeps what grows off ways, houses, water, things and people's places.
class FreeGround {
public:
    explicit FreeGround(const World& world);
    bool Has(float x, float z, float room) const;

private:
    using Key = std::pair<int, int>;

    const Plan& plan_;
    const Land& land_;
    std::vector<Rect> taken_;
    std::map<Key, std::vector<Vec2>> points_; // by the cell that they are in

    void Take(const Rect& r, float margin = 0) { taken_.push_back(r.Grown(margin)); }
    void TakeHouses();
    void TakeFences();
    void TakeCoaster();
    void TakeVendingMachines();
    bool IsByPoint(float x, float z) const;
    static Key KeyOf(float x, float z);
};

} // namespace art::town
