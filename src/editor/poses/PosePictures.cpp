/*
 * Paints small pictures of a character in a pose. PoseOf samples the idle clip and the pose's clip
 * and mixes them bone by bone, and PosePictures::Find has the result painted on the character's
 * figure and kept by pose and sitter.
 */
#include "editor/poses/PosePictures.h"

#include "art/people/Portrait.h"
#include "characters/CharacterStatus.h"
#include "engine/animation/Animator.h"

namespace {

constexpr Color kGround = 0xFFE3EB;
constexpr float kMoment = 0.35f; // of the clip

} // namespace

art::Pose PoseOf(const AnimationStates& states, std::string_view name, float moment,
                 AnimationLayer layer) {
    AnimationPose stands, moves;
    for (AnimationPose* pose : {&stands, &moves}) {
        // The sizes are set before sampling, so the loops below can read both poses even where a
        // clip was not found.
        pose->turn.resize(states.bones.size());
        pose->shift.resize(states.bones.size());
        pose->shapes.resize(states.shapes.size());
    }
    const auto idle = states.Find("idle"), state = states.Find(name);
    if (idle) idle->clip->Sample(0, stands);
    if (state) state->clip->Sample(moment, moves);
    // Only bones that the clip turns and that belong to the layer come from the pose. An unknown
    // name gives an empty set, and the figure simply stands.
    const BoneSet moved =
        state ? state->clip->turned & states.layerBones[size_t(layer)] : BoneSet();
    art::Pose pose;
    // One index serves both skeletons, so the first BoneCount bones of the states must be in the
    // order of art's bones.
    for (size_t bone = 0; bone < art::BoneCount; ++bone)
        pose.turn[bone] = Normalize((moved[bone] ? moves : stands).turn[bone]);
    pose.hips = (moved[art::Hips] ? moves : stands).shift[art::Hips];
    return pose;
}

std::shared_ptr<const TextureData> PosePictures::Find(const CharacterStatus& who,
                                                      std::string_view pose, Vec2 pixels) {
    const std::shared_ptr<const Sitter> sitter = sitting_.Now(who);
    return pictures_.Find(pose, sitter, [&] {
        const AnimationStates& states = *Sitting::ModelFor(who).m_Animator->States;
        // The pose is worked out here, while the character is at hand. The inner function holds
        // copies and a share in the sitter, and so needs neither the character nor its animator
        // for painting.
        return [=, posed = PoseOf(states, pose, kMoment)] {
            return decltype(pictures_)::Framed(
                pixels,
                art::PaintPosed(sitter->figure, posed, int(pixels.x), int(pixels.y), kGround));
        };
    });
}
