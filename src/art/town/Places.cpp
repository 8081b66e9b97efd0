/*
 * Fills the list of jobs with one function for each open place, in a fixed order, and then hands
 * the list on to WatersideJobs.
 */
#include "art/town/Places.h"

#include "art/town/Jobs.h"

namespace art::town {

void PlaceJobs(const World&, std::vector<Job>& jobs) {
    for (auto* job : {Campus, Nakayoshi, ShrineGrounds, CatGod, ChapelHill, HospitalTerrace,
                      Promenade, Waterway, Arena, Shore, AmusementPark, Countryside, Showers,
                      CastleGrounds, PalaceGrounds, ShoppingStreet, Farmland})
        jobs.push_back(job);
    WatersideJobs(jobs);
}

} // namespace art::town
