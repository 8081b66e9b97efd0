/*
 * Settles which tune wins when hour, place, fight, dance, mission and hideout all have one. Most
 * tests set the conditions through Music or the flags of TrophyManager and ask SoundManager for
 * the current background clip. Where several sources could sound together, the audible ones in the
 * world are collected instead. What was set earlier is remembered, so the order of calls within a
 * test matters.
 */
#include "game/InTown.h"

#include "actions/DanceTrigger.h"
#include "core/music/Music.h"
#include "engine/audio/AudioSource.h"
#include "world/sound/PlaceMusic.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr Vec3 kStreet{60, 0, -16}, kPark{-150, 8, -100}, kLake{700, 0, 1000};

class MusicTest : public InTownTest {
protected:
    std::string HeardAt(const char* moment, Vec3 place) {
        game.JumpTo(moment);
        player.SetPosition(place);
        // Gives the jump two full rounds of frame slots to take effect before the clip is read.
        Frames(2 * SystemManager::kFrameSlots);
        return SoundManager::Instance()->Bgm();
    }
    std::set<std::string> Heard() {
        Live(3);
        std::set<std::string> clips;
        // A source that plays at volume 0 is not heard and does not count. Clips form a set, so
        // the same clip from two sources appears once.
        for (const AudioSource* source : game.world.FindAll<AudioSource>())
            if (source->IsPlaying() && source->Volume > 0) clips.insert(source->Clip);
        return clips;
    }

    Music& music = *system.music;
};

TEST_F(MusicTest, FollowsHourAndPlace) {
    // Runs through one day in order. Leaving the park at 13:10 brings the afternoon's tune back,
    // and the evening's tune lasts through the night in the street: 06:50 still has it, 07:00 no
    // longer.
    const struct {
        const char* moment;
        Vec3 place;
        const char* clip;
    } day[] = {{"Mon 07:30", kStreet, "BGM_Morning"},     {"Mon 12:00", kStreet, "BGM_Afternoon"},
               {"Mon 13:00", kPark, "BGM_Yuenchi"},       {"Mon 13:10", kStreet, "BGM_Afternoon"},
               {"Mon 15:00", kStreet, "BGM_AfterSchool"}, {"Mon 23:00", kPark, "BGM_Yuenchi"},
               {"Tue 01:00", kLake, "BGM_Mizuumi"},       {"Tue 02:00", kStreet, "BGM_AfterSchool"},
               {"Tue 06:50", kStreet, "BGM_AfterSchool"}, {"Tue 07:00", kStreet, "BGM_Morning"}};
    for (const auto& each : day)
        EXPECT_EQ(HeardAt(each.moment, each.place), each.clip) << each.moment;
}

TEST_F(MusicTest, AFightsMusicEndsWithItAtAnyHour) {
    for (const auto& [moment, clip] :
         {std::pair{"Mon 13:00", "BGM_Afternoon"}, {"Tue 02:00", "BGM_AfterSchool"}}) {
        HeardAt(moment, kStreet);
        music.FollowFight(true);
        EXPECT_EQ(SoundManager::Instance()->Bgm(), "BGM_Battle1") << moment;
        // The tune of the hour returns within this call, with no frame in between.
        music.FollowFight(false);
        EXPECT_EQ(SoundManager::Instance()->Bgm(), clip) << moment;
    }
}

TEST_F(MusicTest, ADanceKeepsItsMusicAndTheFightGoesOnWithItsOwn) {
    auto& floor = game.world.Add("Floor").Add<DanceTrigger>();
    HeardAt("Mon 13:00", kStreet);
    // The dance is marked as started before the fight begins. The fight then leaves the music
    // alone but is remembered, so DanceEnd goes over to the battle tune and not to that of the
    // hour.
    floor.Started = true;
    SoundManager::PlayBgm(floor.BGMfilename);
    music.FollowFight(true);
    EXPECT_EQ(SoundManager::Instance()->Bgm(), "BGM_Dance");
    floor.DanceEnd();
    EXPECT_EQ(SoundManager::Instance()->Bgm(), "BGM_Battle1");
}

TEST_F(MusicTest, OneTuneIsHeardAtATime) {
    using Clips = std::set<std::string>;
    HeardAt("Mon 13:00", kStreet);
    // Stands exactly where the player is, so its clip replaces the town's. A battle tune silences
    // it until Play_BGM_Main is called.
    game.world.Add("Organ", kStreet).Add<PlaceMusic>([](PlaceMusic& its) {
        its.Clip = "WeddingMarch";
    });
    EXPECT_EQ(Heard(), Clips{"WeddingMarch"});
    music.Play_BGM(BGM_MainID::BattleUFO);
    EXPECT_EQ(Heard(), Clips{"BGM_BattleUFO"});
    music.Play_BGM_Main(true);
    EXPECT_EQ(Heard(), Clips{"WeddingMarch"});
    // Sixty units further on the place's music is out of reach and the hour's tune takes over. A
    // looped sound also silences that tune until it is stopped.
    player.SetPosition(kStreet + Vec3{60, 0, 0});
    EXPECT_EQ(Heard(), Clips{"BGM_Afternoon"});
    SoundManager::PlaySeLoop("Piano_NekoFunjatta");
    EXPECT_EQ(Heard(), Clips{"Piano_NekoFunjatta"});
    SoundManager::StopSe();
    EXPECT_EQ(Heard(), Clips{"BGM_Afternoon"});
}

TEST_F(MusicTest, AFightStaysOutsideTheHideout) {
    music.FollowFight(true);
    music.ViewIsInHideout(true);
    // Inside the hideout the call has no effect, and the fight from before is dropped on entering.
    // After leaving, the fight must be reported again to be heard.
    music.FollowFight(true);
    EXPECT_EQ(HeardAt("Mon 13:00", kStreet), "53564_DANCE_MUSIC_01_03Short");
    music.ViewIsInHideout(false);
    music.FollowFight(true);
    EXPECT_EQ(SoundManager::Instance()->Bgm(), "BGM_Battle1");
}

TEST_F(MusicTest, TheHideoutHasItsTuneOnceAMissionThatCameWithAFightIsOver) {
    // A reference to the manager's own flag: while it is set, entering the hideout does not change
    // the tune.
    bool& isRobbery = TrophyManager::Instance()->GoutouRunning;
    music.FollowFight(true);
    isRobbery = true;
    music.ViewIsInHideout(true);
    EXPECT_EQ(SoundManager::Instance()->Bgm(), "BGM_Battle1");
    isRobbery = false;
    music.Play_BGM_Main(true);
    EXPECT_EQ(SoundManager::Instance()->Bgm(), "53564_DANCE_MUSIC_01_03Short");
}

TEST_F(MusicTest, MissionsKeepTheirsUntilTheyEnd) {
    music.Play_BGM(BGM_MainID::Scrub);
    // While this flag is set, neither the park nor a changed hour nor Play_BGM_Main(true) replaces
    // the mission's tune.
    TrophyManager::Instance()->ScrubCollectRunning = true;
    music.ViewIsInPark(true);
    EXPECT_EQ(HeardAt("Mon 13:00", kPark), "BGM_Scrub");
    music.BattleMode = true;
    music.Play_BGM_Main(true);
    EXPECT_EQ(HeardAt("Mon 13:10", kPark), "BGM_Scrub");
    music.BattleMode = false;
    // With false the mission's tune ends although its flag is still set. The park was entered
    // during the mission, and its tune comes now.
    music.Play_BGM_Main(false);
    EXPECT_EQ(SoundManager::Instance()->Bgm(), "BGM_Yuenchi");
    music.Play_BGM_TeddyShow();
    EXPECT_EQ(HeardAt("Mon 16:00", kPark), "BGM_TeddyShow");
}

} // namespace
