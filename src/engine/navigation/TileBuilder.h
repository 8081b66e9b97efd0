// Turns the geometry of one tile into the polygons that people walk on (Recast).
#pragma once

#include "engine/navigation/NavMesh.h"

std::map<TilePlace, TileGeometry> SortIntoTiles(const NavGeometry& geometry,
                                                const NavSettings& settings);
// A doorway with the ground on both sides, out to where the walls no longer matter.
NavBox ThresholdOf(const NavDoorway& doorway, const NavSettings& settings);
// Of all that decides the result.
uint64_t HashOf(const TileGeometry& tile, const NavSettings& settings);
// Only reads, so many can be built at once. Empty if there is no ground.
std::vector<unsigned char> BuildTile(TilePlace place, const TileGeometry& tile,
                                     const NavSettings& settings);
