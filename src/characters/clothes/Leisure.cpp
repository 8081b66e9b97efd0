/*
 * Works out free-time clothes and their colour from sex and number alone, with nothing stored.
 */
#include "characters/clothes/Leisure.h"

#include "characters/CharacterStatus.h"

#include <algorithm>

namespace {

using enum Cloth;

constexpr int kKinds = 3;
constexpr Cloth kClothes[][kKinds] = {{ShifukuT, ShifukuTanpan, ShifukuNewJacket},
                                      {ShifukuOldOnePiece, ShifukuBrausu, ShifukuNewOnePiece}};
// Ten of them for three kinds: only every thirtieth is dressed alike.
constexpr Color kColors[] = {0xe0604a, 0x5cc2b4, 0xf2c14e, 0x6f9bd8, 0xb98ac9,
                             0x8fbf6a, 0xf4a0b0, 0xf2ead8, 0x4f6a8f, 0xf08a5a};

} // namespace

// The comparison picks the row, 1 for Sex 1 and 0 for all else. ID 7 with Sex 1 gives
// kClothes[1][1], ShifukuBrausu.
Cloth LeisureClothOf(const CharacterStatus& who) { return kClothes[who.Sex == 1][who.ID % kKinds]; }

bool IsForLeisure(Cloth cloth) {
    return std::ranges::any_of(kClothes,
                               [&](const auto& kinds) { return std::ranges::count(kinds, cloth); });
}

// Number 23 gets the colour at index 3.
Color LeisureColorOf(int number) { return kColors[size_t(number) % std::size(kColors)]; }
