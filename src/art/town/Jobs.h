// The builders. Each list entry is one independent piece of work.
#pragma once
#include "art/town/Site.h"

#include <functional>

namespace art::town {

using Job = std::function<void(Site&)>;

void GroundJobs(const World& world, std::vector<Job>& jobs); // ground, water, hills at the horizon
void HouseJobs(const World& world, std::vector<Job>& jobs);  // every building of the plan
void StreetJobs(const World& world, std::vector<Job>& jobs); // lamps, poles, trees, fences, signals
void PlaceJobs(const World& world, std::vector<Job>& jobs); // parks, beach, harbour, amusement park
void WatersideJobs(std::vector<Job>& jobs);                 // shores, banks and their steps

void DrawWaters(Site& site);

} // namespace art::town
