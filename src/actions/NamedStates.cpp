/*
 * Answers the animation side with the state name and the IK flag for each layer, and halts the
 * character when the ability starts. Layers without a name of their own get an empty state, and
 * those other than base and upper body get no IK.
 */
#include "actions/NamedStates.h"

#include "engine/animation/Animator.h"
#include "kit/characters/CharacterController.h"

void NamedStates::AbilityStarted() {
    if (m_Animator) m_Animator->SetEnabled(true); // it is off while nobody sees the character
    Ability::AbilityStarted();
    if (m_Controller) m_Controller->StopMovement();
}

std::string_view NamedStates::GetDestinationState(AnimationLayer layer) {
    switch (layer) {
    case AnimationLayer::RightArm:
        return m_RightArmStateName;
    case AnimationLayer::Base:
        return m_BaseStateName;
    case AnimationLayer::UpperBody:
        return m_UpperBodyStateName;
    default:
        return {};
    }
}

bool NamedStates::CanUseIK(AnimationLayer layer) {
    if (layer == AnimationLayer::Base) return m_UseLowerBodyIK;
    return layer == AnimationLayer::UpperBody && m_UseUpperBodyIK;
}
