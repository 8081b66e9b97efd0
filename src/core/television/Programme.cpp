/*
 * Holds the fixed table of looks that Television goes through by index and Screens draws from.
 */
#include "core/television/Programme.h"

using namespace ui;

namespace {

// The order is that of the broadcast. In the first row the camera stands 2 + 7.6 = 9.6 metres
// before the counter; the funfair's negative distance puts it 12 - 22 = -10, behind its point.
constexpr Programme kProgrammes[] = {
    {"たこ焼き屋", "tv.takoyaki", 128, "Clerks[12]", 2, 7.6f, 4, 1.7f, Icon::Food, theme.orange},
    {"shop.bakery", "tv.bakery", 147, "Clerks[1]", 8, 4.5f, -12, 2, Icon::Food, theme.yellow},
    {"ソフトクリーム屋", "tv.soft", 149, "Clerks[8]", 1.6f, 7.6f, 4.7f, 1.7f, Icon::Sun,
     theme.blue},
    {"カフェ", "tv.cafe", 142, "Clerks[9]", 10, 8.8f, 4, 1.8f, Icon::Drink, theme.green},
    {"place.funfair", "tv.funfair", 106, "warp.amusement_park", 12, -22, -6, 2.2f, Icon::Star,
     theme.purple},
    {"ケーキ屋", "tv.cake", 133, "Clerks[10]", 6.5f, 8.8f, 3.5f, 1.8f, Icon::Heart, theme.pink},
    {"寿司屋", "tv.sushi", 143, "Clerks[6]", 8.3f, 5, -12, 2, Icon::Star, theme.red},
    {"コンビニ", "tv.store", 148, "Clerks[5]", 6.5f, 9.1f, -7.5f, 1.8f, Icon::Shop, theme.green},
    {"shop.eel", "tv.eel", 141, "Clerks[7]", 9.8f, 10.8f, 4.4f, 2.3f, Icon::Water, theme.blue},
};

} // namespace

std::span<const Programme> Programmes() { return kProgrammes; }
