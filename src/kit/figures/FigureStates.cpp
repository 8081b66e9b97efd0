/*
 * Turns the rows of states.tsv and the clips that they name into the states an animator plays, one
 * set for a head size. Clips and rows are read once, on construction; For rounds the size and goes
 * to Make just for one it has not kept. Make wraps the clip of a row in a FigureClip, which later
 * blends that clip's frames into a pose. A row with an unknown layer or clip is left out and the
 * others still count.
 */
#include "kit/figures/FigureStates.h"

#include "engine/Data.h"
#include "engine/Log.h"
#include "kit/figures/ArtClip.h"

#include <cmath>

namespace {

using ClipRef = std::shared_ptr<const art::Clip>;

constexpr std::string_view kOfOthers[] = {"animal", "own"}; // what is no figure

void TellUnknown(const art::State& row, const char* column, const std::string& name) {
    const std::string fault = "states.tsv line " + std::to_string(row.line) + ", " + column +
                              ": there is no \"" + name + '"';
    LogErrorOnce(fault, fault);
}

class FigureClip : public ArtClip {
public:
    FigureClip(ClipRef clip, float headSize, bool isDifference)
        : ArtClip(std::move(clip)), headSize_(headSize), isDifference_(isDifference) {
        pace = clip_->Speed();
        for (size_t bone = 0; bone < art::BoneCount; ++bone)
            turned[bone] = clip_->Moves(art::Bone(bone));
        // A difference carries no shift of the hips, since that would be a place and not a change.
        shifted[art::Hips] = turned[art::Hips] && !isDifference;
        for (int shape = 0; shape < art::FaceShapes; ++shape) shaped[size_t(shape)] = Has(shape);
    }
    void Sample(float share, AnimationPose& pose) const override;

private:
    bool Has(int shape) const {
        const auto has = [&](const art::Clip& clip) {
            return std::ranges::any_of(clip.shapes, [&](auto& one) { return one.first == shape; });
        };
        return has(*clip_) ||
               std::ranges::any_of(clip_->parts, [&](auto& part) { return has(*part.clip); });
    }

    const float headSize_;
    const bool isDifference_; // from how the clip begins
};

void FigureClip::Sample(float share, AnimationPose& pose) const {
    const std::vector<art::Pose>& frames = clip_->Frames(headSize_);
    const float at = share * float(frames.size() - 1);
    // Keeps i + 1 inside at the very end: of 5 frames, share 1 gives at 4, i 3 and t 1, which is
    // the last frame. Needs two frames or more, as the subtraction is unsigned.
    const size_t i = std::min(size_t(at), frames.size() - 2);
    const art::Pose &a = frames[i], &b = frames[i + 1];
    const float t = at - float(i);
    // Whoever takes the rotations makes them whole again.
    for (size_t bone = 0; bone < art::BoneCount; ++bone)
        if (turned[bone]) pose.turn[bone] = a.turn[bone] * (1 - t) + b.turn[bone] * t;
    // The turn since the first frame: a bone that the clip turns gets none at share 0.
    if (isDifference_)
        for (size_t bone = 0; bone < art::BoneCount; ++bone)
            pose.turn[bone] = Inverse(frames[0].turn[bone]) * Normalize(pose.turn[bone]);
    if (shifted[art::Hips]) pose.shift[art::Hips] = Blend(a.hips, b.hips, t);
    if (shaped.none()) return;
    art::Expression expression;
    clip_->Express(share, expression);
    for (size_t shape = 0; shape < art::FaceShapes; ++shape)
        if (shaped[shape]) pose.shapes[shape] = expression.face[shape];
}

} // namespace

const AnimationLayer* FigureStates::LayerNamed(std::string_view name) {
    static const std::map<std::string_view, AnimationLayer> kLayers = {
        {"whole body", AnimationLayer::Base},    {"upper body", AnimationLayer::UpperBody},
        {"right arm", AnimationLayer::RightArm}, {"additive", AnimationLayer::Additive},
        {"mouth", AnimationLayer::Mouth},        {"eyes", AnimationLayer::Eyes},
        {"override", AnimationLayer::Override}};
    const auto found = kLayers.find(name);
    return found == kLayers.end() ? nullptr : &found->second;
}

FigureStates::FigureStates()
    : clips_(std::make_shared<art::ClipBook>(art::LoadClips(DataPath("clips")))),
      rows_(art::ReadStates(DataPath("states.tsv"))) {}

std::shared_ptr<const AnimationStates> FigureStates::For(float headSize) {
    // Make gets the rounded size, so the set does not depend on who asks first: 1.3 becomes 10
    // eighths, thus 1.25. If it throws, the empty entry stays and the next call tries again.
    const int eighths = int(std::lround(headSize * 8));
    auto& states = made_[eighths];
    if (!states) states = Make(float(eighths) / 8);
    return states;
}

std::shared_ptr<const AnimationStates> FigureStates::Make(float headSize) const {
    auto states = std::make_shared<AnimationStates>();
    states->bones.assign(std::begin(art::kBoneName), std::end(art::kBoneName));
    // Named after the art's bones, so that those keep their numbers, which FigureClip and
    // layerBones go by.
    states->bones.insert(states->bones.end(), {"eyes", "eye_R_"});
    states->isHuman = true;
    states->shapes.assign(std::begin(art::kFaceShapeName), std::end(art::kFaceShapeName));
    for (size_t bone = 0; bone < art::BoneCount; ++bone) {
        states->layerBones[size_t(AnimationLayer::UpperBody)][bone] =
            art::UpperBody(art::Bone(bone));
        states->layerBones[size_t(AnimationLayer::RightArm)][bone] = art::RightArm(art::Bone(bone));
    }
    for (const art::State& row : rows_) {
        const AnimationLayer* layer = LayerNamed(row.layer);
        const art::Clip* clip = clips_->Find(row.clip);
        if (!layer && !std::ranges::count(kOfOthers, row.layer))
            TellUnknown(row, "layer", row.layer);
        // Asked just for known layers: the rows of animals may name clips that are not in this
        // book.
        if (layer && !clip) TellUnknown(row, "clip", row.clip);
        if (!layer || !clip) continue;
        const bool isDifference = *layer == AnimationLayer::Additive;
        // The pointer to one clip owns the whole book, so the states can outlive this object
        // without losing their clips.
        states->Add({row.name, *layer,
                     std::make_shared<FigureClip>(ClipRef(clips_, clip), headSize, isDifference)});
    }
    return states;
}
