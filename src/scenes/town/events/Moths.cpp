/*
 * Hangs the moths below the population's CharacterEnemy object and gives their component the
 * konbini's corner, one object and four lists of points. The population must exist before this
 * runs.
 */
#include "core/population/Population.h"
#include "events/moths/GaAI_GotoPoints.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

// Whoever wants no enemies doesn't see them.
void FitMoths(const TownSite& site) {
    auto& moths = Population::Instance()->CharacterEnemy->AddChild("Moths").Add<GaAI_GotoPoints>();
    moths.Corner = site.In("konbini");
    moths.GaObj = site.Point("GaAI_GotoPoints.GaObj");
    moths.PosTen = site.Points("GaAI_GotoPoints.PosTen");
    moths.PosKabe1 = site.Points("GaAI_GotoPoints.PosKabe1");
    moths.PosKabe2 = site.Points("GaAI_GotoPoints.PosKabe2");
    moths.PosKabe3 = site.Points("GaAI_GotoPoints.PosKabe3");
}
