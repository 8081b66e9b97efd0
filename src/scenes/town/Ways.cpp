#include "scenes/town/Ways.h"

#include "engine/Game.h"
#include "engine/navigation/NavGround.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationBuilder.h"
#include "engine/objects/Scene.h"
#include "kit/Layers.h"
#include "kit/NavAreas.h"

namespace {

constexpr float kWadingCost = 20; // nobody wades where a bridge is near

} // namespace

std::future<std::shared_ptr<NavMesh>> BeginWays(const Scene& scene,
                                                const std::filesystem::path& cacheFolder) {
    NavGeometry ground;
    for (const auto& root : scene.Roots()) GatherGround(*root, Layer::kGround, ground);
    const auto file = cacheFolder.empty() ? cacheFolder : cacheFolder / "velmaren.ways";
    return std::async(std::launch::async, [ground = std::move(ground), file] {
        return std::make_shared<NavMesh>(ground, NavSettings{.openCells = 4}, file);
    });
}

void AddWays(Scene& scene, std::shared_ptr<NavMesh> mesh) {
    Game::Instance().navigation.SetAreaCost(kNavWater, kWadingCost);
    scene.Add("Navigation Builder").Add<NavigationBuilder>([&](NavigationBuilder& builder) {
        builder.Layers = Layer::kGround;
        builder.meshData = std::move(mesh);
    });
}
