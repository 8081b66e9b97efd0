// Sits down on a seat, and stands up again when the stick is pushed back or aside. The player finds
// a seat in front, everybody else is given one:
//   sit.SetSitObject(&bench);
//   sit.StartAbility();
#pragma once

#include "actions/SizePoints.h"
#include "kit/Layers.h"
#include "kit/characters/abilities/Ability.h"

class SitObject;

class Sit : public ComponentOf<Sit, Ability> {
public:
    using CharacterHeightTypeID = ::CharacterHeightTypeID;
    enum class RideID { None, Mount, Ride, Dismount }; // Mount: has arrived

    uint32_t m_SitLayer = Layer::Bit(Layer::Sit); // searched for seats
    float m_MountDistance = 2;
    float m_MinMoveToTargetSpeed = 0.5f;
    CharacterHeightTypeID CharacterHeightType = CharacterHeightTypeID::Middle1;
    Ref<Object> ParentBU;      // hangs there afterwards; none: where it was before
    Ref<Object> DisableObject; // ends with the sitting, as a meal does

    RideID m_RideID = RideID::None;
    Ref<SitObject> m_SitObject, m_SitEventObject; // the one in use, and the one that is offered
    int Sitting = -1;                             // the number of its place
    bool SatOnFlag = false, isSat = false;        // has arrived, has settled
    Vec3 Cscale;                                  // of its own, as it sat down

    void SetSitObject(SitObject* sitObj); // none: offers nothing any more
    void SetSmall(bool bl);               // while somebody is shrunk
    CharacterHeightTypeID GetHeight() const { return CharacterHeightType; }
    void SetHeight(CharacterHeightTypeID tID) { CharacterHeightType = tID; }
    void CameraSet();

    Sit();
    using Ability::CanStartAbility;
    bool CanStartAbility() override;
    void AbilityStarted() override;
    void InPosition() override;
    void AbilityStopped() override;
    bool Move() override;
    bool CheckGround() override { return m_RideID == RideID::None; }
    bool UpdateMovement() override { return false; }
    bool UpdateRotation() override { return false; }
    bool UseLocalMovement() override { return m_RideID != RideID::None; } // wherever one looks
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanUseIK(AnimationLayer layer) override;
    void Created() override;

private:
    SitObject* SeatAhead() const;
    Object* SeatPoint() const;
    void GoThere();
    Vec3 PlaceToStand(Vec3 nearTo) const;
    void LeanForwards();
    void Stay();
    void HoldBody();
    void TouchSeat(); // is heard
    void isSatON();   // has settled
    void SeatCompanions();
    void GiveBackView(bool atOnce);
    void EndMeal();
    void StepAside(); // off the seat
    void RestoreSize();

    double faced_ = -1; // when the seat was in front
    CharacterHeightTypeID CharacterHeightOriginal = CharacterHeightTypeID::Middle1;
};
