/*
 * Sets up the police of the town: a manager with the group its officers belong to, a point to flee
 * to and a trigger at the station, then the homes of the patrol cars. FitPolice must run before
 * FitPoliceCars, which reaches the manager through its Instance, and the Population must exist
 * before either.
 */
#include "core/population/Population.h"
#include "engine/objects/Scene.h"
#include "npc/fights/PoliceManager.h"
#include "npc/fights/PoliceRunawayKobanTrigger.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitPolice(const TownSite& site) {
    auto& police = site.scene.Add("Police").Add<PoliceManager>();
    police.PoliceParent = Population::Instance()->CharacterPolices;
    police.RunawayPoint_Mizuumi = site.Point("RunawayPoint_Mizuumi");
    site.Volume("PoliceRunawayKobanTrigger").Add<PoliceRunawayKobanTrigger>();
}

void FitPoliceCars(const TownSite& site) {
    for (const char* home : {"SpawnPointKoban[0]", "SpawnPointKoban[1]"})
        PoliceManager::Instance()->PatoCarHomes.emplace_back(site.Point(home));
}
