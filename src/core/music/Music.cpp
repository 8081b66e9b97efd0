/*
 * Chooses the town's background music and remembers the choice in Sound_BGM_MainID, which later
 * decisions build on. Suitable names what fits the place and the hour, and Play_BGM records and
 * starts it. BattleMode blocks Play_BGM_Main, so it has to be cleared before the usual music can
 * return. Tracks marked as held are left alone by FollowTheDay and are resumed by PlayOn.
 */
#include "core/music/Music.h"

#include "actions/DanceTrigger.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/Places.h"
#include "core/trophies/TrophyManager.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

namespace {

using enum BGM_MainID;

constexpr struct Track {
    BGM_MainID id;
    const char* clip;
    bool isHeld = false; // the hour does not end it
} kTracks[] = {
    {main_Morning, "BGM_Morning"},
    {main_Afternoon, "BGM_Afternoon"},
    {main_AfterShool, "BGM_AfterSchool"},
    {Yuenchi, "BGM_Yuenchi"},
    {Battle1, "BGM_Battle1", true},
    {BattleUFO, "BGM_BattleUFO", true},
    {BattleUFOmissionA, "BGM_BattleUFO", true},
    {BattleUFOmissionB, "BGM_BattleUFOBoss", true},
    {Mizuumi, "BGM_Mizuumi"},
    {Scrub, "BGM_Scrub", true},
    {Xmas1, "BGM_Xmas1"},
    {Xmas2, "BGM_Xmas2"},
    {MomogumiInside, "53564_DANCE_MUSIC_01_03Short"},
    {MomogumiInsideBoss, "53568_DANCE_MUSIC_01_07Short"},
};

const Track* TrackOf(BGM_MainID id) {
    const auto track = std::ranges::find(kTracks, id, &Track::id);
    return track == std::end(kTracks) ? nullptr : track;
}

bool IsMissionRunning() {
    const auto* m = TrophyManager::Instance();
    // Without a TrophyManager no mission counts as running.
    return m && (m->GoutouRunning || m->UFOmission1Running || m->UFOmission2Running ||
                 m->ScrubCollectRunning || m->OnigokoRunning);
}

bool IsDanceOn() {
    const auto* floor = DanceTrigger::Instance();
    return floor && floor->Started;
}

// Before seven that of the day before plays on; other music does not last until then.
BGM_MainID OfTheHour(double time, BGM_MainID last) {
    // The bounds are exclusive, so at exactly 7 the music from before still stands. Started
    // chooses main_Morning, which therefore also lasts through a game begun at five.
    if (time > At(15)) return main_AfterShool;
    if (time > At(12)) return main_Afternoon;
    if (time > At(7)) return main_Morning;
    return last == main_Morning || last == main_Afternoon ? last : main_AfterShool;
}

} // namespace

void Music::Started() { Play_BGM(main_Morning); }

void Music::Play_BGM(BGM_MainID id) {
    const Track* track = TrackOf(id);
    // An id without a track, such as None, changes neither the record nor the sound.
    if (!track) return;
    Sound_BGM_MainID = id;
    // During a dance the choice is just recorded, and PlayOn can start it afterwards.
    if (!IsDanceOn()) SoundManager::PlayBgm(track->clip);
}

// Sound_BGM_MainID stays as it was, so that PlayOn still knows which held track to go back to.
void Music::Play_BGM_TeddyShow() { SoundManager::PlayBgm("BGM_TeddyShow"); }
void Music::PlayOn() { Play_BGM(IsHeld() ? Sound_BGM_MainID : Suitable()); }
void Music::Play_chime() { SoundManager::PlaySe("chime_longs"); }

void Music::Play_BGM_Main(bool reset) {
    if (BattleMode) return;
    // Without reset, the same choice is not started from its beginning again.
    if (const BGM_MainID id = Suitable(); reset || id != Sound_BGM_MainID) Play_BGM(id);
}

BGM_MainID Music::Suitable() const {
    const double time = System().clock->GameTime();
    const PlaceID place = System().places->m_CharaPlace;
    // The order of these tests is the order of rank: the hideout, the season, the park, the lake
    // and palace, then the hour.
    if (BGM_DungeonON) {
        // Once either hideout track is chosen it stays, even if isBossAbout changes. The flag
        // decides only when other music was chosen last.
        if (Sound_BGM_MainID == MomogumiInside || Sound_BGM_MainID == MomogumiInsideBoss)
            return Sound_BGM_MainID;
        return isBossAbout ? MomogumiInsideBoss : MomogumiInside;
    }
    if (BGM_EventON) return time > At(7) && time <= At(15) ? Xmas2 : Xmas1;
    if (isViewInPark_ || IsPlayerIn("BGM_Trigger_Yuenchi")) return Yuenchi;
    if (place == PlaceID::Mizuumi || place == PlaceID::Palace) return Mizuumi;
    return OfTheHour(time, Sound_BGM_MainID);
}

bool Music::IsHeld() const {
    const Track* track = TrackOf(Sound_BGM_MainID);
    return track && track->isHeld;
}

void Music::FollowTheDay() {
    if (!IsHeld()) Play_BGM_Main(false);
}

// Missions and the hideout keep theirs, but robbers always come with the battle's.
void Music::FollowFight(bool isOn) {
    const auto* missions = TrophyManager::Instance();
    const bool isRobbery = missions && missions->GoutouRunning;
    const bool isFree = !BGM_DungeonON && !IsMissionRunning();
    // A robbery brings Battle1 whatever isOn says, even in the hideout. Any other fight needs to
    // be new, outside and without a mission. While a robbery runs, isFree is false, so the branch
    // below cannot end its music even when isOn is false.
    if (isRobbery ? Sound_BGM_MainID != Battle1 : isOn && !BattleMode && isFree) {
        BattleMode = true;
        Play_BGM(Battle1);
    } else if (!isOn && BattleMode && isFree) {
        // Play_BGM_Main returns without doing anything while this is set.
        BattleMode = false;
        Play_BGM_Main(true);
    }
}

bool Music::GivesWay() const { return !BattleMode && !IsHeld() && !IsDanceOn(); }

void Music::ViewIsInPark(bool isIn) {
    isViewInPark_ = isIn;
    // The flag above is kept even during a mission, so Suitable knows the place when it is next
    // asked.
    if (!IsMissionRunning()) Play_BGM_Main(false);
}

// A fight stays outside the door. It is counted anew once one is out again.
void Music::ViewIsInHideout(bool isIn) {
    BGM_DungeonON = isIn;
    // Has to come before Play_BGM_Main, which would otherwise refuse to change the music.
    BattleMode = false;
    if (!IsMissionRunning()) Play_BGM_Main(false);
}
