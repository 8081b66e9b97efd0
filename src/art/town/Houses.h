// The outsides of the buildings.
#pragma once
#include "art/town/Frame.h"
#include "art/town/Jobs.h"

namespace art::town {

Look LookOf(const House& h, Chance& dice); // looks.cpp

void ShopGoods(Site& s, const House& h, Chance& dice); // what stands and hangs before a shop
void ShopCorner(Site& s, const House& h, const Look& look, Chance& dice);

void QuayWalls(Mesh& m, const House& h); // facades.cpp
void BarnFront(Mesh& m, const House& h);
void GymWalls(Mesh& m, const House& h);

void Gate(Site& s, const House& h); // landmarks.cpp
void Tunnel(Site& s, const House& h);
void CoasterStation(Site& s, const House& h);
void SchoolFront(Site& s, const House& h);
void Keep(Site& s, const House& h);
void Chapel(Site& s, const House& h);
void Shrine(Site& s, const House& h);
void Palace(Site& s, const House& h);
void Tower(Site& s, const House& h);
void Hideout(Site& s, const House& h);

} // namespace art::town
