/*
 * Samples animal clips into poses for a four-legged body, and chooses which animation states a
 * model gets. BodyAvatar asks IsBeast, then either collects the states here or leaves the model to
 * UprightAvatar. The clips made for one model share one BeastBody, which holds the rig and the
 * table from bones to nodes. Each clip keeps its own list of finished poses, filled at its first
 * Sample, and later samples only blend two neighbours from it.
 */
#include "kit/models/BodyStates.h"

#include "art/motion/BeastRig.h"
#include "art/shapes/Strand.h"
#include "kit/figures/ArtClip.h"
#include "kit/models/UprightStates.h"

#include <algorithm>
#include <array>

namespace {

using StatesRef = std::shared_ptr<const AnimationStates>;

class BeastBody {
public:
    explicit BeastBody(const art::Model& model) : rig_(model), nodes_(model.bones) {}

    struct Pose {
        std::array<Quat, art::BeastBones> turn;
        Vec3 shift; // of the rump
    };
    float Hip() const { return rig_.Hip(); }
    // The rig answers for the nodes of the whole model. nodes_ picks the bones out of that in the
    // order of art::BeastBones, so the model must list its bones in that same order.
    Pose PoseAt(const art::Clip& clip, float share) const {
        const art::Model::Pose all = rig_.PoseAt(clip, share);
        Pose pose;
        for (size_t bone = 0; bone < art::BeastBones; ++bone)
            pose.turn[bone] = Turned(all.turn[size_t(nodes_[bone])]);
        pose.shift = all.at[size_t(nodes_[art::Rump])];
        return pose;
    }

private:
    const art::BeastRig rig_;
    const std::vector<int> nodes_;
};

class BeastClip : public ArtClip {
public:
    BeastClip(std::shared_ptr<const BeastBody> body, std::shared_ptr<const art::Clip> clip)
        : ArtClip(std::move(clip)), body_(std::move(body)) {
        // The same clip carries a body with its hip at 0.5 half as far in a second as one with its
        // hip at 1.
        pace = clip_->Speed() * body_->Hip();
        for (size_t bone = 0; bone < art::BeastBones; ++bone) turned.set(bone);
        shifted.set(art::Rump);
    }

    void Sample(float share, AnimationPose& pose) const override {
        if (poses_.empty()) MakePoses();
        const float at = share * float(poses_.size() - 1);
        // With 9 poses a share of 0.3 gives 2.4: pose 2 blended 0.4 of the way to pose 3. At a
        // share of 1 the limit keeps i at 7, so that i + 1 is still the last pose, reached with a
        // blend of 1.
        const size_t i = std::min(size_t(at), poses_.size() - 2);
        const BeastBody::Pose &a = poses_[i], &b = poses_[i + 1];
        for (size_t bone = 0; bone < art::BeastBones; ++bone)
            pose.turn[bone] = Between(a.turn[bone], b.turn[bone], at - float(i));
        pose.shift[art::Rump] = Blend(a.shift, b.shift, at - float(i));
    }

private:
    // Finding places for four feet takes long, so it is done once for every pose.
    void MakePoses() const {
        // Twenty steps a second, but at least 8: a clip of one second gets 21 poses, one of 0.2
        // seconds gets 9. Both ends are included, so there is always a pair to blend.
        const int count = std::max(8, int(seconds * 20));
        for (int i = 0; i <= count; ++i)
            poses_.push_back(body_->PoseAt(*clip_, float(i) / float(count)));
    }

    const std::shared_ptr<const BeastBody> body_;
    mutable std::vector<BeastBody::Pose> poses_; // evenly spread, made when first needed
};

StatesRef BeastStates(const art::Model& model, const SharedMotion& shared) {
    auto states = std::make_shared<AnimationStates>();
    states->bones.assign(std::begin(art::kBeastBoneName), std::end(art::kBeastBoneName));
    const auto body = std::make_shared<const BeastBody>(model);
    for (const art::State& row : shared.rows) {
        const art::Clip* found = row.layer == "animal" ? shared.clips->Find(row.clip) : nullptr;
        if (!found) continue;
        // This pointer shares ownership of the whole book while it points at one clip in it, so
        // the clip lives as long as any state that plays it.
        const std::shared_ptr<const art::Clip> clip(shared.clips, found);
        states->Add({row.name, AnimationLayer::Base, std::make_shared<BeastClip>(body, clip)});
    }
    return states;
}

} // namespace

bool IsBeast(const art::Model& model) {
    return !model.bones.empty() &&
           model.nodes[size_t(model.bones[0])].name == art::kBeastBoneName[0];
}

Avatar BodyAvatar(const art::Model& model, const SharedMotion& shared) {
    if (model.Find(art::kSwayBone) >= 0) return {}; // no clip moves those
    return IsBeast(model) ? Avatar{BeastStates(model, shared)} : UprightAvatar(model, shared);
}
