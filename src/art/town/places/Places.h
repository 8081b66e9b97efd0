// The open places of the town. Each is one job.
#pragma once

namespace art::town {

class Site;

void Campus(Site& site);
void SportsGrounds(Site& site);
void ShoppingStreet(Site& site);
void Nakayoshi(Site& site);
void Playground(Site& site);
void ShrineGrounds(Site& site);
void CatGod(Site& site);
void ChapelHill(Site& site);
void HospitalTerrace(Site& site);
void Promenade(Site& site);
void Waterway(Site& site);
void Arena(Site& site);
void Beach(Site& site);
void BeachToys(Site& site);
void BeachHouse(Site& site);
void Harbour(Site& site);
void AmusementPark(Site& site);
void CastleGrounds(Site& site);
void PalaceGrounds(Site& site);
void LakeHotel(Site& site);
void Showers(Site& site); // at the pool and the beach
void Farmland(Site& site);
void Passersby(Site& site);

} // namespace art::town
