#include "engine/navigation/NavMesh.h"

#include <recastnavigation/DetourNavMesh.h>

NavMesh::NavMesh(const NavGeometry&, const NavSettings& settings, const std::filesystem::path&)
    : settings_(settings), mesh_(dtAllocNavMesh()) {}
NavMesh::~NavMesh() { dtFreeNavMesh(mesh_); }
int NavMesh::Update(const NavGeometry&) { return 0; }
void NavMesh::SetDoor(uint64_t, NavKinds) {}
