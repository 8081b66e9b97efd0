// Gets onto something that holds the body, and off again where there is room: a seat, a bed, next
// a saddle. For the game that happens at once; the looks glide after.
#pragma once

#include "actions/BagAside.h"
#include "actions/Situation.h"
#include "actions/StandingRoom.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/abilities/Ability.h"

// Where the feet of somebody are whose hips lie on that point, as they sit in that state.
Vec3 FeetBelow(const Object& point, const Animator& sitter, std::string_view state);

class Aboard : public Ability, public Situation {
public:
    float m_MinMoveToTargetSpeed = 0.5f; // metres a second, on the last steps to it
    bool SatOnFlag = false;              // is there; else still on the way

    virtual bool IsOnTheWay() const { return m_Active && !SatOnFlag; } // there, or off again

    const Object* Aim() const override { return Point(); }
    bool IsAtRest() const override { return true; }
    bool CheckGround() override { return !SatOnFlag; }
    bool UpdateMovement() override { return false; }
    bool UpdateRotation() override { return false; }
    void AbilityStopped() override;
    bool Move() override; // stays in its place, whatever the thing does
    void Created() override;

protected:
    // The thing answers for these.
    struct Spot {
        Vec3 at;
        Quat turn;
    };
    virtual const Object* Point() const = 0; // the body's on it; none: the thing is gone
    virtual std::string_view SeatedState() const { return {}; } // hips on the point; none: feet
    virtual Spot SpotNow() const;
    virtual std::vector<StandingRoom::Places>
    Beside() const = 0;                                      // to get on and off, the best first
    virtual const Object* WayOut() const { return nullptr; } // a place that is made for it
    virtual Vec3 WhereTo() const;    // it wants to step off; else where the stick points
    virtual Hold HoldOn() const = 0; // of the body, while it is there
    virtual void PutBagDown() { bag_.Lay(*object); }

    void SetOut(Object& thing); // done with all else; it passes through the thing from now on
    bool IsSeen() const;
    Vec3 PlaceToStand(Vec3 nearTo, bool keepsOffPeople = false) const;
    void GetOn(float seconds); // in which it glides there, or to where its spot is now
    float SecondsToGetOn() const { return getsOnIn_; } // from far away: none

private:
    void GoSoftly(float seconds);
    Vec3 FeetOnPoint() const;

    BagAside bag_;
    float getsOnIn_ = 0;
};
