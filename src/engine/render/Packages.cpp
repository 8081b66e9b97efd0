/*
 * Builds Filament materials from packages that are compiled into the program. The arrays hold the
 * bytes, kPackages gives each a name, and LoadMaterial searches that table and hands the bytes to
 * Filament's builder. A new material needs both an array and a row.
 */
#include "engine/render/Packages.h"

#include <filament/Material.h>

#include <algorithm>
#include <cassert>
#include <cstdint>
#include <iterator>
#include <span>

namespace {

// clang-format off
constexpr uint8_t kFading[] = {
#include "materials/fading.inc"
};
// The preprocessor puts the include's text between the braces, so it must be a comma-separated
// list of values that fit in a byte.
constexpr uint8_t kDrops[] = {
#include "materials/drops.inc"
};
constexpr uint8_t kGlass[] = {
#include "materials/glass.inc"
};
constexpr uint8_t kGlow[] = {
#include "materials/glow.inc"
};
constexpr uint8_t kHalo[] = {
#include "materials/halo.inc"
};
constexpr uint8_t kLeaves[] = {
#include "materials/leaves.inc"
};
constexpr uint8_t kOutline[] = {
#include "materials/outline.inc"
};
constexpr uint8_t kParticle[] = {
#include "materials/particle.inc"
};
constexpr uint8_t kPlain[] = {
#include "materials/plain.inc"
};
constexpr uint8_t kSimple[] = {
#include "materials/simple.inc"
};
constexpr uint8_t kSimpleBeamed[] = {
#include "materials/simplebeamed.inc"
};
constexpr uint8_t kSimpleLeaves[] = {
#include "materials/simpleleaves.inc"
};
constexpr uint8_t kSky[] = {
#include "materials/sky.inc"
};
constexpr uint8_t kWater[] = {
#include "materials/water.inc"
};
constexpr uint8_t kWire[] = {
#include "materials/wire.inc"
};
constexpr uint8_t kWorld[] = {
#include "materials/world.inc"
};
// clang-format on

constexpr struct {
    std::string_view name;
    // A view into one of the arrays above, which last as long as the program.
    std::span<const uint8_t> bytes;
} kPackages[] = {
    {"fading", kFading},     {"drops", kDrops},
    {"halo", kHalo},         {"glass", kGlass},
    {"glow", kGlow},         {"outline", kOutline},
    {"particle", kParticle}, {"plain", kPlain},
    {"simple", kSimple},     {"sky", kSky},
    {"water", kWater},       {"world", kWorld},
    {"leaves", kLeaves},     {"simpleleaves", kSimpleLeaves},
    {"wire", kWire},         {"simplebeamed", kSimpleBeamed},
};

} // namespace

// The name must be in the table. Each call builds another material, which the caller has to
// destroy; Paints keeps them by name to build each just once.
filament::Material* LoadMaterial(filament::Engine& engine, std::string_view name) {
    const auto package = std::ranges::find(kPackages, name, [](auto& p) { return p.name; });
    assert(package != std::end(kPackages));
    return filament::Material::Builder()
        .package(package->bytes.data(), package->bytes.size())
        .build(engine);
}
