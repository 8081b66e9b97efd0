// The colours that many things of the town share.
#pragma once
#include "art/shapes/Mesh.h"

namespace art::pal {

// clang-format off
constexpr Color
    kWhite = 0xfdfbf5, kCream = 0xfff1d6, kPlaster = 0xf6e6cb, kPeach = 0xffd3b0, kRose = 0xf7c0c4, kMint = 0xcfeadb, kSkyWall = 0xcfe4f5, kLemon = 0xffe79a, kLilac = 0xddd0ee,   // walls
    kRoofRed = 0xdb6f57, kRoofBlue = 0x5b8cc0, kRoofTeal = 0x4fa39a, kRoofBrown = 0x9a6b52, kRoofSlate = 0x6b7590, kTile = 0x4d5a78,                                           // roofs
    kWood = 0xc8935c, kPaleWood = 0xe8c593, kDarkWood = 0x7a5038, kVermilion = 0xe5502f, kGold = 0xf5c542, kStone = 0xcdc6ba, kDarkStone = 0x9c968e,                               // shrine, castle
    kGilt = 0xe6c26a, kVelvet = 0xb83a4a, kOldRed = 0xa83a34, kIndigo = 0x2f4a7a, kTatami = 0xcfd29a,                                                                         // rooms
    kGrass = 0x98cf6b, kMeadow = 0x86c25c, kLeaf = 0x67b558, kDeepLeaf = 0x4c9a52, kBlossom = 0xffc4d8, kBlossomDeep = 0xf59bbb, kTrunk = 0x8a6248, kSand = 0xecd9b0, kWater = 0x5fc3e0,   // nature
    kAsphalt = 0xaba9a8, kPaint = 0xfdfdf8, kPavement = 0xe9dfcd, kCurb = 0xc8c2b6, kSteel = 0xb9c1ce, kIron = 0x5a6274, kGlass = 0xaedcf0, kLamp = 0xffe9b0;                       // street
// clang-format on

} // namespace art::pal
