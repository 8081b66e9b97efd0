/*
 * Builds the scene as a coroutine: first the place, then the people. Once the town, the land and
 * the plaza stand, a NavigationBuilder is added, and players, pets, strollers, a gymnast and two
 * shooters join after that. The people hang below one object and are looked up in the cast by
 * number. The scene and the content are taken by reference and used again after each pause, so
 * both must outlive the build.
 */
#include "scenes/proving/ProvingGround.h"

#include "actions/AnimeGenericPlayTest.h"
#include "actions/CharacterRespawner.h"
#include "characters/People.h"
#include "characters/Ragdolls.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/clock/LessonNotices.h"
#include "engine/navigation/NavigationBuilder.h"
#include "engine/objects/Scene.h"
#include "kit/Layers.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/items/Inventory.h"
#include "npc/CharacterAI.h"
#include "scenes/Centre.h"
#include "scenes/Content.h"
#include "scenes/Townscape.h"
#include "scenes/Wanderer.h"
#include "scenes/proving/Border.h"
#include "scenes/proving/Demolition.h"
#include "scenes/proving/Follower.h"
#include "scenes/proving/GladDancer.h"
#include "scenes/proving/Lounge.h"
#include "scenes/proving/Pets.h"
#include "scenes/proving/Playthings.h"
#include "scenes/proving/Plaza.h"
#include "scenes/proving/TakingTurns.h"
#include "scenes/proving/TestMeshMachi.h"

namespace {

// Both are given as x, z, x, z. The plaza lies inside the corner, 37 by 24, and its rectangle goes
// to the town builder as well as to the placing below, so both follow a change here.
constexpr art::town::Rect kCorner{0, -60, 120, 0}, kPlaza{67, -57, 104, -33};

constexpr int kBoy = 48, kGirl = 8; // who are played
constexpr int kGymnast = 126;       // who trains from the start
constexpr int kStrollers[] = {1, 2, 18, 35, 102, 109, 111, 115, 131, 148};

// The boy waits until he is wanted.
void AddPlayers(Scene& scene, SystemManager& system, Object& people, Content& content) {
    // It can come before the slots are filled, since it reads them only when the button is
    // pressed.
    system.object->Add<TakingTurns>();
    system.ChangeCharacter[0] =
        AddCharacter(people, content.cast.At(kBoy).objectName, {60, 0.1f, -14}, 150);
    system.ChangeCharacter[1] =
        AddPlayer(people, content.cast.At(kGirl).objectName, {58, 0.1f, -16}, 90);
    for (const Ref<Object>& player : system.ChangeCharacter) {
        if (!player) continue;
        MakePlayable(*player);
        player->Add<AskForDance>().SetIndicator("prompt.Dance");
    }
    // Only the two players have been put below people by now, so the camera controller found here
    // came with one of them.
    system.cameras->m_CameraController = people.GetBelow<CameraController>(Among::All);
    system.ChangeSelectCharacter(1, false);
    // Repeats the girl's place and yaw. The two are not tied together, so move both.
    scene.Add("Start", {58, 0, -16}, {0, 90, 0}).Add<SpawnPoint>();
}

void AddGymnast(Object& people, Content& content) {
    AddCharacter(people, content.cast.At(kGymnast).objectName, {63, 0.1f, -20}, 0)
        .Add<AnimeGenericPlayTest>([](AnimeGenericPlayTest& play) {
            play.GenericAnime = true;
            play.GenericName = "training01";
        });
}

// Two who shoot: one far up, when somebody has started a fight, and one beside the turret, whoever
// comes near.
void AddShooters(Object& people, Content& content) {
    constexpr struct {
        int id;
        Vec3 at;
        float yaw;
        const char* weapon;
        bool isEnemy;
    } shooters[] = {{76, {99.6f, 2.9f, -44.9f}, 230, "SniperRifle", false},
                    {28, {9, 0.1f, -55}, 0, "Pistol", true}};
    for (const auto& [id, at, yaw, weapon, isEnemy] : shooters) {
        Object& shooter = AddCharacter(people, content.cast.At(id).objectName, at, yaw);
        auto& mind = *shooter.Get<CharacterAI>();
        // One flag decides both roles: whoever is no enemy snipes, and the enemy gets the tag and
        // the attacker's mode.
        mind.isSniper = !isEnemy;
        if (isEnemy) {
            shooter.tag = "Enemy";
            mind.isPurposeMode = PurposeMode::Attacker;
        }
        auto& bag = *shooter.Get<Inventory>();
        const ItemType& gun = *content.itemTypes->Find(weapon);
        // The gun goes into the bag first, so that there is something to equip.
        bag.SetItemCount(gun, gun.clip, Inventory::kEndless);
        bag.EquipItem(gun, true);
    }
}

} // namespace

SceneBuild BuildProvingGround(Scene& scene, Content& content) {
    SystemManager& system = AddCentre(scene, content);
    system.object->Get<LessonNotices>()->SetEnabled(false); // there is no school
    Object& town =
        AddTownscape(scene, system, art::town::BuildPiece(TownTexts(), kCorner, {kPlaza}));
    AddTownRemoval(scene.Add("Town removal", {58, 0, -10.5f}), town);
    AddBorder(scene.Add("Land"), content, kCorner);
    co_yield 0.5f;

    // Middle() is (85.5, -45), and its y is the scene's z. Children of the plaza count from there:
    // the lounge at (13, -8.8) comes to stand at (98.5, -53.8).
    Object& plaza = scene.Add("Plaza", {kPlaza.Middle().x, 0, kPlaza.Middle().y});
    AddPlaza(plaza, content);
    AddLounge(plaza.AddChild("Lounge", {13, 0, -8.8f}), content);
    AddFollower(plaza.AddChild("Stage", {-12, 0, 9.8f}), content);
    AddPlaythings(plaza.AddChild("Playthings", {0.6f, 0, 2.2f}), content);
    AddDemolition(scene.Add("Demolition", {4.2f, 0, -46}));
    scene.Add("Ground").Add<NavigationBuilder>(
        [](NavigationBuilder& ground) { ground.Layers = Layer::kGround; });
    co_yield 0.7f;

    AddRagdolls(scene);
    Object& people = scene.Add("People");
    AddPlayers(scene, system, people, content);
    AddPets(scene.Add("Pets"), {62, 0, -16.5f});
    // Ten strollers start in a row, 3.5 apart, from x = 66 to 97.5, and share one middle.
    float x = 66;
    for (const int id : kStrollers) {
        Object& stroller = AddCharacter(people, content.cast.At(id).objectName, {x, 0, -16});
        stroller.Add<Wanderer>().Middle = {78, 0, -30};
        x += 3.5f;
    }
    AddGymnast(people, content);
    AddShooters(people, content);
}
