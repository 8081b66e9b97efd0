/*
 * Lists the work along the ways: the woods first, then four jobs.
 */
#include "art/town/streets/Streets.h"

namespace art::town {

void StreetJobs(const World& world, std::vector<Job>& jobs) {
    WoodJobs(world, jobs);
    for (auto* job : {StreetLights, StreetFurniture, Fences, Bridges}) jobs.push_back(job);
}

} // namespace art::town
