/*
 * Appends the open places to the caller's list of jobs, then lets WatersideJobs add its own; none
 * of them runs here.
 */
#include "art/town/places/Places.h"

#include "art/town/Jobs.h"

namespace art::town {

void PlaceJobs(const World&, std::vector<Job>& jobs) {
    // All names need the same signature, or auto* cannot be deduced.
    for (auto* job :
         {Campus,        SportsGrounds,   Nakayoshi,      Playground,    ShrineGrounds, CatGod,
          ChapelHill,    HospitalTerrace, Promenade,      Waterway,      Arena,         Beach,
          BeachToys,     BeachHouse,      Harbour,        AmusementPark, LakeHotel,     Showers,
          CastleGrounds, PalaceGrounds,   ShoppingStreet, Farmland,      Passersby})
        jobs.push_back(job);
    WatersideJobs(jobs);
}

} // namespace art::town
