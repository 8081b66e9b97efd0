/*
 * Builds the race as a coroutine with a single pause: the centre and the town's ring come first,
 * then people, vehicles, circuit and canvases. Later steps lean on earlier ones. The camera
 * controller is looked up below People, so the player has to be there already, and the starter
 * gets its camera script once both the judge and the controller are known.
 */
#include "scenes/race/RaceScene.h"

#include "characters/People.h"
#include "characters/Ragdolls.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/clock/LessonNotices.h"
#include "core/hud/CanvasInfoManager.h"
#include "engine/objects/Scene.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Centre.h"
#include "scenes/Content.h"
#include "scenes/Townscape.h"
#include "scenes/race/Circuit.h"
#include "scenes/race/Paddock.h"
#include "vehicles/DrivingButtons.h"
#include "vehicles/bikes/BikeCamera.h"
#include "vehicles/bikes/BikeUI.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/karts/CarRide.h"
#include "vehicles/race/AgentHUDInfo.h"
#include "vehicles/race/AgentRaceManager.h"
#include "vehicles/race/AgentRaceStarter.h"
#include "vehicles/race/CameraScript.h"
#include "vehicles/race/RaceEndPanel.h"

namespace {

constexpr art::town::Rect kRing{-12, -16, 262, 362};
constexpr int kGirl = 8;

} // namespace

SceneBuild BuildRace(Scene& scene, Content& content) {
    SystemManager& system = AddCentre(scene, content);
    system.object->Get<LessonNotices>()->SetEnabled(false); // nobody is at school
    CanvasInfoManager::Instance()->Close();                 // the race needs the corners
    AddTownscape(scene, system, art::town::BuildPiece(TownTexts(), kRing, CornersOfCircuit()));
    co_yield 0.5f;
    AddRagdolls(scene);
    Object& people = scene.Add("People");
    // The calls below use the same index 1, so the slot number has to change in all of them
    // together.
    system.ChangeCharacter[1] =
        AddPlayer(people, content.cast.At(kGirl).objectName, {114, 0.1f, 20}, 90);
    MakePlayable(*system.ChangeCharacter[1]);
    system.ChangeCharacter[1]->Add<CarRide>();
    system.cameras->m_CameraController = people.GetBelow<CameraController>(Among::All);
    system.ChangeSelectCharacter(1, false);
    Object& vehicles = scene.Add("Vehicles");
    vehicles.Add<CarManager>();
    vehicles.Add<DrivingButtons>();
    AddPaddock(vehicles);
    AgentRaceManager& judge = AddCircuit(scene, content);
    // The controller's object carries the race's camera scripts as well, so they all steer one and
    // the same object.
    Object& eye = *system.cameras->m_CameraController->object;
    auto& view = eye.Add<CameraScript>();
    eye.Add<BikeCamera>();
    // AddCircuit gets just the scene and the content, so the starter on the judge's object has to
    // be handed its view here.
    judge.object->Get<AgentRaceStarter>()->cameraToBeAssigned = view;
    Object& canvases = scene.Add("Race canvases");
    AgentHUDInfo::AddTo(canvases).Open();
    BikeUI::AddTo(canvases).Open();
    // The judge keeps the panel's object, and unlike the two canvases above the panel is not
    // opened here.
    judge.endPanel = RaceEndPanel::AddTo(canvases).object;
}
