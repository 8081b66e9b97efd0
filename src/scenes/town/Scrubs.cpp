// Where Zozar Aviv's brushes hide, and where they stand when they are back with her.
#include "engine/objects/Scene.h"
#include "events/scrubs/ScrubManager.h"
#include "events/scrubs/ScrubWalkON.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitScrubs(const TownSite& site) {
    auto& manager = site.scene.Add("Scrubs").Add<ScrubManager>();
    for (size_t i = 0; i < manager.SpawnPoints.size(); ++i) {
        const std::string number = "[" + std::to_string(i) + "]";
        manager.SpawnPoints[i] = site.Point("ScrubManager.SpawnPoints" + number);
        manager.ScrubClearPoint[i] = site.Point("ScrubManager.ScrubClearPoint" + number);
    }
    site.Volume("ScrubWalkON").Add<ScrubWalkON>();
}
