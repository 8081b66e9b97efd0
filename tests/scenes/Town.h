// The whole town in a player's hands. It takes a second or two to build.
#pragma once

#include "Playing.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/objects/Scenes.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "scenes/Content.h"

// Shared by all tests, so that only the first works out the ways.
inline std::string TownCache() {
    return testing::TempDir() + "tsubame-town-" + std::to_string(getuid());
}

class TownTest : public PlayingTest {
protected:
    // Those whom one could play instead wait at home, unless a test is about their days.
    explicit TownTest(bool haveDays = false) {
        game.scenes.Load("velmaren");
        for (const Ref<Object>& one : System().ChangeCharacter)
            if (auto* day = haveDays ? nullptr : one->Get<CharacterAI_Time>()) day->Destroy();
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
