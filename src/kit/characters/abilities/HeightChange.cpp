/*
 * Crouches at one press and stands up at the next, if there is room. While it is active, Move
 * watches whether the character walks, changes the state to match and fits the clip's speed to the
 * ground covered.
 */
#include "kit/characters/abilities/HeightChange.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/figures/Gait.h"

HeightChange::HeightChange() {
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::ButtonToggle;
    m_SpeedMultiplier = 0.3f;
}

bool HeightChange::CanStartAbility() { return m_Controller && m_Controller->m_Grounded; }

bool HeightChange::CanStopAbility() {
    const float size = object->WorldScale().y, radius = m_Controller->Radius * size;
    // Sweeps from the crouched head up to the standing one. With Height 1.8, Radius 0.3, an
    // adjustment of -0.5 and size 1, the sphere starts at 1.0 and rises 0.5, to 1.5.
    const float low = (m_Controller->Height + m_ColliderHeightAdjustment) * size - radius;
    const Vec3 head = object->Position() + Vec3{0, low, 0};
    return !Game::Instance().physics.SphereCast(head, radius * 0.9f, {0, 1, 0},
                                                -m_ColliderHeightAdjustment * size,
                                                {.mask = Layer::kGround, .ignore = object.Get()});
}

void HeightChange::AbilityStarted() {
    // Taken first, so that a state asked for during the start is already the right one.
    isMoving_ = m_Controller->m_Moving;
    Ability::AbilityStarted();
}

bool HeightChange::Move() {
    if (isMoving_ != m_Controller->m_Moving) {
        isMoving_ = m_Controller->m_Moving;
        ShowState();
    }
    const auto* gait = object->Get<Gait>();
    const float pace = m_Animator ? m_Animator->Pace() * object->WorldScale().y : 0;
    // Keeps the feet from sliding: a gait of 0.6 with a pace of 1.2 plays at half speed. A missing
    // animator leaves pace at 0, so this check covers it too.
    if (gait && pace > 0) m_Animator->SetSpeed(AnimationLayer::Base, gait->Speed() / pace);
    return true;
}

std::string_view HeightChange::GetDestinationState(AnimationLayer layer) {
    if (layer != AnimationLayer::Base) return {};
    return isMoving_ ? m_MoveStateName : m_IdleStateName;
}
