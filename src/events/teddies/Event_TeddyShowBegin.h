// The dancing bears of the amusement park. Whoever steps onto their stage has called for them: the
// hall grows dark, and pair after pair dances in. Then they want their stage back.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"
#include "events/kit/Troupe.h"

class Event_TeddyShowBegin : public ManagerOf<Event_TeddyShowBegin, PlayerTrigger> {
public:
    static constexpr const char *TeddyB_Path = "Character/TeddyBearSS_Big_FBX (DanceShow)",
                                *TeddyP_Path = "Character/TeddyBearSS_Big_FBX (DanceShow) (Pink)";
    static constexpr int TeddySu = 4; // pairs

    Ref<Object> BeginPointL, BeginPointR; // of the pink and of the blue ones
    bool isShowBegin = false;
    bool TeddyShowed = false; // all pairs are out
    int TeddySuCnt = 0;       // that are out
    bool Clear = false;       // they have been beaten this time
    Troupe teddys;

    void ClearTeddys(); // the show is over, and can begin anew

    static const std::vector<NamedCall> kCalls;
    void Entered(Object& player) override;
    void Frame() override;

private:
    Routine ShowStart();
    void SpotLightVisible();
    Vec3 Stage() const; // its middle
    void TeddyDuplicate(const char* path, Object& point);
    void WantStageBack();
    void CheckGameClear();
    bool IsPlayerGone() const;

    RoutineHandle show_;
    Ref<Object> leader_; // who is played
};
