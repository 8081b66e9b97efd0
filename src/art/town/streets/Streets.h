// Everything along the ways. Each is one job.
#pragma once
#include "art/town/Jobs.h"
#include "art/town/places/Outdoors.h"

namespace art::town {

constexpr Placed kVendingMachines[] = {
    {-11.2f, -14.4f, 90}, {-11.2f, -13.2f, 90}, {58.6f, -19.3f, 0}, {108.6f, -12.6f, 180},
    {168, -19.3f, 0},     {-8.2f, -67.2f, 180}, {77.6f, -239, 0},   {105, 119.6f, 0},
    {-128.6f, -24, -90},  {-124, -120, -90},    {800, 1484, 0},     {-5, 246, 90}};

void StreetLights(Site& site);
void StreetFurniture(Site& site); // signals, bus stops, post boxes, vending machines
void Fences(Site& site);
void Bridges(Site& site);

void WoodJobs(const World& world, std::vector<Job>& jobs); // trees, meadows, azaleas

} // namespace art::town
