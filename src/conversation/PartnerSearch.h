// Finds whom the player looks at, close by, and who lies in front: GiveChara and RagdollChara. The
// talk button is for the first.
#pragma once

#include "engine/objects/Object.h"

class PartnerSearch : public ComponentOf<PartnerSearch> {
public:
    static Object* WhoCanTalk(); // with the player just now, if anybody

    void ShowTalk();
    void Hold(Object& who); // until Forget, wherever nobody else is found
    void Forget();
    void Advance();

    void Started() override;

private:
    void LookForTalker(); // and offers the talk button
    void LookForFallen(); // where the player comes to a halt
    Object* AtTable();

    bool IsInConversation() const; // still faces whom it has talked with

    Ref<Object> held_;
    Ref<Object> talkedTo_;
    double talkedAt_ = 0;
    Vec3 lookedThen_;
    Ref<Object> aimedAt_; // what the last ray has found
    float TalkCnt = 0;    // who has been missed stays the partner until this has run out
    bool isWide_ = true;  // a ray and a sphere take turns: the ray finds the nearest, too
    bool isMovingB = false;
};
