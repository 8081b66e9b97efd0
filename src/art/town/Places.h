// The open places of the town. Each is one job.
#pragma once

namespace art::town {

class Site;

void Campus(Site& s);
void ShoppingStreet(Site& s);
void Nakayoshi(Site& s);
void ShrineGrounds(Site& s);
void CatGod(Site& s);
void ChapelHill(Site& s);
void HospitalTerrace(Site& s);
void Promenade(Site& s);
void Waterway(Site& s);
void Arena(Site& s);
void Shore(Site& s);
void AmusementPark(Site& s);
void CastleGrounds(Site& s);
void PalaceGrounds(Site& s);
void Countryside(Site& s);
void Showers(Site& s); // at the pool and the beach
void Farmland(Site& s);

} // namespace art::town
