// Lies in a bed, another way each time, until the stick is pushed.
//   sleep.SetSleepObject(&futon);
//   sleep.StartAbility();
#pragma once

#include "actions/Aboard.h"

class SleepObject;

class Sleep : public ComponentOf<Sleep, Aboard> {
public:
    static const std::vector<NamedCall> kCalls;

    Ref<SleepObject> m_SleepObject, m_SleepEventObject; // the one in use, and the one offered
    std::vector<std::string> AnimeName = {"bed_01",         "bed_02",         "bed_03",
                                          "f02_liedown_01", "f02_liedown_02", "f02_liedown_03",
                                          "sleep_hospital"};
    std::string isAnimeName; // that it plays now
    int AnimeNum = 0;        // the last one

    void SetSleepObject(SleepObject* sleepObj); // none: offers nothing any more
    void BeLaidIn(SleepObject& bed);            // at once, by somebody else, whether awake or not

    void ShowView(Cameras& cameras) override;
    bool IsAway() const override { return true; }
    void PlayerLeaves() override; // takes back what zones have offered

    Sleep();
    using Ability::CanStartAbility;
    bool CanStartAbility() override;
    void AbilityStarted() override;
    void InPosition() override;
    void AbilityStopped() override;
    bool Move() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanHaveItemEquipped() override { return false; }
    bool CanUseIK(AnimationLayer) override { return !isLying_; }
    float GetTransitionDuration() override { return SecondsToGetOn(); }
    void Created() override;

private:
    void HoursPass(); // skipped in bed, they heal as if slept
    void TellHowToSleepOn();

    const Object* Point() const override;
    Spot SpotNow() const override;
    std::vector<StandingRoom::Places> Beside() const override;
    Vec3 WhereTo() const override { return Point()->ToWorld(bedside_); }
    Hold HoldOn() const override;

    float BodySize() const;
    bool HasEdge() const;       // where one gets in and out
    const char* OnEdge() const; // how one sits there; on a low bed one kneels
    void ChoosePose();
    void GoThere();
    void SitOnEdge();
    void LieDown();
    void GetUp();
    void Cover(); // anew, in other clothes
    void Uncover();
    void Rise() { StopAbility(); }
    void LayCompanions();

    bool isLying_ = false; // else it sits on the edge
    bool isLaid_ = false;
    int place_ = -1; // its number in the bed
    Vec3 bedside_;   // where it stands before and afterwards, in the bed
};
