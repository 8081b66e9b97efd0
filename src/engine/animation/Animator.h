// Plays states on an object: layers of clips move its bones and blend shapes.
#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/animation/LayerPlay.h"
#include "engine/objects/Object.h"

#include <span>

struct DueCall;
class MeshRenderer;

// What a body can do, and how large it is.
struct Avatar {
    std::shared_ptr<const AnimationStates> States;
    float BodySize = 1; // clips shift bones in measures of an adult
};

// Clips call functions of the components on the animator's own object, by the names that those
// list in their kCalls. One more is called StateEnded, with the state's name: it has run to its
// end, or something else plays instead.
class Animator : public ComponentOf<Animator>, public Avatar {
public:
    using Layer = AnimationLayer;

    float Speed = 1;
    // An animator that no camera sees keeps time and raises events, a little late, but moves no
    // bones.
    Ref<MeshRenderer> Body; // tells whether it is seen; none: always
    bool PosesUnseen = false;
    bool IsSeen() const;

    // On the state's own layer, or on the one that is asked for. Start is a share of the clip.
    // Unknown names are logged once. Asked for on the base layer, they show as a stand-in pose;
    // otherwise nothing changes, and the answer is false.
    bool Play(std::string_view state, float start = 0);
    bool Play(std::string_view state, Layer layer, float start = 0);
    // A loop that plays already goes on.
    bool CrossFade(std::string_view state, float seconds = 0.2f, float start = 0);
    bool CrossFade(std::string_view state, Layer layer, float seconds = 0.2f, float start = 0);
    void Stop(Layer layer, float seconds = 0.2f); // leaves the bones to the layers below

    std::string_view State(Layer layer = Layer::Base) const; // empty: plays nothing
    bool IsIn(std::string_view stateOrGroup, Layer layer = Layer::Base) const;
    float NormalizedTime(Layer layer = Layer::Base) const; // counts on past 1, for loops too
    bool IsInTransition(Layer layer = Layer::Base) const;
    float Pace() const; // metres a second at which an adult's feet do not slide; 0: stands
    // From where the object is up to what such a body sits on in that state; 0: on the ground.
    float SeatHeight(std::string_view state) const;

    float Weight(Layer layer) const { return At(layer).weight; }
    void SetWeight(Layer layer, float weight) { At(layer).weight = weight; }
    void SetSpeed(Layer layer, float speed) { At(layer).SetSpeed(speed); } // of this state

    void Bind();                       // finds the bones by name below the object
    void Adopt(const Animator& other); // its body moves by these states from now on
    // The same bones move in another way: an animal stands up like a person. Nothing plays then.
    void SetAvatar(const Avatar& avatar);
    // What has moved the bones while the animator was off passes into its states.
    void BlendFromBones(float seconds);
    Object* Bone(std::string_view name) const;
    Object* Bone(HumanBone bone) const; // none for animals and machines
    void PoseNow();                     // for whoever comes into view just before the picture
    // What clips do to the blend shapes, by number in States->shapes.
    std::span<const float> Shapes() const { return shapes_; }

    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    friend class Animation;

    struct Joint {
        Ref<Object> bone;
        Vec3 place, size{1}; // its own, to which clips add
        Quat turn;
    };
    // Where others have left the bones, and how much of that still shows.
    struct Left {
        std::vector<std::pair<Vec3, Quat>> poses; // one for each joint, or none
        float share = 0, seconds = 1;
    };
    bool Begin(std::string_view name, const Layer* wanted, float seconds, float start);
    LayerPlay& At(Layer layer) { return layers_[size_t(layer)]; }
    const LayerPlay& At(Layer layer) const { return layers_[size_t(layer)]; }

    std::shared_ptr<const AnimationState> Find(std::string_view name, const Layer* wanted) const;
    void Advance(float seconds, std::vector<DueCall>& due);
    void TellEnd(size_t layer, std::vector<DueCall>& due);
    bool IsEcho(size_t layer) const;
    bool IsStillAt(const DueCall& due) const;

    void Pose(AnimationPose& pose, AnimationPose& sample);
    bool NeedsPose() const;
    void Rest(AnimationPose& pose) const;
    void Overlay(size_t layer, size_t i, AnimationPose& pose, AnimationPose& sample) const;
    void Write(const AnimationPose& pose) const;
    void WriteBlended(const AnimationPose& pose);

    std::array<LayerPlay, kAnimationLayers> layers_{LayerPlay(true)};
    std::array<std::shared_ptr<const AnimationState>, kAnimationLayers> running_; // end is untold
    std::vector<Joint> joints_;
    BoneSet turned_, shifted_, stretched_; // by any clip so far
    std::vector<float> shapes_;
    Left left_;
    bool hasPose_ = false;
    bool isWatched_ = true; // as the last frame began
    float behind_ = 0;      // seconds
};
