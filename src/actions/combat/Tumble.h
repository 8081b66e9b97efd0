// What one sees of somebody who is bowled over: dust where they land, stars that go round their
// head until they get up, or sit there dazed, and a face to match.
#pragma once

#include "engine/objects/Object.h"

class RagdollGenerater;

class Tumble : public ComponentOf<Tumble> {
public:
    static void Show(RagdollGenerater& who); // has just lost hold

    void LateFrame() override;

private:
    Ref<RagdollGenerater> who_;
    float seconds_ = 0;
    bool hasLanded_ = false;
};
