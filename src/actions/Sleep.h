// Lies in a bed, another way each time, until the stick is pushed.
//   sleep.SetSleepObject(&futon);
//   sleep.StartAbility();
#pragma once

#include "kit/characters/abilities/Ability.h"

class SleepObject;

class Sleep : public ComponentOf<Sleep, Ability> {
public:
    float m_MinMoveToTargetSpeed = 0.5f;
    Ref<SleepObject> m_SleepObject, m_SleepEventObject; // the one in use, and the one offered
    std::vector<std::string> AnimeName = {"bed_01",         "bed_02",         "bed_03",
                                          "f02_liedown_01", "f02_liedown_02", "f02_liedown_03",
                                          "sleep_hospital"};
    std::string isAnimeName; // that it plays now
    int AnimeNum = 0;        // the last one

    void SetSleepObject(SleepObject* sleepObj); // none: offers nothing any more
    void BeLaidIn(SleepObject& bed);            // at once, by somebody else, whether awake or not
    void CameraSet();

    Sleep();
    using Ability::CanStartAbility;
    bool CanStartAbility() override;
    void AbilityStarted() override;
    void InPosition() override;
    void AbilityStopped() override;
    bool Move() override;
    bool CheckGround() override { return where_ == Where::Beside; }
    bool UpdateMovement() override { return false; }
    bool UpdateRotation() override { return false; }
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanHaveItemEquipped() override { return false; }
    bool CanUseIK(AnimationLayer) override { return where_ != Where::InBed; }
    float GetTransitionDuration() override;
    void Created() override;

private:
    enum class Where { Beside, OnEdge, InBed };
    float BodySize() const;
    Object& PointOfBed() const;
    bool IsLow() const; // one kneels on it
    void ChoosePose();
    void Put(Where where);
    void Stay(); // where it is, whatever the bed does
    void HoldBody();
    void GoThere();
    void LieDown();
    void GetUp();
    void Uncover();
    void Rise() { StopAbility(); }
    void LayCompanions();

    Where where_ = Where::Beside;
    bool isLaid_ = false;
    int place_ = -1; // its number in the bed
    Vec3 bedside_;   // where it stands before and afterwards, in the bed
};
