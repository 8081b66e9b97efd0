// The whole town in a player's hands. It takes a second or two to build.
#pragma once

#include "Playing.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/objects/Scenes.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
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
        Frames(2);
        for (const Ref<Object>& one : System().ChangeCharacter)
            if (!haveDays && one != System().m_Character) KeepAtHome(*one);
    }
    static void KeepAtHome(Object& one) {
        auto& mind = *one.Get<CharacterAI>();
        one.SetActive(true);
        LeaveWork(mind);
        mind.ChangeMoveMode(MoveMode::None);
        if (mind.m_CharacterAI_Time) mind.m_CharacterAI_Time->Destroy();
        mind.isSleepDiss = false;
        mind.MoveWithNavMesh(one.Get<CharacterStatus>()->DefaultPoint->Position());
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
