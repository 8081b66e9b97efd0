// How many kinds a list of them has, counted from 0 on. It goes by their names, so nobody who asks
// has to hear of a new one at the end.
//   enum class Club { None, Soccer };     CountOf<Club>() is 2
#pragma once

#include <string_view>

template <class E, E kind> constexpr bool HasName() {
    constexpr std::string_view mark = "kind = ", self = __PRETTY_FUNCTION__;
    return self[self.rfind(mark) + mark.size()] != '('; // "Club::Soccer", but "(Club)2"
}

template <class E, int count = 0> constexpr int CountOf() {
    if constexpr (HasName<E, E(count)>())
        return CountOf<E, count + 1>();
    else
        return count;
}

template <class E> constexpr bool IsKnown(E kind) {
    return int(kind) >= 0 && int(kind) < CountOf<E>();
}
