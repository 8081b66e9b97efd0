// The proving ground in a player's hands.
#pragma once

#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Panels.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Content.h"

#include <gtest/gtest.h>

// Loads the proving-ground scene into a fresh game and drives it the way a player would, through
// buttons and axes. Time passes only as Live runs frames of a thirtieth of a second, so an input
// is set, lived through and then let go. The handles to the player's parts are looked up again
// after a change of character, and errors logged from the scene's loading up to the end of the
// test fail it.
class PlayerTest : public testing::Test {
protected:
    PlayerTest() {
        ForgetLog();
        game.scenes.Load("proving-ground");
        game.Advance(0);
        camera = game.world.FindFirst<CameraController>();
        FindPlayer();
    }
    ~PlayerTest() override { EXPECT_EQ(LogTotal().errors, 0); }

    void FindPlayer() {
        player = game.world.FindTagged("Player");
        controller = player->Get<RigidbodyCharacterController>();
        sit = player->Get<Sit>();
    }
    void Live(float seconds) {
        for (float t = 0; t < seconds; t += 1 / 30.f) game.Advance(1 / 30.f);
    }
    // Held for two frames: the loop runs at 0 and 0.033 and stops at 0.067.
    void Press(const char* button) {
        game.input.Press(button);
        Live(0.05f);
        game.input.Release(button);
    }
    void Push(const char* axis, float amount, float seconds) {
        game.input.SetAxis(axis, amount);
        Live(seconds);
        game.input.SetAxis(axis, 0);
    }
    // On free ground, looking there.
    void PutPlayer(Vec3 place, Vec3 lookingTo) {
        // Only the heading counts, height is dropped: a target along +z gives 0 degrees, one along
        // +x gives 90.
        const Vec3 way = lookingTo - place;
        controller->SetPosition({place.x, 0, place.z});
        player->SetAngles({0, std::atan2(way.x, way.z) * 180 / kPi, 0});
        camera->ImmediatePosition();
        Live(0.3f);
    }
    // The other one that can be played takes the lead.
    void ChangeCharacter() {
        Press("ChangeCharacter");
        Live(0.1f);
        FindPlayer();
    }
    bool IsPrompted(const char* words) const {
        const auto* prompt = game.layers.Find<ui::Prompt>("prompt");
        return prompt->active && prompt->wanted == words;
    }
    Vec3 Find(const char* name) const { return game.world.Find(name)->Position(); }

    Game game;
    Content content{game};
    Ref<Object> player;
    Ref<RigidbodyCharacterController> controller;
    Ref<Sit> sit;
    Ref<CameraController> camera;
};
