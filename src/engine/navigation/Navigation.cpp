#include "engine/navigation/Navigation.h"

#include "engine/navigation/NavMesh.h"

class Pathfinder {};
class Walkers {};

Navigation::Navigation() = default;
Navigation::~Navigation() = default;

void Navigation::SetMesh(std::shared_ptr<NavMesh> mesh) { mesh_ = std::move(mesh); }
void Navigation::SetAreaCost(NavArea, float, NavKinds) {}
std::optional<Vec3> Navigation::Nearest(Vec3, float, int) const { return {}; }
std::optional<Vec3> Navigation::RandomAround(Vec3, float, Random&, int) const { return {}; }
NavPath Navigation::PathBetween(Vec3, Vec3, int) const { return {}; }
NavRay Navigation::Ray(Vec3 from, Vec3, int) const { return {.end = from}; }
void Navigation::Advance(float) {}
