// Who is near whom: everybody sorted into squares of the ground.
#pragma once

#include "math/Vec.h"

#include <array>
#include <cstdint>
#include <vector>

class Neighbours {
public:
    static constexpr float kReach = 3; // metres; also the size of a square

    void Clear(size_t count) {
        first_.fill(-1);
        next_.assign(count, -1);
    }
    void Add(size_t who, Vec3 at) {
        int& first = first_[SquareOf(at.x, at.z)];
        next_[who] = first;
        first = int(who);
    }
    // Everybody within reach, and some beyond it.
    template <class F> void ForNear(Vec3 at, F use) const {
        std::array<uint32_t, 9> seen; // squares far apart can share a list
        size_t count = 0;
        for (int x = -1; x <= 1; ++x)
            for (int z = -1; z <= 1; ++z) {
                const uint32_t square =
                    SquareOf(at.x + float(x) * kReach, at.z + float(z) * kReach);
                const auto end = seen.begin() + count;
                if (std::find(seen.begin(), end, square) != end) continue;
                seen[count++] = square;
                for (int who = first_[square]; who >= 0; who = next_[size_t(who)]) use(size_t(who));
            }
    }

private:
    static uint32_t SquareOf(float x, float z) {
        const auto part = [](float at) { return uint32_t(int(std::floor(at / kReach))); };
        return (part(x) * 73856093u ^ part(z) * 19349663u) % 1024;
    }
    std::array<int, 1024> first_;
    std::vector<int> next_;
};
