// Sits down on a seat, and stands up again when the stick is pushed back or aside. The player finds
// a seat in front, everybody else is given one:
//   sit.SetSitObject(&bench);
//   sit.StartAbility();
#pragma once

#include "actions/Aboard.h"
#include "actions/SizePoints.h"
#include "kit/Layers.h"

class SitObject;

class Sit : public ComponentOf<Sit, Aboard> {
public:
    using CharacterHeightTypeID = ::CharacterHeightTypeID;

    uint32_t m_SitLayer = Layer::Bit(Layer::Sit); // searched for seats
    float m_MountDistance = 2;
    CharacterHeightTypeID CharacterHeightType = CharacterHeightTypeID::Middle1;
    Ref<Object> DisableObject; // the meal in front; once begun, it ends with the sitting

    Ref<SitObject> m_SitObject, m_SitEventObject; // the one in use, and the one that is offered
    int Sitting = -1;                             // the number of its place
    bool isSat = false;                           // has settled
    bool isPlayersChoice = false;                 // else its own day has led it there

    void SetSitObject(SitObject* sitObj); // none: offers nothing any more
    void SetSmall(bool bl);               // while somebody is shrunk
    CharacterHeightTypeID GetHeight() const { return CharacterHeightType; }
    void SetHeight(CharacterHeightTypeID tID) { CharacterHeightType = tID; }

    bool IsOnRide() const; // gets off when the stick is held
    void ShowView(Cameras& cameras) override;
    void PlayerLeaves() override; // takes back what zones have offered

    Sit();
    using Ability::CanStartAbility;
    bool CanStartAbility() override;
    void AbilityStarted() override;
    void InPosition() override;
    void AbilityStopped() override;
    bool Move() override;
    bool UseLocalMovement() override { return SatOnFlag; } // wherever one looks
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanUseIK(AnimationLayer layer) override;
    void Created() override;

private:
    const Object* Point() const override;
    std::string_view SeatedState() const override;
    Spot SpotNow() const override;
    std::vector<StandingRoom::Places> Beside() const override;
    const Object* WayOut() const override;
    Hold HoldOn() const override;
    void PutBagDown() override;

    SitObject* SeatAhead() const;
    SitObject* OwnSeatNear() const;
    SitObject* NearestSeat() const; // ahead
    std::optional<float> TableTop() const;
    void Offer(SitObject& seat);
    void LeanForwards();
    void TouchSeat(); // is heard
    void isSatON();   // has settled
    void SeatCompanions();
    void EndMeal();

    double faced_ = -1;      // when the seat was in front
    float toEdge_ = 0;       // metres that it sits nearer to the seat's edge
    float pushed_ = 0;       // seconds that the stick has pointed off it
    bool holdsHair_ = false; // and clothes still
    CharacterHeightTypeID CharacterHeightOriginal = CharacterHeightTypeID::Middle1;
};

bool IsOnRide(const Object& who); // whom nobody calls away on the way
