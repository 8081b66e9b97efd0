// A chain of bones that swings behind whatever it hangs on: a hem, a scarf, a tail. Its manager
// moves it. Rig it with Rigging.h.
#pragma once

#include "engine/time/Random.h"
#include "motion/chains/ChainManner.h"
#include "motion/chains/SmoothColliderObj.h"

class SmoothJoint : public ComponentOf<SmoothJoint>, public ChainManner {
public:
    Ref<Object> RootObj, Centroid;     // the body that flings it outwards, and never touches it
    std::vector<Ref<Object>> JointObj; // from the root to the tip
    std::vector<float> CollisionRadius;
    std::vector<Ref<SmoothColliderClass>> CollList;
    std::array<Ref<SmoothJoint>, 2> NexToSJData; // its neighbours

    // Joints that hold on to something, and whether only from nearby.
    struct Hold {
        Ref<Object> FixedTarget;
        int FixedJointNo = 0;
        bool IKRangeOn = false;
        bool IKRF = false; // it has hold of it
        float IKtgl = 0;   // metres away
    };
    std::vector<Hold> Holds;

    float Swing() const; // degrees away from the rest, or from a clip's pose, all joints together
    void Init();         // rests as it hangs now
    void Rest();         // back to there, at once

    // A frame: its steps share the way since the last one, as far as it is felt.
    bool BeginFrame(); // false: a bone is gone
    Vec3 Way() const { return joints_[0].way; }
    void Step(float share);
    void EndFrame();
    void FollowClip(); // a frame without a step: as far from the clip's pose as before

    void Created() override;

private:
    struct Joint {
        Quat OldAng; // at rest
        Vec3 angles; // the same
        Vec3 OldPos, OldScale{1};
        float TargeLength = 0, JGravity = 0, JbRot = 0;
        Vec3 COPos;  // where it was after the last step
        Vec3 HItFD;  // where it touches something; else zero
        Vec3 HitEWp; // where its end was aimed at
        Vec3 IneVPos, EOffP, VIKPos;
        Vec3 place, way;           // in the last frame, and since then
        Quat turn;                 // as it was left in the last frame
        std::optional<Quat> posed; // by a clip, since then; the chain swings on top of that
    };
    struct UCollData {
        Vec3 HitVec, HitWPos, Hitd1, JotPos; // Hitd1: depth, distance along the bone, radius
        bool HitJF = false;
    };
    struct LEAData {
        Vec3 EWpos, CNormal, HitVec, HitWPos, JotPos;
    };
    struct GroupCollData {
        Vec3 Pos2, Pos3;
        float Radius = 0;
    };
    struct Impulse { // swings back to nothing
        Vec3 at, speed;
        int still = 0; // steps in which it has hardly moved
        void Stop() { *this = {}; }
    };

    size_t Count() const { return joints_.size(); }
    Object& At(size_t i) const { return *live_[i]; }
    Vec3 Place(size_t i) const { return At(i).Position(); }
    Quat RestOf(size_t i) const { return joints_[i].posed.value_or(joints_[i].OldAng); }
    Vec3 LocalOf(size_t i, Vec3 way) const { return Inverse(At(i).Rotation()) * way; }
    float Weight(size_t i) const { return addfd * float(i + 1); }
    float Shared(float part) const { return Blend(part, part / float(Count()), MASJd); }
    bool FindLive();
    void Carry(float share);

    // Forces.
    Vec3 WindSet(size_t i, Vec3 pos);
    Vec3 CentrifugalSet(size_t i, Vec3 pos) const;
    Vec3 SpringSet(size_t i, Vec3 pos);
    Vec3 GravitySet(size_t i, Vec3 pos);
    Vec3 GravityLAddSet(size_t i, Vec3 pos) const;
    Vec3 GroupSet(size_t i, Vec3 pos);
    Quat CarrierTurn() const;
    void GroupRest(size_t i);
    Vec3 springVecSet(Vec3 opv, Vec3 tpv, Vec3& vad) const;
    void Settle(Impulse& impulse) const;
    Vec3 TargetTerm(size_t i) const;
    void RestRootSpring();

    // Turning.
    void EDataSet(size_t i);
    void LineEvasiveAction(size_t i, Vec3 ddv);
    Vec3 TurnFreely(size_t i, Vec3 end, bool isFree);
    Quat PosRotSet(Vec3 od, Vec3 md, Vec3 td, const Object& tra) const;
    Quat FixingSet(Quat qd, size_t i) const;
    void RotMoveSet(size_t i, Vec3 pos);
    Quat RootDiminution(Quat turn, size_t i) const;

    // Contacts.
    float CollisionRadiusSet(float cro, float crt, float ratio) const;
    float SpeedRadiusSet(size_t i);
    Vec3 LinePosHItTestSet(Vec3 pos1, LEAData& lead, Vec3 pos3, float Radius, size_t i);
    UCollData EngineMSCollisionSet(size_t i, Vec3 jopos, Vec3 ewpos, Vec3 nvold);
    bool TouchSpheres(size_t i, Vec3 nvold, bool touchesWorld, Vec3& aside);
    Vec3 GroupCollisionset(const GroupCollData& gcd, size_t i);
    Vec3 GroupCollisionDataSet(Vec3 ntsjt, float ntsjc, const GroupCollData& gcd, size_t i);
    Vec3 GroupEngineCollisionset(size_t i, Vec3 ewpos);
    Vec3 EngineGCollisionSet(size_t i, Vec3 jopos, Vec3 njpos, float radiusO, float radiusE);
    template <class F> Vec3 FromNeighbours(size_t i, F push) const;
    template <class F> void ForEachNear(Vec3 from, Vec3 to, float radius, F use) const;

    // Softness.
    void PressureDeformationSet(size_t i, const UCollData& ucoll);
    void ReleaseSpringSet(Vec3 rsv);
    void MoveAndScaleSet(size_t i, bool hitf, float jcr);
    void MoveNext(size_t i, Vec3 gravity, bool hitf, float jcr);
    void Squash(size_t i, Vec3 gravity, bool hitf, float jcr);
    Vec3 ScaleAddSet(size_t i, Vec3 vec, float pow) const;
    Vec3 ScaleVecAddSet(size_t i, Vec3 vec, float pow) const;
    bool IsSoft() const { return AddMove != Vec3{} || AddScale != Vec3{}; }
    void RememberPushes(Vec3 pushes, int hits, float depths);

    // Holding on.
    void VectorIKSet();
    void ReleaseTargets();
    void ReachFor(Hold& hold, size_t i, Vec3 outOfRange);
    Vec3 IKAveragePosSet() const;

    std::vector<Joint> joints_;
    std::vector<Object*> live_; // for the length of a frame
    float addfd = 1;            // one joint's share
    UCollData UColl;
    LEAData LeaData;
    Vec3 rand{1}, gust_{1}; // how strong the wind is, and will be
    float rana = 0;         // its phase, in degrees
    Random chance_;
    Vec3 moveData, STPos, SVPos; // the root, the spring behind it, its speed
    Vec3 SVData;                 // between the two
    int SVcf = 0;                // steps in which that has hardly changed
    Impulse STHPow, STIKPow;     // after a contact; after a hold
    Vec3 oldHP;                  // the last push
    float SCRAdd = 0;            // how thick speed makes it
    float Hitja = 0, Chvl = 0;   // the last contact: where on the bone, how shallow
    float MASJd = 0, MASFs = 0;  // how much it lies along the bone; its depth
    Vec3 MASVs, OldSASd, OPress, SizeAdd{1};
    std::optional<Vec3> moveIKonPos; // where it took hold
};
