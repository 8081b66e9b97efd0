// What a building looks like, for which Looks.cpp has a line each, and how its rooms differ from
// it.
#pragma once
#include "art/shapes/Chance.h"
#include "art/shapes/Palette.h"
#include "art/town/Plan.h"
#include "art/town/Side.h"

#include <span>

namespace art::town {

struct Look {
    enum Roof { Flat, Gable, Hip, Barrel, None };
    enum Light { Strips, Lanterns, Globes, Pendants, PaperBalls, Spots, Unlit }; // on the ceilings
    enum Leaf { Slide, Turn, Automatic, Paper };
    Color outside = pal::kCream, frame = pal::kWhite, base = pal::kStone;
    Roof roof = Flat;
    Color tiles = pal::kRoofSlate;
    float rise = 0.42f, eaves = 0.6f, curl = 0; // rise as a share of half the depth
    Color inside = 0xfdf6e6, floor = 0xdcb483, ceiling = 0xfdfbf5, skirting = 0xb98a5e;
    Leaf leaf = Slide;
    float sill = 0.9f, head = 2.25f, window = 1.9f, gap = 0.9f; // windows; window 0: none
    Color dado = 0;     // panels on the lower part of the walls, inside
    Color band = 0;     // a coloured strip at each floor
    Color lower = 0;    // the ground floor, if it differs
    Color pilaster = 0; // upright strips between the windows
    Color curtain = 0;  // beside each window, inside
    Light light = Strips;
    Color shade = 0xffecc0; // of pendants, paper balls and spots
    float cord = 1.3f;      // how far those that hang do so, if people walk beneath
    Color checks = 0;       // every second tile of the floor
    bool shopFront = false; // wide panes beside the door, none elsewhere
    Color glass = 0x9fc8e0; // painted panes
};
Look LookOf(const House& house, Chance& dice);

constexpr uint8_t On(Side wall) { return uint8_t(1 << wall); }
constexpr uint8_t kWindowless = On(South) | On(East) | On(North) | On(West);

struct In;
struct Interior {
    std::string_view id; // the room's in the plan; empty: any
    void (*furnish)(In&) = nullptr;
    Color floor = 0, walls = 0; // 0: those of the building
    uint8_t blind = 0;          // walls without windows: On(North) | On(East)
};
// One like all others, if nothing is said of it.
const Interior& InteriorOf(std::span<const Interior> rooms, std::string_view room);

} // namespace art::town
