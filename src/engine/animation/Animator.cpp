/*
 * Turns the states on an animator's layers into bone transforms and calls. Begin puts a state on a
 * layer; after that Advance moves the time on and gathers due calls, and Pose builds a pose from
 * the bones' rest, lays the layers over it from the lowest up, and writes it. Joints, the bones of
 * States, the clips' channels and left_.poses share one numbering, so whatever replaces the joints
 * must also drop the poses left over. What Pose learns about being seen decides how often the next
 * Advance does its work.
 */
#include "engine/animation/Animator.h"

#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/animation/Animation.h"
#include "engine/render/MeshRenderer.h"

#include <algorithm>

static constexpr float kChangeSeconds = 0.35f; // from one avatar to another

void Animator::Created() {
    // Joints that came from Adopt are kept: binding now would take the bones' present pose for
    // their rest.
    if (joints_.empty()) Bind();
}
void Animator::Enabled() { Game::Instance().animation.Join(*this); }
void Animator::Disabled() { Game::Instance().animation.Leave(*this); }

// Takes the bones' present transforms as their rest, to which clips add, so they have to stand at
// rest when this runs.
void Animator::Bind() {
    if (!States) return;
    joints_.clear();
    for (const std::string& name : States->bones) {
        // A bone that is not found leaves an empty joint, so that the numbers after it still
        // match.
        Joint& joint = joints_.emplace_back();
        Object* bone = object->Below(name);
        if (bone) joint = {bone, bone->LocalPosition(), bone->LocalScale(), bone->LocalRotation()};
    }
    left_.poses.clear();
    hasPose_ = false;
}

// Takes over the other's joints with the rest recorded there, since its bones may be in the middle
// of a movement by now.
void Animator::Adopt(const Animator& other) {
    Avatar::operator=(other);
    Body = other.Body;
    joints_ = other.joints_;
    left_.poses.clear();
    hasPose_ = false;
}

// The bones go back to rest for a moment, because Bind reads the new rest from them. Then they
// return to where they were, and the second BlendFromBones records that in the order of the new
// joints. Joints and poses are copied first, as Bind clears both.
void Animator::SetAvatar(const Avatar& avatar) {
    BlendFromBones(kChangeSeconds);
    const std::vector<Joint> joints = joints_;
    const auto now = left_.poses;
    for (const Joint& joint : joints)
        if (joint.bone) joint.bone->SetLocalPose(joint.place, joint.turn);
    for (LayerPlay& layer : layers_) layer.Stop(0);
    turned_ = shifted_ = stretched_ = {};
    Avatar::operator=(avatar);
    Bind();
    for (size_t i = 0; i < joints.size(); ++i)
        if (joints[i].bone) joints[i].bone->SetLocalPose(now[i].first, now[i].second);
    BlendFromBones(kChangeSeconds);
}

void Animator::BlendFromBones(float seconds) {
    left_ = {.share = 1, .seconds = seconds};
    // Lost bones get an entry too, since WriteBlended looks poses up by joint number.
    for (const Joint& joint : joints_) {
        const Object* bone = joint.bone.Get();
        left_.poses.emplace_back(bone ? bone->LocalPosition() : Vec3{},
                                 bone ? bone->LocalRotation() : Quat{});
    }
}

Object* Animator::Bone(std::string_view name) const {
    for (size_t i = 0; i < joints_.size(); ++i)
        if (States->bones[i] == name) return joints_[i].bone.Get();
    return nullptr;
}

Object* Animator::Bone(HumanBone bone) const {
    // The enum's value serves as the joint's number. UpperChest is 21, so a body with 21 joints
    // answers none for it.
    const bool isThere = States && States->isHuman && size_t(bone) < joints_.size();
    return isThere ? joints_[size_t(bone)].bone.Get() : nullptr;
}

bool Animator::Play(std::string_view state, float start) { return Begin(state, nullptr, 0, start); }

bool Animator::Play(std::string_view state, Layer layer, float start) {
    return Begin(state, &layer, 0, start);
}

bool Animator::CrossFade(std::string_view state, float seconds, float start) {
    return Begin(state, nullptr, seconds, start);
}

bool Animator::CrossFade(std::string_view state, Layer layer, float seconds, float start) {
    return Begin(state, &layer, seconds, start);
}

std::shared_ptr<const AnimationState> Animator::Find(std::string_view name,
                                                     const Layer* wanted) const {
    std::shared_ptr<const AnimationState> state = States ? States->Find(name) : nullptr;
    if (state) return state;
    LogWarningOnce("state " + std::string(name),
                   object->name + " knows no state \"" + std::string(name) + '"');
    const bool isMissed = States && wanted && *wanted == Layer::Base;
    return isMissed ? States->StandInFor(name) : nullptr;
}

bool Animator::Begin(std::string_view name, const Layer* wanted, float seconds, float start) {
    std::shared_ptr<const AnimationState> state = Find(name, wanted);
    if (!state) return false;
    const Layer layer = wanted ? *wanted : state->layer;
    // The range is checked first, because the layer becomes an index into layers_.
    if (size_t(layer) >= kAnimationLayers || !state->Fits(layer)) return false;
    // Only fades go on like this: Play passes 0 seconds and starts the loop again.
    if (seconds > 0 && state->clip->loops && State(layer) == name) return true;
    // These sets grow until the avatar changes. A bone that some earlier clip has moved is thus
    // still written, and returns to rest when nothing moves it any more.
    turned_ |= state->clip->turned;
    shifted_ |= state->clip->shifted;
    stretched_ |= state->clip->stretched;
    At(layer).Begin(std::move(state), seconds, start);
    return true;
}

void Animator::Stop(Layer layer, float seconds) { At(layer).Stop(seconds); }

std::string_view Animator::State(Layer layer) const {
    const LayerPlay::Playing* now = At(layer).Current();
    return now && now->state ? std::string_view(now->state->name) : std::string_view();
}

bool Animator::IsIn(std::string_view stateOrGroup, Layer layer) const {
    const LayerPlay::Playing* now = At(layer).Current();
    return now && now->state && now->state->IsIn(stateOrGroup);
}

float Animator::NormalizedTime(Layer layer) const {
    // While a layer fades out, its current entry is the empty one, whose time stays 0.
    const LayerPlay::Playing* now = At(layer).Current();
    return now ? float(now->time) : 0;
}

bool Animator::IsInTransition(Layer layer) const { return At(layer).IsInTransition(); }

float Animator::Pace() const {
    const LayerPlay::Playing* now = At(Layer::Base).Current();
    return now && now->state ? now->state->clip->pace : 0;
}

float Animator::SeatHeight(std::string_view state) const {
    const auto sits = States ? States->Find(state) : nullptr;
    // A seat of 0.5 with a BodySize of 0.6 and a world scale of 1 gives 0.3.
    return sits ? sits->clip->seat * BodySize * object->WorldScale().y : 0;
}

void Animator::Advance(float seconds, std::vector<DueCall>& due) {
    constexpr float kUnseen = 0.1f; // seconds from one time to the next
    behind_ += seconds;
    // Unseen animators save up their time: with frames of 0.016 seconds, the seventh brings 0.112
    // and moves them on by all of it at once.
    if (!isWatched_ && behind_ < kUnseen) return;
    seconds = std::exchange(behind_, 0.f);
    // Looks for ends before time moves on. A state that runs out in this step is told in the next
    // one, after its last events.
    for (size_t i = 0; i < layers_.size(); ++i) TellEnd(i, due);
    // Runs in plain seconds; Speed does not touch it.
    left_.share = std::max(left_.share - seconds / left_.seconds, 0.f);
    std::vector<const AnimationEvent*> events;
    for (size_t i = 0; i < layers_.size(); ++i) {
        layers_[i].Advance(seconds * Speed, events);
        if (events.empty()) continue;
        // IsEcho needs a current state on the layer, and there is one whenever events came in.
        if (!IsEcho(i))
            for (const AnimationEvent* event : events)
                due.push_back(
                    {this, event->function, event->argument, Layer(i), layers_[i].Number()});
        events.clear();
    }
}

void Animator::TellEnd(size_t layer, std::vector<DueCall>& due) {
    static const std::shared_ptr<const AnimationState> none;
    const LayerPlay::Playing* now = layers_[layer].Current();
    const auto& running = now && now->state && !now->IsOver() ? now->state : none;
    // States are compared by pointer, so one that starts anew before its end was noticed counts as
    // still running.
    if (running_[layer] == running) return;
    const auto before = std::exchange(running_[layer], running);
    // The game often plays one state on several layers at once: it ends with the last of them.
    if (before && std::ranges::find(running_, before) == running_.end())
        due.push_back({this, "StateEnded", before->name});
}

// The same is true of its events: they come once all the same.
bool Animator::IsEcho(size_t layer) const {
    // Times count in lengths of the clip: with a clip of 2 seconds, 0.04 apart is 0.08 seconds and
    // an echo, 0.06 is 0.12 and not. The lowest layer is the one that tells.
    constexpr double kTogetherSeconds = 0.1;
    const LayerPlay::Playing& own = *layers_[layer].Current();
    return std::any_of(layers_.begin(), layers_.begin() + std::ptrdiff_t(layer), [&](auto& lower) {
        const LayerPlay::Playing* other = lower.Current();
        return other && other->state == own.state &&
               std::abs(other->time - own.time) * own.state->clip->seconds < kTogetherSeconds;
    });
}

bool Animator::IsStillAt(const DueCall& due) const {
    // An earlier handler of the same round may have begun another state or switched the animator
    // off. StateEnded carries no number, as its state is over or replaced already.
    return !due.number || (IsRunning() && At(due.layer).Number() == due.number);
}

namespace {

Quat Mixed(Quat below, Quat top, float share) {
    if (share >= 1) return top;
    // A quaternion and its negative are the same rotation; turning the sign takes the shorter way
    // round.
    return Normalize(below * (1 - share) + (Dot(below, top) < 0 ? -top : top) * share);
}
Vec3 Mixed(Vec3 below, Vec3 top, float share) { return Blend(below, top, share); }
float Mixed(float below, float top, float share) { return Blend(below, top, share); }

template <class T>
void MixIn(const LayerPlay& play, size_t i, BoneSet AnimationClip::*channels, const BoneSet& mask,
           std::vector<T>& below, const std::vector<T>& top) {
    // Bones that the clip or the layer leaves out keep what lies below. The share is worked out
    // for each bone, since later entries may not move the same ones.
    const BoneSet moved = (*play.List()[i].state->clip).*channels & mask;
    if (moved.none()) return;
    for (size_t at = 0; at < below.size(); ++at)
        if (moved[at]) below[at] = Mixed(below[at], top[at], play.Share(i, at, channels));
}

// Turns are added on top, scaled by the weight. Of shapes the larger one wins: 30 below and a
// difference of 80 at weight 0.5 give 40.
void AddDifference(const AnimationClip& clip, float weight, AnimationPose& pose,
                   const AnimationPose& difference) {
    for (size_t at = 0; at < pose.turn.size(); ++at)
        if (clip.turned[at])
            pose.turn[at] = pose.turn[at] * Mixed(Quat{}, difference.turn[at], weight);
    for (size_t at = 0; at < pose.shapes.size(); ++at)
        if (clip.shaped[at])
            pose.shapes[at] = std::max(pose.shapes[at], difference.shapes[at] * weight);
}

void Sample(const LayerPlay::Playing& one, AnimationPose& pose) {
    const double share =
        one.state->clip->loops ? one.time - std::floor(one.time) : std::clamp(one.time, 0., 1.);
    one.state->clip->Sample(float(share), pose);
}

} // namespace

bool Animator::IsSeen() const { return !Body || Body->IsSeen(); }

bool Animator::NeedsPose() const {
    // Even unseen, an animator takes its first pose and finishes a blend that has begun.
    return !joints_.empty() && (!hasPose_ || !left_.poses.empty() || isWatched_);
}

void Animator::PoseNow() {
    if (!IsRunning()) return; // the bones are somebody else's
    AnimationPose pose, sample;
    // Makes NeedsPose agree although nobody has seen the body yet.
    hasPose_ = false;
    Pose(pose, sample);
}

void Animator::Pose(AnimationPose& pose, AnimationPose& sample) {
    isWatched_ = PosesUnseen || IsSeen();
    if (!NeedsPose()) return;
    Rest(pose);
    for (size_t layer = 0; layer < layers_.size(); ++layer) {
        const std::vector<LayerPlay::Playing>& list = layers_[layer].List();
        // A lone base state is fully faded in, so it can write straight over the rest without
        // mixing.
        if (layer == size_t(Layer::Base) && list.size() == 1)
            Sample(list[0], pose);
        else
            for (size_t i = 0; i < list.size(); ++i)
                if (list[i].state) Overlay(layer, i, pose, sample);
    }
    // Also needed during a blend: WriteBlended sets places and turns, but no scales.
    Write(pose);
    if (!left_.poses.empty()) WriteBlended(pose);
    shapes_ = pose.shapes;
    hasPose_ = true;
}

// The buffers last held another animator's pose, so everything is set anew. Turns start from the
// joint's own, shifts from zero. Stretches stay empty until a clip uses them, and MixIn then has
// nothing to go through.
void Animator::Rest(AnimationPose& pose) const {
    pose.turn.resize(joints_.size());
    for (size_t i = 0; i < joints_.size(); ++i) pose.turn[i] = joints_[i].turn;
    pose.shift.assign(joints_.size(), {});
    pose.stretch.assign(stretched_.any() ? joints_.size() : 0, Vec3{1});
    pose.shapes.assign(States->shapes.size(), 0);
}

void Animator::Overlay(size_t layer, size_t i, AnimationPose& pose, AnimationPose& sample) const {
    const LayerPlay& play = layers_[layer];
    // Channels that the clip does not write hold the value from below.
    sample = pose;
    Sample(play.List()[i], sample);
    if (Layer(layer) == Layer::Additive)
        return AddDifference(*play.List()[i].state->clip, play.WeightOf(i), pose, sample);
    if (Layer(layer) == Layer::Eyes) // whoever sleeps does not open them between two blinks
        std::ranges::transform(pose.shapes, sample.shapes, sample.shapes.begin(),
                               [](float below, float own) { return std::max(below, own); });
    const BoneSet& bones = States->layerBones[layer];
    MixIn(play, i, &AnimationClip::turned, bones, pose.turn, sample.turn);
    MixIn(play, i, &AnimationClip::shifted, bones, pose.shift, sample.shift);
    MixIn(play, i, &AnimationClip::stretched, bones, pose.stretch, sample.stretch);
    // Shapes have their own numbers, so the layer's set of bones must not be applied to them.
    MixIn(play, i, &AnimationClip::shaped, ~BoneSet(), pose.shapes, sample.shapes);
}

void Animator::Write(const AnimationPose& pose) const {
    for (size_t i = 0; i < joints_.size(); ++i) {
        const Joint& joint = joints_[i];
        Object* bone = joint.bone.Get();
        if (!bone) continue;
        // Bones that no clip has moved stay free for the game to move.
        if (turned_[i]) bone->SetLocalRotation(pose.turn[i]);
        if (shifted_[i]) bone->SetLocalPosition(joint.place + pose.shift[i] * BodySize);
        if (stretched_[i]) {
            const Vec3 by = pose.stretch[i];
            bone->SetLocalScale({joint.size.x * by.x, joint.size.y * by.y, joint.size.z * by.z});
        }
    }
}

// All bones: also those that no clip moves.
void Animator::WriteBlended(const AnimationPose& pose) {
    // Goes from 1, where others left the bones, down to 0, where the clips have them.
    const float share = Ramp(0, 1, left_.share);
    for (size_t i = 0; i < joints_.size(); ++i) {
        const auto& [place, turn] = left_.poses[i];
        if (Object* bone = joints_[i].bone.Get())
            bone->SetLocalPose(Blend(joints_[i].place + pose.shift[i] * BodySize, place, share),
                               Between(Normalize(pose.turn[i]), turn, share));
    }
    // Cleared only after the write at 0, so the bones end exactly on the clips' pose.
    if (share <= 0) left_.poses.clear();
}
