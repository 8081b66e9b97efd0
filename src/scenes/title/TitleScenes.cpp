/*
 * Builds the title, the creator and the two loading scenes, and registers each under its name with
 * the content bound in. Title, creator and launch stand on the same avenue and place their figures
 * in its space, where z runs from the gate to the door. Where the chosen slot's looks are needed,
 * they are taken into the cast before the figures are made from it.
 */
#include "scenes/title/TitleScenes.h"

#include "characters/People.h"
#include "core/start/LaunchLoad.h"
#include "core/start/LoadGameLaunch.h"
#include "core/title/TitleManager.h"
#include "creator/CharaMakeCanvasManager.h"
#include "creator/CharaMakeManager.h"
#include "engine/objects/Scene.h"
#include "engine/objects/Scenes.h"
#include "engine/render/Camera.h"
#include "scenes/Content.h"
#include "scenes/title/Avenue.h"
#include "scenes/title/Extras.h"
#include "scenes/title/FallingPetals.h"

namespace {

constexpr int kGirl = 8, kBoy = 48;
constexpr int kPupils[] = {1, 2, 18, 35, 21, 52, 7, 67, 70, 85, 14, 40};

// The petals start on the ground below the camera and take over its yaw but not its tilt, so they
// drift ahead of the view and still fall straight down.
void AddView(Object& to, Content& content, Vec3 at, Vec3 angles, float far) {
    Object& eye = to.AddChild("Camera", at, angles);
    eye.Add<Camera>().Far = far; // the nearer, the finer the shadows
    eye.Add<WideView>();
    AddFallingPetals(to.AddChild("Petals", {at.x, 0, at.z}, {0, angles.y, 0}), content.models);
}

Object& AddPupil(Object& to, Content& content, int id, Vec3 at, float yaw = 0) {
    return AddFigure(to, content.cast.At(id).objectName, at, yaw);
}

// In pairs, on both sides of those who wave.
void AddPupilsOnTheirWay(Object& avenue, Content& content, float from) {
    // Twelve pupils make six pairs; an odd one at the end of the list would be left out.
    constexpr int kPairs = std::size(kPupils) / 2;
    for (int i = 0; i < 2 * kPairs; ++i) {
        const int pair = i / 2;
        // Pairs change sides: the first walks at -3.2 and -2.5, the second at 3.2 and 2.5.
        const float side = pair % 2 ? 1 : -1, aside = side * (i % 2 ? 2.5f : 3.2f);
        // A pupil who is not in the cast leaves a gap. The others keep their places, because these
        // come from i and not from a count of those added.
        if (!content.cast.Find(kPupils[i])) continue;
        AddPupil(avenue, content, kPupils[i], {}).Add<SchoolGoer>([&](SchoolGoer& pupil) {
            pupil.From = {aside, 0, from};
            // Each draws 2 m nearer to the middle on the way, from -3.2 to -1.2 for instance, to
            // meet the door.
            pupil.To = {aside - side * 2, 0, kAvenueLength};
            // Spreads the pairs evenly over the way: the first starts at 0.9 / 6 = 0.15, the last
            // at 5.9 / 6 = 0.98. The second of a pair is a touch ahead, and even the last share
            // stays below 1.
            pupil.Share = (float(pair) + 0.9f + 0.04f * float(i % 2)) / kPairs;
        });
    }
}

void TakeLooksOfSlot(Content& content) { TakeLooksOf(SettingManager::Chosen().Slot, content.cast); }

SceneBuild BuildTitle(Scene& scene, Content& content) {
    constexpr float kEye = 34;
    TakeLooksOfSlot(content);
    Object& avenue = AddAvenue(scene, content, School::InView);
    AddView(avenue, content, {0, 1.25f, kEye}, {-2.5f, 0, 0}, 75);
    // Both stand some 4 m ahead of the camera. 180 would look straight back along the avenue; 15
    // degrees less or more turns each of them in towards the camera.
    Object& boy = AddPupil(avenue, content, kBoy, {-1.45f, 0, kEye + 4.1f}, 165);
    Object& girl = AddPupil(avenue, content, kGirl, {1.45f, 0, kEye + 3.9f}, 195);
    boy.Add<Waver>().First = 1.5f;
    girl.Add<Waver>().First = 0.6f;
    // Runs long after this function is done, so it keeps its own Refs to the two. The cast has to
    // take the new slot's looks first, as the figures are changed after that.
    avenue.Add<SlotWatcher>().OnChange = [&, both = std::array{Ref(boy), Ref(girl)}](int) {
        TakeLooksOfSlot(content);
        for (const Ref<Object>& one : both) ChangeLooks(*one);
    };
    AddPupilsOnTheirWay(avenue, content, kEye);
    TitleManager::AddTo(scene.Add("Canvases"));
    co_return;
}

SceneBuild BuildCharaMake(Scene& scene, Content& content) {
    Object& stage = AddAvenue(scene, content, School::InView).AddChild("Stage", {0, 0, 38});
    AddFallingPetals(stage.AddChild("Petals"), content.models);
    CharaMakeManager::AddTo(stage, content.figures, content.cast);
    CharaMakeCanvasManager::AddTo(scene.Add("Canvases"));
    co_return;
}

// A body that has been made once is only copied from then on.
SceneBuild BuildLoadGameLaunch(Scene& scene, Content& content) {
    TakeLooksOfSlot(content);
    Object& people = scene.Add("People");
    for (const int id : {kGirl, kBoy}) AddPupil(people, content, id, {});
    LoadGameLaunch::AddTo(scene.Add("Canvases")).Open();
    co_return;
}

// The two hurry to school, and the view goes along.
SceneBuild BuildLaunch(Scene& scene, Content& content) {
    // One SchoolGoer carries the whole group: figures, camera and petals are children of the
    // runners, so the view keeps its distance. The 37 m from 20 to 57 take about 13 seconds at a
    // jog, then the run begins again.
    Object& runners = AddAvenue(scene, content, School::Behind).AddChild("Runners");
    runners.Add<SchoolGoer>([](SchoolGoer& both) {
        both.From = {0, 0, 20};
        both.To = {0, 0, kAvenueLength - 20};
        both.Clip = "jog";
    });
    AddPupil(runners, content, kBoy, {-0.7f, 0, -0.3f});
    AddPupil(runners, content, kGirl, {0.7f, 0, 0.3f});
    // Stands ahead of the two and to their side; a yaw of 225 looks back diagonally at them.
    AddView(runners, content, {3.5f, 1.4f, 3.5f}, {7, 225, 0}, 600);
    LaunchLoad::AddTo(scene.Add("Canvases")).Open();
    co_return;
}

} // namespace

void RegisterTitleScenes(Scenes& scenes, Content& content) {
    // The registered function runs later: it holds its own copy of the build pointer but just a
    // reference to the content, which must outlive the scenes.
    for (const auto& [name, build] : {std::pair{"Title", &BuildTitle},
                                      {"CharaMake", &BuildCharaMake},
                                      {"LoadGameLaunch", &BuildLoadGameLaunch},
                                      {"Launch", &BuildLaunch}})
        scenes.Register(name, [&content, build](Scene& scene) { return build(scene, content); });
}
