#include "engine/objects/Scene.h"
#include "events/heroes/SentaiManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitHeroShow(const TownSite& site) {
    site.scene.Add("Hero show").Add<SentaiManager>([&](SentaiManager& show) {
        show.RangerTrms = site.Points("SentaiManager.rangers");
        show.EnemyTrms = site.Points("SentaiManager.EnemyTrms");
    });
    site.Volume("SentaiMaigoExitTrigger").Add<SentaiMaigoExitTrigger>();
}
