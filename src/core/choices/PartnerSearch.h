// Finds who stands in front of the player, and who lies there: GiveChara and RagdollChara.
#pragma once

class CharacterStatus;
class Object;

class PartnerSearch {
public:
    static CharacterStatus* WhoCanTalk(); // with the player just now, if anybody

    void LookForTalker();   // and offers the talk button
    void LookForFallen();   // where the player comes to a halt
    void Hold(Object& who); // for a while, also where nobody is found
    void Forget();

private:
    float TalkCnt = 0;   // who has been missed stays the partner until this has run out
    bool isWide_ = true; // a ray and a sphere take turns: the ray finds the nearest, too
    bool isMovingB = false;
};
