// Small pictures of somebody in each pose.
#pragma once

#include "core/canvas/PaintedPictures.h"
#include "editor/poses/PoseBook.h"
#include "editor/poses/Sitting.h"

class AnimationStates;
namespace art {
struct Pose;
}

// At that share of its clip. What the layer leaves alone stands.
art::Pose PoseOf(const AnimationStates& states, std::string_view name, float moment,
                 AnimationLayer layer);
inline art::Pose PoseOf(const AnimationStates& states, std::string_view name, float moment) {
    return PoseOf(states, name, moment, LayerOfPose(name));
}

class PosePictures {
public:
    // For whoever asks again and again: see PaintedPictures.
    std::shared_ptr<const TextureData> Find(const CharacterStatus& who, std::string_view pose,
                                            Vec2 pixels);

private:
    Sitting sitting_;
    PaintedPictures<std::string_view, std::shared_ptr<const Sitter>> pictures_;
};
