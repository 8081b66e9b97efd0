/*
 * Sorts ground into materials by comparing the red, green and blue of its colour, with
 * Surface::Matt for colours that fit no rule.
 */
#include "art/town/ground/Soils.h"

namespace art::town {

Surface SoilOf(Color color) {
    const int r = color >> 16 & 255, g = color >> 8 & 255, b = color & 255;
    if (g > r + 12 && g > b + 40) return kLawn;
    if (r < g || g < b || r - g > 46) return Surface::Matt;
    if (r - b < 16) return r < 0xc8 ? kAsphalt : Surface::Matt;
    if (r < 0xc8) return Surface::Matt;
    return r - b < 47 ? kPaving : r - b < 100 ? kSand : Surface::Matt;
}

} // namespace art::town
