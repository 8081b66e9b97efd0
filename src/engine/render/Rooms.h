// The rooms of houses. From afar their panes are painted, and nobody sees what is within.
#pragma once

#include "math/Bounds.h"

#include <cstdint>
#include <map>
#include <unordered_map>
#include <utility>
#include <vector>

class MeshRenderer;

class Rooms {
public:
    struct Room {
        Bounds box, house;
        float nearness; // metres to the house from which on it is seen
    };
    static bool IsOne(const MeshRenderer& renderer); // all of it is seen only from near by
    void Add(uint32_t slot, const MeshRenderer& renderer);
    void Remove(uint32_t slot);
    bool TakeChange() { return std::exchange(hasChanged_, false); } // then all are looked up anew
    const Room* Around(Vec3 at) const;

private:
    using Cell = std::pair<int, int>;
    template <class F> static void ForCells(const Bounds& box, F use);

    std::unordered_map<uint32_t, Room> rooms_; // by slot
    std::map<Cell, std::vector<const Room*>> cells_;
    bool hasChanged_ = false;
};
