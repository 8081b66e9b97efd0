// A place where the action button does something: while the player is in a trigger of its object.
//   class Bell : public ComponentOf<Bell, ActionSpot> { ... Label() ... Act(player) ... };
#pragma once

#include "engine/objects/Object.h"

class ActionSpot : public Component {
public:
    enum class Rank { Saisen, ChangeCloth, GetItem, Switch }; // of two spots, the earlier counts

    virtual Rank GetRank() const { return Rank::Switch; }
    virtual std::string Label() const = 0; // a key of the texts
    virtual bool CanAct(const Object& /*player*/) const { return true; }
    virtual void Act(Object& player) = 0;

    bool IsInReach() const; // of who is played now

    void TriggerStay(Collider& other) override;

protected:
    virtual void Entered(Object& /*player*/) {}
    void NoteVisit(); // in each step; for spots that know the player otherwise than by a trigger

private:
    Ref<Object> visitor_;
    double seen_ = 0;
};
