// Chance that is the same in every run with the same seed.
#pragma once

#include <cstdint>
#include <iterator>

class Random {
public:
    explicit Random(uint64_t seed = 1) : state_(seed) {}
    uint64_t Next() {
        uint64_t z = (state_ += 0x9E3779B97F4A7C15ull);
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
        return z ^ (z >> 31);
    }
    float Unit() { return float(Next() >> 40) * 0x1p-24f; } // 0 up to, not with, 1
    float Range(float from, float to) { return from + (to - from) * Unit(); }
    int Range(int from, int below) { // leaves out the upper bound
        return below <= from ? from : from + int(Next() % uint64_t(int64_t(below) - from));
    }
    bool Chance(float share) { return Unit() < share; }
    template <class List> auto& OneOf(List&& list) { // which must not be empty
        return list[size_t(Range(0, int(std::size(list))))];
    }

private:
    uint64_t state_;
};
