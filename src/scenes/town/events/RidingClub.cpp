/*
 * Creates the riding club's manager, gives it the horses' points from the site and adds the fixed
 * corners of the round, in their order.
 */
#include "engine/objects/Scene.h"
#include "events/riding/RidingClubManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

constexpr Vec3 kRounds[] = {{203, 0, 52}, {186, 0, 51}, {170, 0, 42}, {158, 0, 26},
                            {190, 0, 22}, {220, 0, 24}, {219, 0, 50}};

} // namespace

void FitRidingClub(const TownSite& site) {
    Object& club = site.scene.Add("Riding club");
    auto& manager = club.Add<RidingClubManager>();
    manager.Point_Horse = site.Points("RidingClubManager.Point_Horse");
    // Follows the list, so another point in the plan means another horse.
    manager.MaxHorse = int(manager.Point_Horse.size());
    for (const Vec3 corner : kRounds) manager.Rounds.emplace_back(club.AddChild("Round", corner));
}
