#include "scenes/town/Velmaren.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Data.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "engine/render/Fonts.h"
#include "events/shrine/SaisenTrigger.h"
#include "kit/Layers.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/models/TownPieces.h"
#include "scenes/Centre.h"
#include "scenes/Content.h"
#include "scenes/People.h"
#include "scenes/Ragdolls.h"
#include "scenes/town/TowerLift.h"
#include "world/Daylight.h"
#include "world/sound/BGM_Trigger_Yuenchi.h"

namespace {

constexpr int kPlayed[] = {48, 8, 100, 101, 144};
constexpr size_t kFirstPlayed = 1;

Object& AddPoints(Scene& scene, const art::town::Town& town) {
    Object& points = scene.Add("Points");
    for (const art::town::Spot& point : town.points)
        points.AddChild(point.id, point.at, {0, point.yaw, 0});
    return points;
}

void AddVolumes(Scene& scene, const art::town::Town& town) {
    Object& volumes = scene.Add("Volumes");
    for (const art::town::Volume& from : town.volumes) {
        Object& volume = volumes.AddChild(from.id, (from.lo + from.hi) * 0.5f);
        volume.SetLayer(Layer::IgnoreRaycast);
        volume.Add<BoxCollider>([&](BoxCollider& box) {
            box.Size = from.hi - from.lo;
            box.SetTrigger(true);
        });
    }
    volumes.Child("BGM_Trigger_Yuenchi")->Add<BGM_Trigger_Yuenchi>();
    volumes.Child("SaisenTrigger")->Add<SaisenTrigger>();
}

} // namespace

SceneBuild BuildVelmaren(Scene& scene, Content& content) {
    art::town::Town town =
        art::town::Build({ReadData("town/town.json"), ReadData("town/timetables.json"),
                          ReadData("props.txt"), FindFont()});
    const Object& points = AddPoints(scene, town);
    AddVolumes(scene, town);
    SystemManager& system = AddCentre(scene, content);
    scene.Add("Daylight").Add<Daylight>();
    Object& houses = scene.Add("Town");
    AddTown(houses, std::move(town));
    ConnectTowerLift(houses);
    co_yield 0.8f;

    AddRagdolls(scene, content);
    Object& people = scene.Add("People");
    for (size_t i = 0; i < std::size(kPlayed); ++i) {
        const Object& start = *points.Child("player[" + std::to_string(i) + "]");
        system.ChangeCharacter[i] = (i == kFirstPlayed ? AddPlayer : AddCharacter)(
            people, content, content.cast.At(kPlayed[i]), start.Position(), start.Angles().y);
        MakePlayable(*system.ChangeCharacter[i]);
    }
    system.cameras->m_CameraController = people.GetBelow<CameraController>(Among::All);
    system.ChangeSelectCharacter(kFirstPlayed, false);
}
