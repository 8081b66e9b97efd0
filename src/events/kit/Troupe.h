// The people of an event. They come one by one, and go together.
//   Object& groom = cast.Enter(*object, "taxido_whitefacenum1", altar);
//   cast.MustFall(groom);
//   if (cast.HasFallen()) ...
#pragma once

#include "engine/objects/Object.h"

#include <set>

class Troupe {
public:
    std::vector<Ref<Object>> members;

    Object& Enter(Object& group, const std::string& who, Object& at);
    // Has to be beaten, and can be: from now on a foe, who lies there until the event is over.
    // Enemies are nobody of the town, others are as the player's options say.
    void MustFall(Object& member, bool isEnemy = false);

    bool HasFallen() const; // everybody who must; whoever has vanished, too. Without any: no
    int Fallen() const;
    bool IsInView() const; // one of them at least
    void GetUp();          // those who were beaten have no quarrel any more
    void Leave();          // without a trace
    bool LeaveUnseen();    // one by one, where nobody looks; true: all have gone

private:
    std::vector<Ref<Object>> foes_;
    std::set<std::string> kinds_;
};
