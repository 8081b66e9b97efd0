/*
 * Keeps states by name and tells which layers they may play on. Players share a state, so putting
 * another under its name does not disturb them.
 */
#include "engine/animation/AnimationStates.h"

bool AnimationState::IsIn(std::string_view group) const {
    // "Sit" takes in "Sit.Movement" but not "Sitting".
    return name == group || (name.starts_with(group) && name[group.size()] == '.');
}

bool AnimationState::Fits(AnimationLayer wanted) const {
    if (wanted == layer) return true;
    const auto isSpecial = [](AnimationLayer one) {
        return one == AnimationLayer::Base || one == AnimationLayer::Additive;
    };
    // A base state may go onto UpperBody, but not the other way round; additive states fit their
    // own layer alone.
    return !isSpecial(wanted) && layer != AnimationLayer::Additive;
}

AnimationStates::AnimationStates() {
    for (BoneSet& all : layerBones) all.set();
}

void AnimationStates::Add(AnimationState state) {
    std::string name = state.name;
    byName_[std::move(name)] = std::make_shared<const AnimationState>(std::move(state));
}

std::shared_ptr<const AnimationState> AnimationStates::Find(std::string_view name) const {
    const auto found = byName_.find(name);
    return found == byName_.end() ? nullptr : found->second;
}

std::shared_ptr<const AnimationState> AnimationStates::StandInFor(std::string_view name) const {
    const auto pose = Find("stand-in");
    if (!pose) return nullptr;
    // Bears the name that was asked for, so Animator::State reports that one.
    return std::make_shared<const AnimationState>(std::string(name), pose->layer, pose->clip);
}

std::vector<std::string> AnimationStates::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, state] : byName_) names.push_back(name);
    return names;
}
