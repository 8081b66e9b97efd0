/*
 * Works out facts about a pose from its clip by setting an adult skeleton to chosen moments and
 * reading the joints, without touching a live body. StanceOf looks at one moment, while the other
 * functions sample the whole clip and gather what they find. Moments are shares of the clip, from
 * 0 up to but not including 1. Results are in adult metres, except that LowPartsOf scales its box
 * to the size given.
 */
#include "editor/poses/Stance.h"

#include "art/people/Skeleton.h"
#include "editor/poses/PosePictures.h"

#include <algorithm>

namespace {

// Those that stand up, in contrast, are not known bone by bone.
bool IsPerson(const AnimationStates& states) { return states.bones.size() >= art::BoneCount; }

art::Matrices BonesAt(const AnimationStates& states, std::string_view pose, float moment) {
    return art::BonesOf(art::AdultSkeleton(), PoseOf(states, pose, moment));
}

} // namespace

std::optional<Stance> StanceOf(const AnimationStates& states, std::string_view pose) {
    constexpr float kMoment = 0.35f; // of the clip
    constexpr float kOnSide = 0.3f;  // how much the chest looks there
    if (!IsPerson(states) || LayerOfPose(pose) != AnimationLayer::Base) return {};
    const art::Matrices bones = BonesAt(states, pose, kMoment);
    const auto at = [&](art::Bone bone) { return bones[bone][3].Xyz(); };
    // The feet are the midpoint between the ankles, so a stance with legs apart still gives one
    // point to measure the head from.
    Stance stance{(at(art::AnkleL) + at(art::AnkleR)) / 2, at(art::Head), at(art::Hips).y};
    // The highest joint of all, not just the head: a raised knee or hand can keep a pose from
    // counting as lying.
    for (const auto& bone : bones) stance.top = std::max(stance.top, bone[3].y);
    stance.looksRight = bones[art::Chest][2].x > kOnSide;
    return stance;
}

bool LeavesNoBag(const AnimationStates& states, std::string_view pose) {
    constexpr int kMoments = 12;
    constexpr float kUpright = 0.7f, kFloor = -0.1f; // cosine of the lean, and metres
    constexpr Vec3 kBag{0.25f, -0.45f, 0};           // seen from the chest
    if (!IsPerson(states) || LayerOfPose(pose) != AnimationLayer::Base) return false;
    for (int i = 0; i < kMoments; ++i) {
        const Mat4 chest = BonesAt(states, pose, float(i) / kMoments)[art::Chest];
        // One bad moment is enough. A cosine below 0.7 is a lean of more than about 45 degrees;
        // the second test catches an upright chest so low that the bag would be in the floor.
        if (chest[1].y < kUpright || art::Apply(chest, kBag).y < kFloor) return true;
    }
    return false;
}

std::vector<Vec3> EndsOf(const AnimationStates& states, std::string_view pose,
                         AnimationLayer layer) {
    constexpr int kMoments = 24;
    constexpr float kFingers = 0.4f; // of the forearm
    std::vector<Vec3> ends;
    if (!IsPerson(states)) return ends;
    for (int i = 0; i < kMoments; ++i) {
        const art::Matrices bones =
            art::BonesOf(art::AdultSkeleton(), PoseOf(states, pose, float(i) / kMoments, layer));
        const auto at = [&](art::Bone bone) { return bones[bone][3].Xyz(); };
        for (const auto& [wrist, elbow] :
             {std::pair{art::WristL, art::ElbowL}, {art::WristR, art::ElbowR}})
            for (const float share : {0.f, kFingers})
                ends.push_back(at(wrist) + (at(wrist) - at(elbow)) * share);
        ends.push_back(at(art::Head));
        // Each moment gives five points, or seven with the ankles, so a whole-body pose yields 168
        // in all.
        if (layer != AnimationLayer::Base) continue;
        for (const art::Bone ankle : {art::AnkleL, art::AnkleR}) ends.push_back(at(ankle));
    }
    return ends;
}

// Expects the bones of a person and does not check for them; Posing comes here only after StanceOf
// has given a stance.
Bounds LowPartsOf(const AnimationStates& states, std::string_view pose, float size) {
    constexpr int kMoments = 12;
    constexpr float kLow = 0.25f, kGirth = 0.06f; // metres
    Bounds low;
    for (int i = 0; i < kMoments; ++i) {
        const art::Matrices bones = BonesAt(states, pose, float(i) / kMoments);
        for (const art::Bone bone : {art::Hips, art::KneeL, art::KneeR, art::AnkleL, art::AnkleR,
                                     art::WristL, art::WristR, art::Head})
            if (const Vec3 part = bones[bone][3].Xyz(); part.y < kLow)
                low = Joined(low, {part - Vec3{kGirth}, part + Vec3{kGirth}});
    }
    // Scaled last, so what counts as low is decided in adult metres: a joint at 0.2 m is included
    // for a small body and a large one alike.
    return {low.lo * size, low.hi * size};
}
