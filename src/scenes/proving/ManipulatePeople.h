// Leads a figure to one mark, over what is in its way, and lets it look at another one.
#pragma once

#include "engine/objects/Object.h"

class ManipulatePeople : public ComponentOf<ManipulatePeople> {
public:
    static constexpr int kOrder = 2000; // after all that poses the head

    Ref<Object> MoveTargetObj, EyeTargetObj, HeadObj;
    // A sixtieth of a second: metres, and shares of a turn.
    float MoveSpeed = 0.05f, RotSpeed = 0.04f, LookSpeed = 0.05f;
    float MiniSpAdd = 0.3f;                              // of the speed, at both ends of the way
    float MoveWaitTime = 2;                              // seconds before it sets out
    float JumpHeight = 0.1f;                             // for each square metre
    float CheckSize = 0.25f;                             // radius of what it looks for in its way
    Vec3 LookingAxis{0, 0, 1};                           // of the head
    Vec3 MaxRange{35, 70, 15}, MiniRange{-35, -70, -15}; // degrees that the head turns

    void Started() override;
    void Frame() override;
    void LateFrame() override { HeadObjSet(); }

private:
    struct Jump {
        Vec3 targetJMP, from, jumpWEPos; // where it wants to, takes off and lands
        float gHitL;                     // metres to what is in its way
    };

    void NoticeMarks();
    void SetOut() { SMcountF = true; }
    void Arrive();
    void CheckBoxSet();
    void MoveRollSet(float steps);
    void JumpSet();
    void HeadTargetWPosSet();
    void HeadObjSet();

    Vec3 oldMTPos, oldETPos;
    Vec3 TOVec;                             // what is left of its way
    float totalL = 0;                       // how long that was, in square metres
    float MACpatn = 0;                      // its profile: 0 slow, 1 fast
    bool mouseDF = false, SMcountF = false; // wants to go; goes
    std::optional<Jump> jump_;
    float floor_ = 0;

    Vec3 HeadTPos;          // what it looks at
    float ERAdd = 0;        // how far it has turned there
    float hhVecD = 1;       // how well it could see that: -1 behind, 1 ahead
    Quat oldHAng, oldLHAng; // the head's turn at rest, and when it began to look
};
