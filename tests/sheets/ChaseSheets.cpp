// Draws a police car that chases the player, as the player and as a bystander see it.
//   build/release/tests/ChaseSheets /tmp/sheets
//   montage /tmp/sheets/chase-*.png -tile 4x -geometry +2+2 /tmp/chase.png
#include "core/SystemManager.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "engine/render/Visibility.h"
#include "kit/characters/CharacterController.h"
#include "npc/fights/PoliceManager.h"
#include "scenes/Content.h"
#include "sheets/OwnEye.h"

#include <cstdio>

namespace {

// Films a chase as numbered pictures. main puts the player on a street, sets the police on them,
// then keeps them running while the game goes on for kApart between pictures; 32 pictures cover
// about 22 s. The camera is placed anew for each picture from where car and player are at that
// moment.
constexpr int kPictures = 32;
constexpr float kApart = 0.7f; // seconds

void Live(Game& game, float seconds) {
    for (float t = 0; t < seconds; t += 1 / 30.f) game.Advance(1 / 30.f);
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("ChaseSheets FOLDER"), 1;
    Game game;
    Content content{game, "/tmp"};
    game.scenes.Load("velmaren");
    Live(game, 0.1f);
    Object& player = *System().m_Character;
    player.Get<CharacterController>()->SetPosition({88, 0.2f, -130});
    player.Get<CharacterController>()->SetRotation(Turned({0, -90, 0}));
    Live(game, 1);
    // Has to come before the loop, which reads the first of PatoCars for each picture and so needs
    // a car to be there.
    PoliceManager::Instance()->PoliceDie(&player);
    Camera& eye = OpenEye(game);
    // Keeps the game's displays out of the pictures.
    game.world.Find("Canvases")->SetActive(false);
    Picture picture{{.width = 480, .height = 300}};
    game.input.Press("Boost");
    for (int i = 0; i < kPictures; ++i) {
        game.input.SetAxis("Vertical", 1);
        Live(game, kApart);
        const Vec3 car = PoliceManager::Instance()->PatoCars[0]->Position();
        // Level, so that the height between car and player does not tilt the camera's offset.
        const Vec3 way = Normalize(Level(player.Position() - car));
        // Pictures 3, 7, 11 and so on look back at the car from 5 m before it; the others look at
        // the player from 8 m behind the car. In a montage four wide they fill the last column.
        const bool isFromAhead = i % 4 == 3;
        eye.object->SetPosition(
            car + (isFromAhead ? way * 5 + Vec3{0, 2, 0} : way * -8 + Vec3{0, 4.5f, 0}));
        eye.object->LookAt((isFromAhead ? car : player.Position()) + Vec3{0, 1, 0});
        char name[32];
        std::snprintf(name, sizeof name, "/chase-%02d.png", i);
        picture.SavePng(game, words[1] + std::string(name));
    }
}
