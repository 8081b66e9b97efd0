// A place where the action button does something: while the player is in a trigger of its object.
//   class Bell : public ComponentOf<Bell, ActionSpot> { ... Label() ... Act(player) ... };
#pragma once

#include "core/places/PlayerTrigger.h"

class ActionSpot : public PlayerTrigger {
public:
    // Of two spots, the earlier counts: what lies in a changing room can be taken up there. A hand
    // is let go where there is nothing else to do.
    enum class Rank { Saisen, GetItem, ChangeCloth, Switch, LetGo };

    virtual Rank GetRank() const { return Rank::Switch; }
    virtual std::string Label() const = 0; // a key of the texts
    virtual bool CanAct(const Object& /*player*/) const { return true; }
    virtual void Act(Object& player) = 0;

    bool IsInReach() const; // of who is played now

    void Stays(Object&) override { NoteVisit(); }

protected:
    void NoteVisit(); // in each step; for spots that know the player otherwise than by a trigger

private:
    Ref<Object> visitor_;
    double seen_ = 0;
};
