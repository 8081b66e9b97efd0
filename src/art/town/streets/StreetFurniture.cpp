// Signals at the crossings, and small things on the pavements.
#include "art/town/streets/Streets.h"

namespace art::town {

namespace {

// One for each street that leads to a crossing: the game lights them.
void Signals(Site& site) {
    // Built once and stood at every corner.
    static const Structure kSignal = TrafficLight();
    for (size_t i = 0; i < site.plan.crossings.size(); ++i)
        for (int street = 0; street < 4; ++street) {
            const Vec2 middle = site.plan.crossings[i];
            const float yaw = 90.f * float(street);
            const Vec3 p = Away({middle.x, 0, middle.y}, yaw, 4.6f, 4.4f);
            // Beyond these limits or on the plaza there is no signal, and no place is recorded
            // either, so the numbers may have holes.
            if (p.z > 346 || p.x > 246 || site.plan.IsOnPlaza(p.x, p.z)) continue;
            site.Stand(kSignal, p.x, p.z, yaw);
            site.Box({p.x - 0.1f, 0, p.z - 0.1f}, {p.x + 0.1f, 4.5f, p.z + 0.1f}, Layer::Furniture);
            // The last digit is the street, from 0 to 3, and those before it are the crossing:
            // "Signal 120" is street 0 of crossing 12.
            site.out.places.push_back(
                {"Signal " + std::to_string(i) + std::to_string(street), p, yaw});
        }
}

void BusStops(Site& site) {
    constexpr Placed kStops[] = {
        {60, 10.9f, 180}, {130, 1.1f, 0}, {100, -224.1f, 180}, {236, 80, 90}};
    for (const auto& [x, z, yaw] : kStops) {
        site.Stand(BusStop(), x, z, yaw);
        const Vec3 foot = site.land.At(x, z);
        // The first block is behind the stop's point, the second is thin and 1.9 m to the side.
        site.BlockBefore(Away(foot, yaw, -0.85f), yaw, 2.7f, 2.4f, 0.7f); // glass and bench
        site.BlockBefore(Away(foot, yaw, -0.05f, -1.9f), yaw, 0.1f, 2.3f, 0.1f);
    }
}

void PostBoxes(Site& site) {
    constexpr Placed kBoxes[] = {
        {92, 11.4f, 180}, {193, -12.6f, 180}, {66, -19.4f, 0}, {2.4f, -60, 90}};
    for (const auto& [x, z, yaw] : kBoxes) Put(site, PostBox(), x, z, yaw, {0.25f, 0.65f, 0.25f});
}

void VendingMachines(Site& site) {
    // Each machine gets its place in the table as its seed, so inserting one changes those after
    // it.
    uint32_t seed = 0;
    for (const auto& [x, z, yaw] : kVendingMachines) {
        site.Stand(VendingMachine(seed++), x, z, yaw); // its front is there
        // Moved back by 0.77 m because the table names the front of the machine, not its middle.
        site.BlockBefore(Away(site.land.At(x, z), yaw, -0.77f), yaw, 1.04f, 1.9f, 0.78f);
    }
}

} // namespace

void StreetFurniture(Site& site) {
    Signals(site);
    BusStops(site);
    PostBoxes(site);
    VendingMachines(site);
}

} // namespace art::town
