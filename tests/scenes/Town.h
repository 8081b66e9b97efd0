// The whole town in a player's hands. It takes a second or two to build.
#pragma once

#include "Playing.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/objects/Scenes.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Content.h"

// Shared by all tests, so that only the first works out the ways.
inline std::string TownCache() {
    return testing::TempDir() + "tsubame-town-" + std::to_string(getuid());
}

class TownTest : public PlayingTest {
protected:
    TownTest() {
        game.scenes.Load("velmaren");
        Frames(2);
    }

    void Put(Vec3 at, float yaw) { // the player
        auto& controller = *System().m_Character->Get<CharacterController>();
        controller.SetPosition(at);
        controller.SetRotation(Turned({0, yaw, 0}));
        controller.StopMovement();
        System().cameras->m_CameraController->ImmediatePosition();
        Frames(20);
    }
    void Walk(float seconds, float stick = 1) {
        game.input.SetAxis("Vertical", stick);
        Frames(int(seconds * 30));
        game.input.SetAxis("Vertical", 0);
    }

    Content content{game, TownCache()};
};
