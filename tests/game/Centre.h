// The town's centre and a player without a body: quick to set up.
#pragma once

#include "Playing.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/start/RuntimeInitializer.h"
#include "core/trophies/TrophyManager.h"
#include "engine/audio/Audio.h"
#include "kit/sounds/GameClips.h"

class CentreTest : public PlayingTest {
protected:
    CentreTest() {
        player.tag = "Player";
        status.ID = 8;
        system.object->Add<TrophyManager>();
        system.ChangeCharacter[1] = player;
        system.ChangeSelectCharacter(1, false);
        Frames(1);
    }

    // Static because it runs while the fixture's own members are still being initialised, so it
    // can use only the game handed to it.
    static SystemManager& AddCentre(Game& game) {
        game.audio.SetClips(GameClips());
        RuntimeInitializer::InitializeBeforeSceneLoad();
        return SystemManager::AddTo(game.world.Add("System"));
    }

    // Members are initialised in the order they are declared: clips, start-up and centre are in
    // place before the player exists and gets a status.
    SystemManager& system = AddCentre(game);
    Object& player = game.world.Add("Hiyori");
    CharacterStatus& status = player.Add<CharacterStatus>();
};
