// Which music plays in the town: that of the hour and the place, unless a fight or a mission has
// brought its own.
#pragma once

#include "engine/objects/Object.h"

enum class BGM_MainID {
    None,
    main_Morning,
    main_Afternoon,
    main_AfterShool,
    Yuenchi = 6,
    Battle1,
    BattleUFO,
    BattleUFOmissionA,
    BattleUFOmissionB,
    Mizuumi,
    Scrub,
    Xmas1,
    Xmas2,
    MomogumiInside,
    MomogumiInsideBoss
};

class Music : public ComponentOf<Music> {
public:
    BGM_MainID Sound_BGM_MainID = BGM_MainID::None; // chosen last
    bool BattleMode = false;
    bool BGM_EventON = false;   // the season's music
    bool BGM_DungeonON = false; // the view is in the gang's hideout
    bool isBossAbout = false;   // there

    void Play_BGM(BGM_MainID id); // when the dance is over, if there is one
    void Play_BGM_TeddyShow();    // until another is chosen
    void PlayOn(); // after it, or a dance: what a fight or a mission holds, or what suits
    void Play_BGM_Main(bool reset); // what suits; with reset, also if it was chosen last
    void Play_chime();

    void ViewIsInPark(bool isIn);
    void ViewIsInHideout(bool isIn); // the gang's
    void FollowTheDay();
    void FollowFight(bool isOn);
    bool GivesWay() const; // to that of a place

    void Started() override;

private:
    BGM_MainID Suitable() const;
    bool IsHeld() const; // by whoever has started it

    bool isViewInPark_ = false;
};
