#include "scenes/town/Velmaren.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Data.h"
#include "engine/objects/Scene.h"
#include "engine/render/Fonts.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/models/TownPieces.h"
#include "scenes/Centre.h"
#include "scenes/Content.h"
#include "scenes/People.h"
#include "scenes/Ragdolls.h"
#include "world/Daylight.h"

SceneBuild BuildVelmaren(Scene& scene, Content& content) {
    SystemManager& system = AddCentre(scene, content);
    scene.Add("Daylight").Add<Daylight>();
    AddTown(scene.Add("Town"),
            art::town::Build({ReadData("town/town.json"), ReadData("town/timetables.json"),
                              ReadData("props.txt"), FindFont()}));
    co_yield 0.8f;

    AddRagdolls(scene, content);
    Object& people = scene.Add("People");
    constexpr int kPlayed[] = {48, 8, 100, 101, 144};
    for (size_t i = 0; i < std::size(kPlayed); ++i)
        system.ChangeCharacter[i] = (i == 1 ? AddPlayer : AddCharacter)(
            people, content, content.cast.At(kPlayed[i]), {56 + 2.f * float(i), 0.1f, -16}, 90);
    system.cameras->m_CameraController = people.GetBelow<CameraController>(Among::All);
    system.ChangeSelectCharacter(1, false);
}
