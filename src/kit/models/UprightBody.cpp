/*
 * Lets clips made for a person move a doll or an animal. The constructor measures the model once:
 * the steps from joint to joint, the size against an adult, and for an animal also the turns that
 * make it stand upright. Turn and TurnDifference then rewrite a person's turns in place for an
 * animal and leave a doll's alone. HipsShift reckons where the hips must be for the feet, seat or
 * belly to meet the ground, and takes the person's turns, not rewritten ones.
 */
#include "kit/models/UprightBody.h"

#include "art/motion/Clip.h"
#include "kit/models/BodyStates.h"

#include <algorithm>

namespace {

using Places = std::array<Vec3, art::BoneCount>;
using Turns = UprightBody::Turns;

constexpr float kAnkle = 0.08f; // of an adult, above the ground

// Places are steps from the parent: a joint at 1.5 above one at 1.4 gives 0.1. The parent is read
// from the skeleton and not from places, where it may already have been changed.
Places PlacesOf(const art::Skeleton& skeleton) {
    Places places = skeleton.rest;
    for (size_t bone = 0; bone < art::BoneCount; ++bone)
        if (art::kParent[bone] >= 0) places[bone] -= skeleton.rest[size_t(art::kParent[bone])];
    return places;
}
const Places kAdult = PlacesOf(art::AdultSkeleton());

// Adds up the leg from the foot to the hips, turning the sum at each joint. The result is negative
// while the ankle is below the hips, so the smaller one is the lower foot.
float LowerAnkle(const Places& places, const Turns& turn) { // seen from the hips
    const auto ankle = [&](int side) {
        const auto leg = size_t(art::LegL + side), knee = size_t(art::KneeL + side),
                   foot = size_t(art::AnkleL + side);
        const Vec3 shin = places[knee] + Normalize(turn[knee]) * places[foot];
        const Vec3 all = places[leg] + Normalize(turn[leg]) * shin;
        return (Normalize(turn[art::Hips]) * all).y;
    };
    return std::min(ankle(0), ankle(1));
}

// What an animal's bones are to a person's clips, and how they turn to stand like a person with its
// arms spread.
struct Part {
    art::Bone bone;
    art::BeastBone beasts;
    Vec3 turn;
};
// Shoulders are missing, as these animals have none; RestAbove and ReachOut make up for that.
constexpr Part kParts[] = {
    {art::Hips, art::Rump, {-90, 0, 0}},
    {art::Spine, art::Back, {-90, 0, 0}},
    {art::Chest, art::Breast, {-90, 0, 0}},
    {art::Neck, art::Throat, {}}, // by its slope
    {art::Head, art::Skull, {}},
    {art::LegL, art::HindL, {}},
    {art::LegR, art::HindR, {}},
    {art::KneeL, art::HindShinL, {}},
    {art::KneeR, art::HindShinR, {}},
    {art::AnkleL, art::HindFootL, {}},
    {art::AnkleR, art::HindFootR, {}},
    {art::ArmL, art::FrontL, {0, 0, -90}},
    {art::ArmR, art::FrontR, {0, 0, 90}},
    {art::ElbowL, art::FrontShinL, {0, 0, -90}},
    {art::ElbowR, art::FrontShinR, {0, 0, 90}},
    {art::WristL, art::FrontFootL, {0, -90, 0}},
    {art::WristR, art::FrontFootR, {0, 90, 0}},
};

// The shortest way.
Quat TurnBetween(Vec3 from, Vec3 to) {
    // Cross and dot product are those of twice the angle needed, and adding the lengths halves it:
    // from x to y gives {0, 0, 1} and 1, which normalized is a turn of 90 degrees about z.
    return Normalize(Quat{Cross(from, to), Length(from) * Length(to) + Dot(from, to)});
}

// Of an elbow, so that the wrist comes as far from the shoulder as that, if it can.
Quat Straightened(Quat bend, Vec3 upper, Vec3 lower, float far) {
    const Vec3 bent = bend * lower;
    const float both = Length(upper) * Length(lower),
                squares = Dot(upper, upper) + Dot(lower, lower),
                wanted = std::min((far * far - squares) / (2 * both), 1.f),
                now = std::clamp(Dot(upper, bent) / both, -1.f, 1.f);
    if (now >= wanted) return bend;
    const float degrees = (std::acos(now) - std::acos(std::max(wanted, -1.f))) * 180 / kPi;
    return About(Normalize(Cross(bent, upper)), degrees) * bend;
}

} // namespace

UprightBody::UprightBody(const art::Model& model) : isBeast_(::IsBeast(model)) {
    isBeast_ ? MeasureBeast(art::BeastRig(model)) : MeasureDoll(model);
    const Turns still(art::BoneCount);
    // Must follow the measuring, which fills places_. Both leg values are negative, so -0.4
    // against an adult's -0.8 gives a size of 0.5, and adding legs to the height of the hips gives
    // that of the ankle.
    const float legs = LowerAnkle(places_, still);
    size_ = legs / LowerAnkle(kAdult, still);
    ankle_ = places_[art::Hips].y + legs;
}

void UprightBody::MeasureDoll(const art::Model& model) {
    for (size_t bone = 0; bone < art::BoneCount; ++bone)
        places_[bone] = model.nodes[size_t(model.bones[bone])].at;
    nature_ = places_[art::Hips];
}

void UprightBody::MeasureBeast(const art::BeastRig& rig) {
    unit_ = rig.Unit();
    girth_ = rig.Girth();
    head_ = rig.SkullSize();
    nature_ = rig.Joint(art::Rump);
    for (const Part& part : kParts) rest_[part.bone] = Turned(part.turn);
    const Vec3 neck = rig.Joint(art::Skull) - rig.Joint(art::Throat);
    // By how much the neck leans from upright: one that points straight up gives 0, one at 45
    // degrees forward gives -45, and a level one -90, like the back.
    rest_[art::Neck] = Turned({std::atan2(neck.y, neck.z) * 180 / kPi - 90, 0, 0});
    // Needs rest_ complete, since each step is turned by the rest of the bone above it. The root
    // has none above and gets its place at the end.
    for (const Part& part : kParts) {
        const int above = art::kBeastParent[part.beasts];
        if (above >= 0)
            places_[part.bone] =
                RestAbove(part.bone) * (rig.Joint(part.beasts) - rig.Joint(art::BeastBone(above)));
    }
    // The feet stand where the animal is.
    const Vec3 leg = places_[art::LegL];
    places_[art::Hips] = {0, rig.Joint(art::HindL).y - leg.y, -leg.z};
}

Quat UprightBody::RestAbove(art::Bone bone) const {
    int above = art::kParent[bone];
    if (above == art::ShoulderL || above == art::ShoulderR) above = art::Chest;
    return above < 0 ? Quat{} : rest_[size_t(above)];
}

std::vector<std::string> UprightBody::BeastBones(std::vector<std::string> peoples) {
    for (const Part& part : kParts) peoples[part.bone] = art::kBeastBoneName[part.beasts];
    // Cut or filled to exactly kTail names, so that the tail comes at the numbers that Wag writes
    // to.
    peoples.resize(kTail, "none"); // people have more bones, or fewer
    for (const art::BeastBone tail : {art::Tail1, art::Tail2})
        peoples.emplace_back(art::kBeastBoneName[tail]);
    return peoples;
}

Vec3 UprightBody::HipsShift(const Turns& people, Vec3 shift, const art::Clip& clip) const {
    Vec3 hips = places_[art::Hips] + shift * size_;
    // Unless the clip is free, the scaled height is dropped for one that follows from the feet,
    // because an animal's legs are not simply a person's made smaller.
    if (!clip.free) hips.y = HipsHeight(people, shift.y, clip.seat * size_);
    return (hips - nature_) / (unit_ * size_);
}

// The lower foot is as high over the ground as a person's, unless there is a belly in between.
float UprightBody::HipsHeight(const Turns& people, float shift, float seat) const {
    // The height of the person's lower ankle in this pose. If it is 0.2 above its usual 0.08 and
    // the size is 0.5, this body's ankle is lifted by 0.1, and the hips follow from its own legs.
    const float ankle = kAdult[art::Hips].y + shift + LowerAnkle(kAdult, people);
    const float hips = ankle_ + (ankle - kAnkle) * size_ - LowerAnkle(places_, people);
    return std::max({hips, seat + girth_, -LowestOfTrunk(people)});
}

// Follows the spine up and takes the chest as a ball of girth_ and the head as one of head_.
// HipsHeight lifts the hips by as much as these would reach below the ground.
float UprightBody::LowestOfTrunk(const Turns& people) const { // seen from the hips
    float lowest = 0;
    Vec3 at;
    Quat turn = Normalize(people[art::Hips]);
    for (const art::Bone bone : {art::Spine, art::Chest, art::Neck, art::Head}) {
        at += turn * places_[bone];
        turn = turn * Normalize(people[bone]);
        if (bone == art::Chest) lowest = std::min(lowest, at.y - girth_);
    }
    return std::min(lowest, (at + turn * Skull()).y - head_);
}

void UprightBody::Turn(const BoneSet& turned, Turns& turns) const {
    if (!isBeast_) return;
    // Comes first, as it reckons with a person's turns; the loop below rewrites them for the
    // animal's bones.
    for (const art::Bone arm : {art::ArmL, art::ArmR})
        if (turned[arm]) ReachOut(arm, turns);
    for (const Part& part : kParts)
        if (turned[part.bone])
            turns[part.bone] = Inverse(RestAbove(part.bone)) * turns[part.bone] * rest_[part.bone];
}

void UprightBody::TurnDifference(const BoneSet& turned, Turns& turns) const {
    if (!isBeast_) return;
    // With the bone's own rest on both sides, no difference stays none. Multiplied after a turn
    // from Turn, the two rests in the middle cancel out.
    for (const Part& part : kParts)
        if (turned[part.bone])
            turns[part.bone] = Inverse(rest_[part.bone]) * turns[part.bone] * rest_[part.bone];
}

void UprightBody::Wag(float degrees, Turns& turns) const {
    // The tail hangs from the tilted rump, so that tilt is undone first and the wagging goes about
    // the upright axis. The end adds half as much: 10 degrees for 20.
    turns[kTail] = Inverse(rest_[art::Hips]) * Turned({0, degrees, 0});
    turns[kTailEnd] = Turned({0, degrees / 2, 0});
}

// An animal has no shoulders, but more of a belly and a head than a person, to which its paws keep
// a distance. Where its legs are too short for that, they straighten.
void UprightBody::ReachOut(size_t arm, Turns& turns) const {
    const size_t side = arm - art::ArmL, elbow = art::ElbowL + side, wrist = art::WristL + side;
    // The lower arm counts as 1.3 times its length, so a point beyond the wrist keeps the
    // distance.
    const Vec3 upper = places_[elbow], lower = places_[wrist] * 1.3f;
    Quat &turn = turns[arm], &bend = turns[elbow];
    // The shoulder's turn goes into the arm, as the animal has no bone for it.
    turn = Normalize(turns[art::ShoulderL + side] * turn);
    bend = Normalize(bend);
    // Straightening the elbow moves the paw, so a second round asks again where it should be.
    for (int i = 0; i < 2; ++i) {
        const Vec3 paw = turn * (upper + bend * lower),
                   way = Outside(places_[arm] + paw) - places_[arm];
        bend = Straightened(bend, upper, lower, Length(way));
        turn = TurnBetween(turn * (upper + bend * lower), way) * turn;
    }
}

Vec3 UprightBody::Outside(Vec3 paw) const { // seen from the chest
    const float thick = girth_ * 0.3f;
    const Vec3 head = places_[art::Neck] + places_[art::Head] + Skull();
    const float cheeks = head_ * 1.3f + thick;
    // Out of the ball around the head, straight away from its middle. The lower limit on far keeps
    // a paw at the very middle from dividing by 0.
    if (const float far = Distance(paw, head); far < cheeks)
        paw = head + (paw - head) * (cheeks / std::max(far, 0.01f * head_));
    const Vec3 level = Level(paw);
    // Then out of the belly, sideways and only below the head. With a girth of 0.2 the limit is
    // 0.26, so a paw 0.13 from the middle is moved out by as much again.
    if (const float far = Length(level); paw.y < head.y - head_ && far < girth_ + thick)
        paw += level * ((girth_ + thick) / std::max(far, 0.01f * girth_) - 1);
    return paw;
}
