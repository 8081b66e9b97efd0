// Somebody holds a pose of the studio: until told to stop, or until something else moves the body.
// They stay where they are meanwhile, and go on as before afterwards.
//   Posing::Of(*friend).Take("banzai");
//   Posing::End(*friend);
#pragma once

#include "engine/objects/Object.h"
#include "math/Bounds.h"

#include <vector>

struct Stance;

class Posing : public ComponentOf<Posing> {
public:
    static Posing& Of(Object& who); // begins, if need be
    static void End(Object& who);

    bool mayWalk = false; // in its pose: it has been told to come along

    void StandUp(); // an animal, to be posed
    void Take(std::string_view pose);
    bool HasPose() const { return !pose_.empty(); }
    bool Holds(std::string_view pose) const { return pose_ == pose; }
    bool EndsInJump() const { return HasPose() && isWhole_; }
    bool IsLying() const { return bool(length_); }

    void Created() override;
    void Frame() override;
    void Step() override;
    void Destroyed() override;

private:
    void EndForNight();
    bool HasStoodEnough() const;
    bool MovesOtherwise() const;
    void KeepLimbs(bool on) const;
    bool IsLeftBehind() const;
    bool TakePlace();
    bool LieDown(const Stance& stance, const Bounds& low);
    bool MakeRoom(Vec3 way, const Bounds& low);
    void TurnAside(float yaw); // from the way it looked
    bool IsInTheWay() const;   // of who sits beside it
    bool KeepsClear() const;
    float ReachTo(Vec3 way) const;
    void KeepClear() const;
    void LayBag() const;
    void StandBy() const;

    std::string pose_;
    double until_ = 0;            // second of the town's time
    bool wasUpright_ = true;      // an animal may have been so already
    bool isWhole_ = false;        // not of the arms alone
    bool movesOtherwise_ = false; // than on foot
    bool isSeated_ = false;       // on a chair, a horse, in a car, afloat
    float aside_ = 0;             // degrees
    Ref<Object> length_;          // of who lies: nobody comes through it
    std::vector<Vec3> ends_;      // where hands, feet and head of an adult get
    bool isBent_ = false;         // on all fours
    bool isBagOff_ = false;       // it stands beside them
};

bool IsPosing(const Object& who);
