// A number that almost any damage changes, and a change of one byte always.
#pragma once

#include <cstdint>
#include <string_view>

constexpr uint64_t ChecksumOf(std::string_view bytes, uint64_t sum = 1469598103934665603ull) {
    for (const char c : bytes) sum = (sum ^ uint8_t(c)) * 1099511628211ull;
    return sum;
}
