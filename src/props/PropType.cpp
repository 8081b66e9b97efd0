/*
 * Turns prop types into their names and back. The enum and kNames come from the same list, so a
 * type's number is its place in the array.
 */
#include "props/PropType.h"

#include <algorithm>

namespace {

constexpr std::string_view kNames[] = {
#define PROP(name, path) #name,
#include "props/PropTypes.inc"
#undef PROP
};

} // namespace

std::string_view NameOf(PropType type) { return kNames[size_t(type)]; }

std::optional<PropType> PropNamed(std::string_view name) {
    const auto found = std::ranges::find(kNames, name);
    return found == std::end(kNames) ? std::nullopt
                                     : std::optional(PropType(found - std::begin(kNames)));
}
