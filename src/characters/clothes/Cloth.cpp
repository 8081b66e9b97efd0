/*
 * Finds outfits by name and by sex; the table comes from the same list as the enum, so a Cloth is
 * the index of its row.
 */
#include "characters/clothes/Cloth.h"

#include <algorithm>
#include <iterator>

namespace {

struct Outfit {
    std::string_view name, man, woman;
};
constexpr Outfit kOutfits[] = {
#define CLOTH(name, man, woman) {#name, man, woman},
#include "characters/clothes/Clothes.inc"
#undef CLOTH
};

} // namespace

std::optional<Cloth> ClothNamed(std::string_view name) {
    const auto found = std::ranges::find(kOutfits, name, &Outfit::name);
    // The third row, two from the start, is Cloth(2).
    return found == std::end(kOutfits) ? std::nullopt
                                       : std::optional(Cloth(found - std::begin(kOutfits)));
}

std::string OutfitOf(Cloth cloth, int Sex) {
    const Outfit& outfit = kOutfits[size_t(cloth)];
    return std::string(Sex == 0 ? outfit.man : outfit.woman);
}
