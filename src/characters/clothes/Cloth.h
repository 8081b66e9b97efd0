// What the town's people can wear.
#pragma once

#include <optional>
#include <string>
#include <string_view>

enum class Cloth {
#define CLOTH(name, man, woman) name,
#include "characters/clothes/Clothes.inc"
#undef CLOTH
};
constexpr int kCloths = 0
#define CLOTH(name, man, woman) +1
#include "characters/clothes/Clothes.inc"
#undef CLOTH
    ;

std::optional<Cloth> ClothNamed(std::string_view name);
std::string OutfitOf(Cloth cloth, int Sex); // in the wardrobe; empty: there is none for them
