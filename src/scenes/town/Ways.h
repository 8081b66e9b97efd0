// Where the town's people can walk.
#pragma once

#include "engine/navigation/NavMesh.h"

#include <future>

class Scene;
namespace art::town {
struct Street;
}

// Of all that stands in the scene now; other threads work it out.
std::future<std::shared_ptr<NavMesh>> BeginWays(const Scene& scene,
                                                const std::vector<art::town::Street>& streets,
                                                const std::filesystem::path& cacheFolder);
void AddWays(Scene& scene, std::shared_ptr<NavMesh> mesh);
