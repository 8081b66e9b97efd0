/*
 * Finds a class's named call and makes compiler type names readable.
 */
#include "engine/objects/ComponentClass.h"

#include <algorithm>
#include <cstdlib>
#include <cxxabi.h>
#include <memory>

const NamedCall* ComponentClass::Find(std::string_view function) const {
    // A class's own calls stand before inherited ones, so its own wins when names are equal.
    const auto found = std::ranges::find(calls, function, &NamedCall::name);
    return found == calls.end() ? nullptr : &*found;
}

std::string ComponentClass::NameOf(const std::type_info& type) {
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    return name ? name.get() : type.name();
}
