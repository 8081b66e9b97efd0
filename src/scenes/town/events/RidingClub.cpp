#include "engine/objects/Scene.h"
#include "events/riding/RidingClubManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

constexpr int kHorses = 4; // one more than members
constexpr Vec3 kRounds[] = {{203, 0, 52}, {186, 0, 51}, {170, 0, 42}, {158, 0, 26},
                            {190, 0, 22}, {220, 0, 24}, {219, 0, 50}};

} // namespace

void FitRidingClub(const TownSite& site) {
    Object& club = site.scene.Add("Riding club");
    auto& manager = club.Add<RidingClubManager>();
    manager.MaxHorse = kHorses;
    for (int i = 0; i < manager.MaxHorse; ++i)
        manager.Point_Horse.emplace_back(
            site.Point("RidingClubManager.Point_Horse[" + std::to_string(i) + "]"));
    for (const Vec3 corner : kRounds) manager.Rounds.emplace_back(club.AddChild("Round", corner));
}
