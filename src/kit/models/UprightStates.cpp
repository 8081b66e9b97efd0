/*
 * Lets a model with a bone named center, or a beast, play the clips made for people. UprightAvatar
 * measures the body once and wraps each usable clip in an UprightClip, and these all share that
 * one body. At each sample the wrapper lets the person's clip fill the pose, then rewrites the
 * pose in place to suit the body.
 */
#include "kit/models/UprightStates.h"

#include "kit/figures/FigureStates.h"
#include "kit/models/BodyStates.h"
#include "kit/models/UprightBody.h"

namespace {

constexpr float kWag = 1.2f; // seconds

class UprightClip : public AnimationClip {
public:
    UprightClip(std::shared_ptr<const UprightBody> body, const AnimationState& peoples,
                std::shared_ptr<const art::Clip> clip)
        : AnimationClip(*peoples.clip), body_(std::move(body)), peoples_(peoples.clip),
          clip_(std::move(clip)), isDifference_(peoples.layer == AnimationLayer::Additive),
          wags_(body_->IsBeast() && shifted[art::Hips]) {
        // The tail's two entries come after a person's bones, so no clip of people marks them.
        if (wags_) turned.set(UprightBody::kTail).set(UprightBody::kTailEnd);
    }

    void Sample(float share, AnimationPose& pose) const override {
        peoples_->Sample(share, pose);
        if (isDifference_) return body_->TurnDifference(turned, pose.turn);
        Vec3& hips = pose.shift[art::Hips];
        // Reads the person's turns, so it has to come before Turn overwrites them.
        if (shifted[art::Hips]) hips = body_->HipsShift(pose.turn, hips, *clip_);
        body_->Turn(turned, pose.turn);
        // A whole number of wags brings the sine back to zero at the end, so a loop shows no jump:
        // 4 seconds give round(3.33) = 3 wags.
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
    const bool isFigure = !model.bones.empty() && model.Find("center") >= 0;
    if (!isFigure && !IsBeast(model)) return {}; // welded parts have bones, too
    const auto body = std::make_shared<const UprightBody>(model);
    // A copy, so that renaming the bones for a beast leaves the people's own states as they are.
    auto states = std::make_shared<AnimationStates>(*shared.people);
    if (body->IsBeast()) states->bones = UprightBody::BeastBones(states->bones);
    for (const art::State& row : shared.rows) {
        const auto peoples =
            FigureStates::LayerNamed(row.layer) ? shared.people->Find(row.name) : nullptr;
        if (!peoples || peoples->clip->turned.none()) continue;
        // Points at one clip but shares ownership of the whole library, which therefore lives as
        // long as the wrapper.
        const std::shared_ptr<const art::Clip> clip(shared.clips, shared.clips->Find(row.clip));
        states->Add(
            {peoples->name, peoples->layer, std::make_shared<UprightClip>(body, *peoples, clip)});
    }
    return {states, body->Size()};
}
