#include "kit/models/BodyStates.h"

#include "art/motion/BeastRig.h"
#include "kit/figures/ArtClip.h"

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
        pace = clip_->Speed() * body_->Hip();
        for (size_t bone = 0; bone < art::BeastBones; ++bone) turned.set(bone);
        shifted.set(art::Rump);
    }

    void Sample(float share, AnimationPose& pose) const override {
        if (poses_.empty()) MakePoses();
        const float at = share * float(poses_.size() - 1);
        const size_t i = std::min(size_t(at), poses_.size() - 2);
        const BeastBody::Pose &a = poses_[i], &b = poses_[i + 1];
        for (size_t bone = 0; bone < art::BeastBones; ++bone)
            pose.turn[bone] = Between(a.turn[bone], b.turn[bone], at - float(i));
        pose.shift[art::Rump] = Blend(a.shift, b.shift, at - float(i));
    }

private:
    // Finding places for four feet takes long, so it is done once for every pose.
    void MakePoses() const {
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
        const std::shared_ptr<const art::Clip> clip(shared.clips, found);
        states->Add({row.name, AnimationLayer::Base, std::make_shared<BeastClip>(body, clip)});
    }
    return states;
}

// How high the joints lie above each other decides where the hips must be for the feet to stand.
class DollLegs {
public:
    explicit DollLegs(const art::Model& model) {
        for (size_t bone = 0; bone < art::BoneCount; ++bone)
            place_[bone] = model.nodes[size_t(model.bones[bone])].at;
        const std::vector<Quat> rest(art::BoneCount);
        atRest_ = LowerFoot(rest);
    }
    float Lift(const std::vector<Quat>& turn) const { return atRest_ - LowerFoot(turn); }
    float Size() const { return -atRest_ / kAdultLeg; }

private:
    static constexpr float kAdultLeg = 0.82f;

    float LowerFoot(const std::vector<Quat>& turn) const { // below the hips
        const auto foot = [&](int side) {
            const auto leg = size_t(art::LegL + side), knee = size_t(art::KneeL + side),
                       ankle = size_t(art::AnkleL + side);
            const Vec3 shin = place_[knee] + Normalize(turn[knee]) * place_[ankle];
            const Vec3 all = place_[leg] + Normalize(turn[leg]) * shin;
            return (Normalize(turn[art::Hips]) * all).y;
        };
        return std::min(foot(0), foot(1));
    }

    std::array<Vec3, art::BoneCount> place_;
    float atRest_;
};

class DollClip : public AnimationClip {
public:
    DollClip(std::shared_ptr<const DollLegs> legs, std::shared_ptr<const AnimationClip> peoples,
             bool isOnGround)
        : AnimationClip(*peoples), legs_(std::move(legs)), peoples_(std::move(peoples)),
          isOnGround_(isOnGround) {
        pace *= legs_->Size();
    }

    void Sample(float share, AnimationPose& pose) const override {
        peoples_->Sample(share, pose);
        Vec3& shift = pose.shift[art::Hips];
        shift = isOnGround_ ? Vec3{0, legs_->Lift(pose.turn), 0} : shift * legs_->Size();
    }

private:
    const std::shared_ptr<const DollLegs> legs_;
    const std::shared_ptr<const AnimationClip> peoples_;
    const bool isOnGround_;
};

StatesRef DollStates(const art::Model& model, const SharedMotion& shared) {
    auto states = std::make_shared<AnimationStates>(*shared.people);
    const auto legs = std::make_shared<const DollLegs>(model);
    for (const art::State& row : shared.rows) {
        const auto peoples = shared.people->Find(row.name);
        if (!peoples || !peoples->clip->shifted[art::Hips]) continue;
        const bool isOnGround = !shared.clips->Find(row.clip)->free;
        AnimationState own = *peoples;
        own.clip = std::make_shared<DollClip>(legs, peoples->clip, isOnGround);
        states->Add(std::move(own));
    }
    return states;
}

} // namespace

StatesRef BodyStates(const art::Model& model, const SharedMotion& shared) {
    if (model.bones.empty()) return {};
    const std::string& first = model.nodes[size_t(model.bones[0])].name;
    return first == art::kBeastBoneName[0] ? BeastStates(model, shared) : DollStates(model, shared);
}
