/*
 * Plays one clip of GameClips through speakers that write to memory, and checks that it becomes
 * audible and then ends.
 */
#include "kit/sounds/GameClips.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Speakers.h"
#include "engine/objects/World.h"

#include <gtest/gtest.h>

#include <thread>

TEST(GameClips, ADoorIsHeardAndFallsSilent) {
    Game game;
    auto memory = Speakers::Open(Speakers::Into::Memory);
    // Kept for recording, since the pointer itself moves into game.audio.
    Speakers& speakers = *memory;
    game.audio.SetSpeakers(std::move(memory));
    game.audio.SetClips(GameClips());
    AudioSource& door = game.world.Add("door", {0, 0, 1}).Add<AudioSource>();
    door.Clip = "DoorClose";
    door.Play();
    float loudest = 0;
    // Up to 500 rounds of 5 ms leave at least 2.5 real seconds for the clip, while game time moves
    // on by 10 ms a round.
    for (int i = 0; i < 500 && loudest <= 0.02f; ++i) { // it is made meanwhile
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        game.Advance(0.01f);
        for (float level : speakers.Record(0.01f)) loudest = std::max(loudest, level);
    }
    EXPECT_GT(loudest, 0.02f);
    for (int i = 0; i < 10; ++i) game.Advance(0.1f);
    EXPECT_FALSE(door.IsPlaying());
}
