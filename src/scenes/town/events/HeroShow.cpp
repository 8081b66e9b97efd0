/*
 * Creates the hero show's manager and hands it two lists of points and the exit volume, which gets
 * its own trigger first.
 */
#include "engine/objects/Scene.h"
#include "events/heroes/SentaiManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitHeroShow(const TownSite& site) {
    Object& exit = site.Volume("SentaiMaigoExitTrigger");
    exit.Add<SentaiMaigoExitTrigger>();
    site.scene.Add("Hero show").Add<SentaiManager>([&](SentaiManager& show) {
        show.RangerTrms = site.Points("SentaiManager.rangers");
        show.EnemyTrms = site.Points("SentaiManager.EnemyTrms");
        show.Exit = exit;
    });
}
