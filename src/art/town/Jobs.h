// The builders. Each list entry is one independent piece of work.
#pragma once
#include "art/town/Site.h"

#include <functional>

namespace art::town {

using Job = std::function<void(Site&)>;

void GroundJobs(const World& w, std::vector<Job>& jobs); // ground, water, hills at the horizon
void HouseJobs(const World& w, std::vector<Job>& jobs);  // every building of the plan
void StreetJobs(const World& w, std::vector<Job>& jobs); // lamps, poles, trees, fences, signals
void PlaceJobs(const World& w, std::vector<Job>& jobs);  // parks, beach, harbour, amusement park
void WatersideJobs(std::vector<Job>& jobs);              // shores, banks and their steps

std::vector<Mesh> RoundTrees(); // for Town::trees

void DrawWaters(Site& site);

void Furnish(Site& site, const House& house); // what stands in its rooms

} // namespace art::town
