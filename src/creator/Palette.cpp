/*
 * Numbers the colors that can be chosen and finds a color by its number. Shades and singles go
 * into one map, built at the first call and shared from then on.
 */
#include "creator/CharaLook.h"

namespace {

constexpr Color kUnlisted = 0x1e1e1e;

// Five shades of each, from dark to light. The rows begin at 1, 11, 21 ...
constexpr Color kShades[][5] = {
    {0x1e1e1e, 0x444444, 0x7e7e7e, 0xaeaeae, 0xeeeeee},
    {0x580000, 0x800000, 0xbf0000, 0xff0000, 0xffb6b6},
    {0x401600, 0x652400, 0xb64000, 0xff6f00, 0xffb085},
    {0x403900, 0x646500, 0xb3b600, 0xf1ff00, 0xf4ff89},
    {0x0a4000, 0x086500, 0x0eb600, 0x09ff00, 0x89ff8a},
    {0x004035, 0x006554, 0x00b672, 0x00ffab, 0x89ffbf},
    {0x002540, 0x002b65, 0x0063b6, 0x0080ff, 0x89e2ff},
    {0x1f0040, 0x3a0065, 0x7700b6, 0x9d00ff, 0xe589ff},
};

// Follows 75, the last shade of the eighth row. A ninth row would begin at 81 and be overwritten
// by singles. LookWidgets.cpp repeats this number for its sorting, so both must change together.
constexpr int kFirstSingle = 76;
constexpr Color kSingles[] = {0xdd5656, 0xda9058, 0xc8c870, 0x64c864, 0x6ea0d2, 0xa064c8,
                              0x8c4646, 0x967846, 0x969650, 0x509650, 0x506e96, 0x644182,
                              0xff05ce, 0xff4fdd, 0xff8be9, 0xffbff3, 0xcb59a2, 0x000000,
                              0xff2633, 0xff268e, 0xd226ff, 0x4426ff, 0x263cff, 0x1cb4f5,
                              0x26ff2c, 0xff6126, 0xff3926, 0x8e4d1a, 0xfac832};

} // namespace

const std::map<int, Color>& Palette() {
    static const std::map<int, Color> colors = [] {
        std::map<int, Color> all;
        int first = 1;
        for (const auto& row : kShades) {
            // Each row fills five numbers of its ten: 1 to 5, then 11 to 15. Those between, such
            // as 6, stay unlisted and get kUnlisted from PaletteColor.
            for (int i = 0; i < 5; ++i) all[first + i] = row[i];
            first += 10;
        }
        int number = kFirstSingle;
        for (const Color color : kSingles) all[number++] = color;
        return all;
    }();
    return colors;
}

Color PaletteColor(int number) {
    const auto found = Palette().find(number);
    return found == Palette().end() ? kUnlisted : found->second;
}
