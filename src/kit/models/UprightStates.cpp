#include "kit/models/UprightStates.h"

#include "art/motion/BeastRig.h"
#include "kit/figures/FigureStates.h"

#include <algorithm>
#include <array>

namespace {

using Places = std::array<Vec3, art::BoneCount>; // of joints, each from the one above, arms spread
using Turns = std::vector<Quat>;                 // of a person's bones

Places PlacesOf(const art::Skeleton& skeleton) {
    Places places = skeleton.rest;
    for (size_t bone = 0; bone < art::BoneCount; ++bone)
        if (art::kParent[bone] >= 0) places[bone] -= skeleton.rest[size_t(art::kParent[bone])];
    return places;
}
const Places kAdult = PlacesOf(art::AdultSkeleton());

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

// After the bones of people, which may be more than an animal has.
enum Tail : size_t { kTail = size_t(HumanBone::UpperChest) + 1, kTailEnd };
constexpr float kWag = 1.2f; // seconds

// The shortest way.
Quat TurnBetween(Vec3 from, Vec3 to) {
    return Normalize(Quat{Cross(from, to), Length(from) * Length(to) + Dot(from, to)});
}

class UprightBody {
public:
    explicit UprightBody(const art::Model& model) {
        IsBeast(model) ? MeasureBeast(art::BeastRig(model)) : MeasureDoll(model);
        const Turns still(art::BoneCount);
        const float legs = LowerAnkle(places_, still);
        size_ = legs / LowerAnkle(kAdult, still);
        ankle_ = places_[art::Hips].y + legs;
    }
    float Size() const { return size_; }

    // Where the hips' bone goes, in measures of an adult.
    Vec3 Shift(const Turns& turn, Vec3 peoples, const art::Clip& clip) const {
        Vec3 hips = places_[art::Hips] + peoples * size_;
        if (!clip.free) hips.y = HeightOf(turn, peoples.y, clip.seat * size_);
        return (hips - nature_) / (unit_ * size_);
    }
    void Turn(const BoneSet& turned, Turns& turn) const {
        if (!isBeast_) return;
        for (const Part& part : kParts) {
            if (!turned[part.bone]) continue;
            Quat& own = turn[part.bone];
            if (part.bone == art::ArmL || part.bone == art::ArmR) own = ArmTurn(part.bone, turn);
            own = Inverse(Above(part.bone)) * own * rest_[part.bone];
        }
    }
    void Wag(float angle, Turns& turn) const {
        turn[kTail] = Inverse(rest_[art::Hips]) * Turned({0, angle, 0});
        turn[kTailEnd] = Turned({0, angle / 2, 0});
    }
    bool HasTail() const { return isBeast_; }
    // Of what clips add to others.
    void TurnDifference(const BoneSet& turned, Turns& turn) const {
        if (!isBeast_) return;
        for (const Part& part : kParts)
            if (turned[part.bone])
                turn[part.bone] = Inverse(rest_[part.bone]) * turn[part.bone] * rest_[part.bone];
    }

private:
    void MeasureDoll(const art::Model& model) {
        for (size_t bone = 0; bone < art::BoneCount; ++bone)
            places_[bone] = model.nodes[size_t(model.bones[bone])].at;
        nature_ = places_[art::Hips];
    }
    void MeasureBeast(const art::BeastRig& rig) {
        isBeast_ = true;
        unit_ = rig.Unit();
        girth_ = rig.Girth();
        head_ = rig.SkullSize();
        nature_ = rig.Joint(art::Rump);
        for (const Part& part : kParts) rest_[part.bone] = Turned(part.turn);
        const Vec3 neck = rig.Joint(art::Skull) - rig.Joint(art::Throat);
        rest_[art::Neck] = Turned({std::atan2(neck.y, neck.z) * 180 / kPi - 90, 0, 0});
        for (const Part& part : kParts) {
            const int above = art::kBeastParent[part.beasts];
            if (above < 0) continue;
            places_[part.bone] =
                Above(part.bone) * (rig.Joint(part.beasts) - rig.Joint(art::BeastBone(above)));
        }
        // The feet stand where the animal is.
        const Vec3 leg = places_[art::LegL];
        places_[art::Hips] = {0, rig.Joint(art::HindL).y - leg.y, -leg.z};
    }
    // It has no shoulders, but more of a belly and a head than a person, to which its paws keep a
    // distance.
    Quat ArmTurn(size_t arm, const Turns& turn) const {
        const size_t side = arm - art::ArmL, elbow = art::ElbowL + side, wrist = art::WristL + side;
        Quat all = Normalize(turn[art::ShoulderL + side] * turn[arm]);
        const Vec3 bent = places_[elbow] + Normalize(turn[elbow]) * places_[wrist] * 1.3f;
        for (int i = 0; i < 2; ++i) {
            const Vec3 paw = all * bent;
            all = TurnBetween(paw, Outside(places_[arm] + paw) - places_[arm]) * all;
        }
        return all;
    }
    Vec3 Outside(Vec3 paw) const { // seen from the chest
        const float thick = girth_ * 0.3f;
        const Vec3 head = places_[art::Neck] + places_[art::Head] + Skull();
        if (const float far = Distance(paw, head); far < head_ + thick)
            paw = head + (paw - head) * ((head_ + thick) / std::max(far, 0.01f * head_));
        const Vec3 level{paw.x, 0, paw.z};
        if (const float far = Length(level); paw.y < head.y - head_ && far < girth_ + thick)
            paw += level * ((girth_ + thick) / std::max(far, 0.01f * girth_) - 1);
        return paw;
    }
    Quat Above(art::Bone bone) const { // how the bone above rests
        int above = art::kParent[bone];
        if (above == art::ShoulderL || above == art::ShoulderR) above = art::Chest;
        return above < 0 ? Quat{} : rest_[size_t(above)];
    }
    // The lower foot is as high over the ground as a person's, unless there is a belly in between.
    float HeightOf(const Turns& turn, float peoples, float seat) const {
        const float ankle = kAdult[art::Hips].y + peoples + LowerAnkle(kAdult, turn);
        const float hips = ankle_ + (ankle - kAnkle) * size_ - LowerAnkle(places_, turn);
        return std::max({hips, seat + girth_, -LowestOfTrunk(turn)});
    }
    float LowestOfTrunk(const Turns& turn) const { // seen from the hips
        float lowest = 0;
        Vec3 at;
        Quat way = Normalize(turn[art::Hips]);
        for (const art::Bone bone : {art::Spine, art::Chest, art::Neck, art::Head}) {
            at += way * places_[bone];
            way = way * Normalize(turn[bone]);
            if (bone == art::Chest) lowest = std::min(lowest, at.y - girth_);
        }
        return std::min(lowest, (at + way * Skull()).y - head_);
    }
    Vec3 Skull() const { return Vec3{0, 0.4f, 0.3f} * head_; } // its middle, seen from its joint

    static constexpr float kAnkle = 0.08f; // of an adult, above the ground
    Places places_;
    std::array<Quat, art::BoneCount> rest_;
    Vec3 nature_; // where the hips' bone is otherwise
    float size_ = 1, unit_ = 1, girth_ = 0, head_ = 0, ankle_ = 0;
    bool isBeast_ = false;
};

class UprightClip : public AnimationClip {
public:
    UprightClip(std::shared_ptr<const UprightBody> body, const AnimationState& peoples,
                std::shared_ptr<const art::Clip> clip)
        : AnimationClip(*peoples.clip), body_(std::move(body)), peoples_(peoples.clip),
          clip_(std::move(clip)), isDifference_(peoples.layer == AnimationLayer::Additive),
          wags_(body_->HasTail() && shifted[art::Hips]) {
        if (wags_) turned.set(kTail).set(kTailEnd);
    }

    void Sample(float share, AnimationPose& pose) const override {
        peoples_->Sample(share, pose);
        if (isDifference_) return body_->TurnDifference(turned, pose.turn);
        if (shifted[art::Hips])
            pose.shift[art::Hips] = body_->Shift(pose.turn, pose.shift[art::Hips], *clip_);
        body_->Turn(turned, pose.turn);
        const float wags = std::max(1.f, std::round(seconds / kWag));
        if (wags_) body_->Wag(24 * std::sin(2 * kPi * wags * share), pose.turn);
    }

private:
    const std::shared_ptr<const UprightBody> body_;
    const std::shared_ptr<const AnimationClip> peoples_;
    const std::shared_ptr<const art::Clip> clip_;
    const bool isDifference_, wags_;
};

} // namespace

Avatar UprightAvatar(const art::Model& model, const SharedMotion& shared) {
    if (model.bones.empty()) return {};
    auto states = std::make_shared<AnimationStates>(*shared.people);
    if (IsBeast(model)) {
        for (const Part& part : kParts) states->bones[part.bone] = art::kBeastBoneName[part.beasts];
        states->bones.resize(kTail, "none");
        states->bones.insert(states->bones.end(),
                             {art::kBeastBoneName[art::Tail1], art::kBeastBoneName[art::Tail2]});
    }
    const auto body = std::make_shared<const UprightBody>(model);
    for (const art::State& row : shared.rows) {
        const auto peoples =
            FigureStates::LayerNamed(row.layer) ? shared.people->Find(row.name) : nullptr;
        if (!peoples || peoples->clip->turned.none()) continue;
        const std::shared_ptr<const art::Clip> clip(shared.clips, shared.clips->Find(row.clip));
        states->Add(
            {peoples->name, peoples->layer, std::make_shared<UprightClip>(body, *peoples, clip)});
    }
    return {states, body->Size()};
}
