/*
 * Bends three bones so that a palm or sole gets to a place in the world. Reach works out where the
 * wrist or ankle has to be, Bend turns the upper and lower bone for that, and the end is turned
 * last, because it moves with the bones above it. Straighten has to come first in each frame, so
 * that lengths and turns are read from the clip's pose.
 */
#include "kit/characters/ik/BentLimb.h"

#include "art/motion/Limbs.h"

void BentLimb::Straighten() {
    for (BentBone* bone : {&upper, &lower, &end}) bone->Straighten();
}

Vec3 BentLimb::Grip() const {
    const Vec3 inAdult = isLeg ? Vec3{0, -0.08f, 0} : Vec3{isRight ? 0.07f : -0.07f, 0, 0};
    return inAdult * size;
}

Vec3 BentLimb::Tip() const { return end->Position() + end->Rotation() * Grip(); }

float BentLimb::Span() const {
    return Distance(upper->Position(), lower->Position()) +
           Distance(lower->Position(), end->Position());
}

Vec3 BentLimb::EndFor(const LimbPose& pose) const {
    return pose.place - pose.turn.value_or(end->Rotation()) * Grip();
}

void BentLimb::Reach(const LimbPose& pose) {
    const float length = Distance(lower->Position(), end->Position());
    // A hand without a turn lies straight on the forearm, so the grip counts as part of the lower
    // bone and the palm itself meets the place.
    if (!pose.turn && !isLeg) {
        Bend(pose.place, length + Length(Grip()), pose);
        end.TurnLocal({}, pose.weight);
        return;
    }
    // Read before Bend, which carries the end along: a foot without a turn keeps the one it had.
    const Quat turn = pose.turn.value_or(end->Rotation());
    Bend(EndFor(pose), length, pose);
    if (!isLeg) ShareTwist(turn, pose.weight);
    end.Turn(turn, pose.weight);
}

void BentLimb::Bend(Vec3 place, float lowerLength, const LimbPose& pose) {
    const Vec3 way = place - upper->Position(), pole = Pole(way, pose);
    const float upperLength = Distance(upper->Position(), lower->Position());
    const art::LimbBend bend = isLeg ? art::BendLeg(way, pole, upperLength, lowerLength)
                                     : art::BendArm(way, pole, upperLength, lowerLength, isRight);
    upper.Turn(bend.upper, pose.weight);
    lower.TurnLocal(bend.lower, pose.weight);
}

// Knees stay where the clip has them.
Vec3 BentLimb::Pole(Vec3 way, const LimbPose& pose) const {
    if (pose.bend) return *pose.bend - upper->Position();
    if (isLeg) return upper->Forward();
    const Quat shoulder = upper->Parent()->Rotation();
    return shoulder * art::ElbowWay(Inverse(shoulder) * Normalize(way), isRight);
}

// The forearm turns with the hand, since a wrist alone would look wrung.
void BentLimb::ShareTwist(Quat turn, float weight) {
    // Only the part about the forearm's own length is shared. A twist of 80 degrees at full weight
    // turns the forearm by 40, and the hand, turned afterwards, makes up the rest.
    const Quat wrist = Inverse(lower->Rotation()) * turn;
    const float twist = WrappedAngle(2 * std::atan2(wrist.x, wrist.w) * 180 / kPi);
    lower.TurnLocal(lower->LocalRotation() * About({1, 0, 0}, twist / 2 * weight));
}
