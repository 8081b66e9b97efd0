/*
 * Drives the sound manager through its static calls, lets frames pass, and then reads the outcome
 * from the AudioSource components on its object, from the mixer groups or from the world. The
 * order matters: requests are made first and take effect as the game advances. The fixture leaves
 * BGM_Morning playing, and the music tests build on that.
 */
#include "game/Centre.h"

#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/store/Store.h"
#include "world/sound/ColliderSound.h"
#include "world/sound/SoundManager.h"

namespace {

class SoundManagerTest : public CentreTest {
protected:
    int Playing(std::string_view clip) const {
        return int(std::ranges::count_if(sound.object->GetAll<AudioSource>(), [&](const auto* s) {
            return s->Clip == clip && s->IsPlaying();
        }));
    }

    SoundManager& sound = *SoundManager::Instance();
};

TEST_F(SoundManagerTest, OneEffectStartsEachFrameOnEightChannels) {
    game.time.Scale = 0;
    // The repeated chime must not take a second channel, and the third request has to wait for a
    // later frame.
    for (const char* clip : {"chime_longs", "chime_longs", "rejiopnm"}) SoundManager::PlaySe(clip);
    Frames(1);
    EXPECT_EQ(Playing("chime_longs"), 1);
    EXPECT_EQ(Playing("rejiopnm"), 0);
    Frames(2);
    EXPECT_EQ(Playing("chime_longs"), 1);
    EXPECT_EQ(Playing("rejiopnm"), 1);
    for (int i = 0; i < 10; ++i) SoundManager::PlaySeLoop("hit1");
    Live(1);
    // Two of the eight channels went to the earlier clips, so of ten requests 8 - 2 = 6 get
    // through.
    EXPECT_EQ(Playing("hit1"), 6);
    SoundManager::StopSe();
    SoundManager::PlaySe("hit1");
    Live(1);
    EXPECT_EQ(Playing("hit1"), 0) << "the channel does not loop any more";
}

TEST_F(SoundManagerTest, MusicPausesOnlyByItsOwnName) {
    SoundManager::PauseBgm("BGM_Title");
    EXPECT_EQ(Playing("BGM_Morning"), 1);
    SoundManager::PauseBgm("BGM_Morning");
    // Asking for a paused track again does not wake it; that takes ResumeBgm.
    SoundManager::PlayBgm("BGM_Morning");
    EXPECT_EQ(Playing("BGM_Morning"), 0);
    SoundManager::ResumeBgm("BGM_Morning");
    EXPECT_EQ(Playing("BGM_Morning"), 1);
}

TEST_F(SoundManagerTest, MusicFadesAndGoesOnAfterAFight) {
    const auto secondsOf = [&](std::string_view clip) {
        float seconds = 0;
        for (const auto* source : sound.object->GetAll<AudioSource>())
            if (source->Clip == clip) seconds = source->Seconds();
        return seconds;
    };
    Live(10);
    const float until = secondsOf("BGM_Morning");
    // Both requests fall in the same frame, so the later one wins and BGM_Scrub is never heard.
    SoundManager::PlayBgm("BGM_Scrub"); // not for long
    SoundManager::PlayBgm("BGM_Battle1");
    Frames(1);
    EXPECT_EQ(Playing("BGM_Scrub"), 0);
    EXPECT_EQ(Playing("BGM_Morning"), 1) << "it fades out";
    Live(20);
    EXPECT_EQ(Playing("BGM_Morning"), 0);
    SoundManager::PlayBgm("BGM_Morning");
    Live(1);
    // The track goes on from where it faded rather than from zero; the 5 leaves room for the fade
    // itself.
    EXPECT_GT(secondsOf("BGM_Morning"), until);
    EXPECT_LT(secondsOf("BGM_Morning"), until + 5);
    SoundManager::StopBgm();
    Live(3);
    EXPECT_EQ(Playing("BGM_Morning") + Playing("BGM_Battle1"), 0);
}

TEST_F(SoundManagerTest, VolumesAreHeardAndKept) {
    sound.volume = {.bgm = 0, .se = 0.5f, .voice = 1};
    Frames(1);
    EXPECT_EQ(game.audio.Volume(AudioGroup::Music), -80);
    // Half volume is 20 * log10(0.5), about -6 decibels, while zero is pinned to -80.
    EXPECT_NEAR(game.audio.Volume(AudioGroup::Effects), -6, 0.1);
    sound.SaveVolumeAll();
    // Overwrites the levels so that a restored 0.5 can only come from the saved ones. Mute
    // outlasts the loading and silences effects, but not voices.
    sound.volume = {.mute = true};
    sound.LoadVolumeAll();
    Frames(1);
    EXPECT_EQ(sound.volume.se, 0.5f);
    EXPECT_EQ(game.audio.Volume(AudioGroup::Effects), -80);
    EXPECT_EQ(game.audio.Volume(AudioGroup::Voices), 0);
}

TEST_F(SoundManagerTest, LooseThingsSoundWhenHitHardAndAreClearedAway) {
    game.world.Add("floor", {0, -1, 0}).Add<BoxCollider>([](auto& box) {
        box.Size = {200, 2, 200};
    });
    const auto drop = [&](Vec3 from) {
        Object& tin = game.world.Add("tin", from);
        tin.Add<BoxCollider>();
        tin.Add<RigidBody>();
        tin.Add<ColliderSound>().soundfile = "chime_longs";
        return Ref(tin);
    };
    // Here soft falls a short way, and far falls as deep as hard but 40 units off; just hard is
    // cleared away.
    const Ref<Object> soft = drop({3, 0.8f, 0}), far = drop({40, 4, 0}), hard = drop({6, 4, 0});
    Live(2);
    EXPECT_EQ(Playing("chime_longs"), 1);
    Live(181, 0.1f);
    EXPECT_TRUE(soft->IsActive() && far->IsActive());
    EXPECT_FALSE(hard->IsActive());
}

} // namespace
