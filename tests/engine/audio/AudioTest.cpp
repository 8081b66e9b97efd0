/*
 * Plays short computed clips and checks what the sources say of themselves and, in the second
 * half, what can be heard. The first fixture steps a game without opening a sound card, so its
 * sounds last by game time alone. The second one lets the speakers write into memory and measures
 * the loudness of each ear. Clips may be made on another thread while the game goes on, which is
 * why some loops also wait in real time.
 */
#include "engine/audio/AudioSource.h"

#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/audio/Speakers.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <thread>

namespace {

using namespace std::chrono_literals;

constexpr float kFrame = 0.05f;

constexpr std::string_view kTestClips[] = {"beep", "song", "verse", "chorus"};
// Holds back the making of "song", which waits for it. Whoever plays that clip must set it in the
// end, or the maker never returns.
std::atomic<bool> isSongWritten = false;

// "beep" sounds for half a second, "song" for the first fifth of its two seconds.
AudioClip MakeTestClip(std::string_view name) {
    AudioClip clip{.name = std::string(name)};
    if (name == "verse" || name == "chorus") { // hums for a quarter of a second, the other as loud
        // Each names the other as the next, so they go on without end. One stays at a constant
        // height above zero and the other below, so a gap shows as zero and a seam as a change of
        // sign.
        clip.next = name == "verse" ? "chorus" : "verse";
        clip.samples.assign(8000, name == "verse" ? 8000 : -8000);
        return clip;
    }
    const bool isSong = name == "song";
    while (isSong && !isSongWritten) std::this_thread::sleep_for(1ms);
    // At 32000 samples a second these are 2 and 0.5 seconds. The new samples are zero, so what the
    // loop below doesn't fill stays silent.
    clip.samples.resize(isSong ? 64000 : 16000);
    for (size_t i = 0; i < (isSong ? 12800 : clip.samples.size()); ++i)
        clip.samples[i] = int16_t(8000 * std::sin(float(i) * 0.1f));
    return clip;
}

class AudioTest : public testing::Test {
protected:
    AudioTest() {
        ForgetLog();
        UseTestClips();
    }
    void UseTestClips() {
        game.audio.SetClips(
            {.knows =
                 [](std::string_view name) { return std::ranges::count(kTestClips, name) > 0; },
             .make = MakeTestClip});
    }
    AudioSource& AddSource(Vec3 position = {}, const char* clip = "beep") {
        AudioSource& source = game.world.Add("bell", position).Add<AudioSource>();
        source.Clip = clip;
        return source;
    }
    float SecondsUntilOver(AudioSource& source) {
        source.Play();
        int frames = 0;
        // Ends after 100 frames at the latest, which are 5 seconds, since a looping sound is never
        // over.
        for (; source.IsPlaying() && frames < 100; ++frames) game.Advance(kFrame);
        return float(frames) * kFrame;
    }
    Game game;
};

TEST_F(AudioTest, SoundsTakeTheirTimeWithoutSoundCard) {
    AudioSource& source = AddSource();
    // The pitch is also the speed: the half second of "beep" takes 0.25 s at pitch 2 and a whole
    // second at 0.5.
    for (const auto& [pitch, seconds] : {std::pair(1.f, 0.5f), {2.f, 0.25f}, {0.5f, 1.f}}) {
        source.Pitch = pitch;
        EXPECT_NEAR(SecondsUntilOver(source), seconds, kFrame) << "pitch " << pitch;
    }
    source.Loop = true;
    EXPECT_GT(SecondsUntilOver(source), 4);
}

TEST_F(AudioTest, OnlyTheWorldStandsStillWithTheTime) {
    AudioSource &bell = AddSource(), &menu = AddSource();
    menu.Spatial = false;
    bell.Play();
    menu.Play();
    game.time.Scale = 0;
    // These 20 frames are one second, twice the length of the clip: the menu's sound is over,
    // while that of the world has not begun to move.
    for (int i = 0; i < 20; ++i) game.Advance(kFrame);
    EXPECT_TRUE(bell.IsPlaying());
    EXPECT_EQ(bell.Seconds(), 0);
    EXPECT_FALSE(menu.IsPlaying());
}

TEST_F(AudioTest, SourcePausesAndEndsWithItsObject) {
    AudioSource& source = AddSource();
    source.PlayOnEnable = true;
    source.object->SetActive(false);
    // An inactive object stays silent even when it is told to play. It starts by itself once it is
    // active, as PlayOnEnable asks.
    source.Play();
    EXPECT_FALSE(source.IsPlaying());

    source.object->SetActive(true);
    game.Advance(kFrame);
    EXPECT_TRUE(source.IsPlaying());
    source.Pause();
    for (int i = 0; i < 20; ++i) game.Advance(kFrame);
    EXPECT_FALSE(source.IsPlaying());
    source.Resume();
    EXPECT_TRUE(source.IsPlaying());
    // Only the one frame before the pause counts, although a whole second has passed since.
    EXPECT_FLOAT_EQ(source.Seconds(), kFrame);

    source.object->SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, UnknownNamesAreToldOnceAndPlayNothing) {
    AudioSource& source = AddSource({}, "Beep");
    for (const bool loop : {false, true}) {
        source.Loop = loop;
        source.Play();
        EXPECT_FALSE(source.IsPlaying());
    }
    game.audio.PlayAt("Beep", {});
    // Three attempts, two by a source and one by place, make a single warning. The name differs
    // from a known one only in its capital letter.
    EXPECT_EQ(LogTotal().warnings, 1);
}

TEST(NoSoundCard, IsToldInOneLine) {
    testing::internal::CaptureStderr();
    Audio audio(true);
    const std::string told = testing::internal::GetCapturedStderr();
    // At most one line and not exactly one, so that the test also holds where there is a sound
    // card.
    EXPECT_LE(std::ranges::count(told, '\n'), 1) << told;
}

// Plays into memory and measures what comes out.
class HearingTest : public AudioTest {
protected:
    struct Loudness {
        float left = 0, right = 0;
        float Both() const { return left + right; }
    };
    HearingTest() {
        auto memory = Speakers::Open(Speakers::Into::Memory);
        // The audio takes over the speakers below. This pointer is good only as long as it keeps
        // them.
        speakers = memory.get();
        game.audio.SetSpeakers(std::move(memory));
        UseTestClips();
        game.world.Add("camera").Add<Camera>();
        AudioSource& first = AddSource({0, 0, 1000}); // when it is over, its clip is there
        first.Play();
        for (int i = 0; i < 5000 && first.IsPlaying(); ++i, std::this_thread::sleep_for(1ms))
            game.Advance(kFrame);
    }
    // Samples come in turns for left and right. Both sums are divided by the number of all
    // samples, so each is half the mean of its ear; that does no harm, since only loudnesses
    // measured this way are compared.
    Loudness Hear(float seconds = 0.1f) {
        game.Advance(kFrame);
        Loudness loudness;
        const std::vector<float> heard = speakers->Record(seconds);
        for (size_t i = 0; i < heard.size(); i += 2) {
            loudness.left += std::abs(heard[i]) / float(heard.size());
            loudness.right += std::abs(heard[i + 1]) / float(heard.size());
        }
        return loudness;
    }
    AudioSource& AddHum(Vec3 position) {
        AudioSource& source = AddSource(position);
        source.Loop = true;
        source.Far = 20;
        source.Play();
        return source;
    }
    Speakers* speakers;
};

TEST_F(HearingTest, SoundsComeFromTheirPlace) {
    AudioSource& source = AddHum({3, 0, 0});
    const Loudness atRight = Hear();
    EXPECT_GT(atRight.right, 2 * atRight.left);
    source.object->SetPosition({-3, 0, 0});
    // The first hearing after a change is thrown away here and in the tests below, so that the
    // passage from old to new is not measured.
    Hear();
    const Loudness atLeft = Hear();
    EXPECT_GT(atLeft.left, 2 * atLeft.right);

    // The listener faces the other way, so the source that was at its left is now at its right,
    // without having moved.
    Object& behind = game.world.Add("ears", {}, {0, 180, 0});
    game.audio.ListenFrom(&behind);
    Hear();
    const Loudness turned = Hear();
    EXPECT_GT(turned.right, 2 * turned.left);

    // Beyond the 20 that AddHum sets as Far.
    source.object->SetPosition({-25, 0, 0});
    Hear();
    EXPECT_EQ(Hear().Both(), 0) << "out of hearing";
    source.object->SetPosition({-3, 0, 0});
    EXPECT_GT(Hear().Both(), 0);
}

TEST_F(HearingTest, VolumesAndPausesAreHeard) {
    AudioSource& source = AddHum({0, 0, 1});
    Hear();
    const float full = Hear().Both();
    // In decibels: -20 is a tenth of the amplitude.
    game.audio.SetVolume(AudioGroup::Effects, -20);
    Hear();
    EXPECT_NEAR(Hear().Both(), full / 10, full / 100);
    // By the same rule a ten-thousandth would be left, but here it must be exact silence.
    game.audio.SetVolume(AudioGroup::Effects, -80);
    Hear();
    EXPECT_EQ(Hear().Both(), 0);
    source.Group = AudioGroup::Voices;
    Hear();
    EXPECT_NEAR(Hear().Both(), full, full / 100);
    game.time.Scale = 0;
    Hear();
    EXPECT_EQ(Hear().Both(), 0);
    game.time.Scale = 1;
    Hear();
    EXPECT_NEAR(Hear().Both(), full, full / 100);
}

TEST_F(HearingTest, BothSidesOfACrashMakeOneNoise) {
    const auto noise = [&](std::initializer_list<Vec3> places) {
        // 20 frames are a second, and a beep lasts half of one, so nothing of the last noise is
        // mixed into the next.
        for (int i = 0; i < 20; ++i) Hear(kFrame); // what was before is over
        for (const Vec3 place : places) game.audio.PlayAt("beep", place);
        return Hear().Both();
    };
    const float one = noise({{0, 0, 3}});
    EXPECT_GT(one, 0);
    // Two beeps half a metre apart in the same frame count as one. Eight metres apart they are two
    // and add up.
    EXPECT_NEAR(noise({{0, 0, 3}, {0, 0, 3.5f}}), one, one / 50);
    EXPECT_GT(noise({{0, 0, 3}, {0, 0, -5}}), 1.3f * one) << "another crash";
}

TEST_F(HearingTest, TheNearestAreHeardWhenThereAreTooMany) {
    // All just inside the 20 where hearing ends, and so many that the near one has to take the
    // place of another.
    for (int i = 0; i < 60; ++i) AddHum({0, 0, 19.9f});
    Hear();
    const float far = Hear().Both();
    AudioSource& near = AddHum({0, 0, 1});
    Hear();
    EXPECT_GT(Hear().Both(), 3 * far);
    near.object->Destroy();
    Hear();
    Hear();
    EXPECT_NEAR(Hear().Both(), far, far / 10);
}

TEST_F(HearingTest, ManyLoudThingsAtOnceAreSoftenedAndNotCutOff) {
    const auto peak = [&] {
        Hear();
        const std::vector<float> heard = speakers->Record(1);
        return std::abs(*std::ranges::max_element(heard, {}, [](float x) { return std::abs(x); }));
    };
    for (int i = 0; i < 40; ++i) {
        // Spreads the pitches from 1 to at most 1.68: i = 7 gives 49 % 41 = 8 and so 1.136. At
        // equal pitch the waves would stay in a fixed relation to each other.
        AddHum({0, 0, 1}).Pitch = 1 + 0.017f * float(i * i % 41);
        Hear(); // they don't begin together
    }
    // One hum reaches about a quarter of the full range, so 40 of them could add up to nearly ten
    // times of it before distance and direction take their part.
    const float many = peak();
    EXPECT_LT(many, 0.9f);
    EXPECT_GT(many, 0.4f);
}

TEST_F(HearingTest, ClipsThatFollowEachOtherLeaveNoGap) {
    AudioSource& source = AddSource({}, "verse");
    source.Loop = true;
    source.Spatial = false;
    source.Play();
    std::vector<float> heard;
    for (int i = 0; i < 60; ++i) {
        std::this_thread::sleep_for(2ms); // they are made meanwhile
        game.Advance(kFrame);
        // The silence before the first clip is left out, since it is no gap between two.
        for (float x : speakers->Record(kFrame))
            if (!heard.empty() || x > 0.05f) heard.push_back(x);
    }
    int changes = 0, silent = 0;
    for (size_t i = 100; i + 100 < heard.size(); ++i) {
        // The sample two places back is the one before it in the same ear. A seam is therefore
        // counted once for each ear.
        changes += heard[i] * heard[i - 2] < 0;
        silent += std::abs(heard[i]) < 0.001f;
    }
    EXPECT_GE(changes, 10);
    EXPECT_LT(silent, 100);
}

TEST_F(HearingTest, MusicIsMadeMeanwhileAndBeginsAtItsStart) {
    isSongWritten = false;
    AudioSource& source = AddSource({}, "song");
    source.Loop = true;
    source.Spatial = false;
    source.Play();
    // A source counts as playing while its clip is still being made, and the frames go on without
    // waiting for it.
    EXPECT_TRUE(source.IsPlaying());
    for (int i = 0; i < 10; ++i) EXPECT_EQ(Hear().Both(), 0);
    isSongWritten = true;
    float heard = 0;
    for (int i = 0; i < 1000 && heard == 0; ++i, std::this_thread::sleep_for(1ms))
        heard = Hear().Both();
    EXPECT_GT(heard, 0);
}

} // namespace
