// The chapel's bell. Whatever touches it makes it ring; shots and blows bring it down in the end.
// The next day it hangs again.
#pragma once

#include "actions/CharacterHealth.h"

class Joint;

class ChapelBellFallTriger : public ComponentOf<ChapelBellFallTriger, CharacterHealth> {
public:
    static const std::vector<NamedCall> kCalls;

    bool Fall = false;
    Ref<Joint> Hook;

    void Ring(); // somebody pulls the rope

    void Damage(const Hit& hit) override;
    void Created() override;
    void CollisionEnter(const Collision& collision) override;

private:
    void FallTest();
    void LookAgain();
    void HangAgain();

    Vec3 place_;
    Quat turn_;
    int fellOn_ = 0; // the day
};
