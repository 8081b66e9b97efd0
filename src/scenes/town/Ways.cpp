#include "scenes/town/Ways.h"

#include "art/town/Town.h"
#include "engine/Game.h"
#include "engine/navigation/NavGround.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationBuilder.h"
#include "engine/objects/Scene.h"
#include "kit/Layers.h"
#include "kit/NavAreas.h"

namespace {

constexpr float kWadingCost = 20; // nobody wades where a bridge is near
constexpr float kOpenCost = 2.5f; // nor do they cross lawns, gardens and fields beside a street
constexpr float kRoadCost = 12;   // for this they walk 40 metres to where one crosses it

// What else lies there, such as water below a bridge, comes after them and counts.
std::vector<NavBox> Ground(const std::vector<art::town::Street>& streets) {
    constexpr float kAnyHeight = 200;
    std::vector<NavBox> ground;
    for (const art::town::Street& street : streets) {
        const Vec3 way = Level(street.to - street.from);
        ground.push_back({.centre = (street.from + street.to) / 2,
                          .half = {street.width / 2, kAnyHeight, (Length(way) + street.width) / 2},
                          .rotation = Facing(way),
                          .area = street.isForCars ? kNavCarriageway : kNavStreet});
    }
    return ground;
}

} // namespace

std::future<std::shared_ptr<NavMesh>> BeginWays(const Scene& scene,
                                                const std::vector<art::town::Street>& streets,
                                                const std::filesystem::path& cacheFolder) {
    NavGeometry ground{.regions = Ground(streets)};
    for (const auto& root : scene.Roots()) GatherGround(*root, Layer::kGround, ground);
    const auto file = cacheFolder.empty() ? cacheFolder : cacheFolder / "velmaren.ways";
    return std::async(std::launch::async, [ground = std::move(ground), file] {
        return std::make_shared<NavMesh>(ground, NavSettings{.openCells = 4}, file);
    });
}

void AddWays(Scene& scene, std::shared_ptr<NavMesh> mesh) {
    Navigation& navigation = Game::Instance().navigation;
    navigation.SetAreaCost(kNavWater, kWadingCost);
    navigation.SetAreaCost(kNavGround, kOpenCost);
    navigation.SetAreaCost(kNavCarriageway, kRoadCost);
    scene.Add("Navigation Builder").Add<NavigationBuilder>([&](NavigationBuilder& builder) {
        builder.Layers = Layer::kGround;
        builder.meshData = std::move(mesh);
    });
}
