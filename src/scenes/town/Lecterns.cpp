// Where teachers stand, where pupils come in, and where people flee to.
#include "engine/objects/Scene.h"
#include "npc/points/AI_MovePointManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

// Each name is both the beginning of the points' names and the member to fill, so the loop below
// can reach either from one row.
constexpr struct {
    const char* name;
    AI_MovePointManager::Grades AI_MovePointManager::*points;
} kLecterns[] = {{"KyodanPosC", &AI_MovePointManager::KyodanPosC},
                 {"KyodanPosL", &AI_MovePointManager::KyodanPosL},
                 {"KyodanPosR", &AI_MovePointManager::KyodanPosR},
                 {"KyodanPosRotate", &AI_MovePointManager::KyodanPosRotate}};

} // namespace

void FitMovePoints(const TownSite& site) {
    // From its origin one tells by a lectern's place whose board it belongs to.
    Object& lecterns = site.scene.Add("Lecterns", site.In("school", {87.97f, 0, 4.93f}));
    auto& manager = lecterns.Add<AI_MovePointManager>();
    // The order of the names is the order in the manager's list, so "RunawayPoint[0]" goes in
    // before the one at the Kouban.
    for (const char* refuge : {"RunawayPoint[0]", "RunawayPoint[1] KoubanNaka"})
        manager.RunawayPoint.emplace_back(site.Point(refuge));
    for (const char* gate : {"Gate_South", "Gate_West", "Gate_East"})
        manager.SchoolGates.emplace_back(site.Point(gate));
    // Four lecterns, three grades and two rooms make 24 points, which must exist under names such
    // as "KyodanPosC[2].trm[1]". Grades and rooms count from 1 in the names and in the manager's
    // indices alike.
    for (const auto& [name, points] : kLecterns)
        for (size_t grade = 1; grade <= 3; ++grade)
            for (size_t room = 1; room <= 2; ++room) {
                Object& point = site.Point(std::string(name) + "[" + std::to_string(grade) +
                                           "].trm[" + std::to_string(room) + "]");
                // Under this parent the point's local place is measured from the school's origin.
                point.SetParent(&lecterns);
                (manager.*points)[grade].trm[room] = point;
            }
}
