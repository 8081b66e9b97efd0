#include "core/population/Population.h"
#include "events/moths/GaAI_GotoPoints.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

// Whoever wants no enemies doesn't see them.
void FitMoths(const TownSite& site) {
    auto& moths = Population::Instance()->CharacterEnemy->AddChild("Moths").Add<GaAI_GotoPoints>();
    moths.GaObj = site.Point("GaAI_GotoPoints.GaObj");
    const auto find = [&](const std::string& list, int count) {
        std::vector<Ref<Object>> points;
        for (int i = 0; i < count; ++i)
            points.emplace_back(
                site.Point("GaAI_GotoPoints." + list + "[" + std::to_string(i) + "]"));
        return points;
    };
    moths.PosTen = find("PosTen", 12);
    moths.PosKabe1 = find("PosKabe1", 4);
    moths.PosKabe2 = find("PosKabe2", 4);
    moths.PosKabe3 = find("PosKabe3", 3);
}
