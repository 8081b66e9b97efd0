// Something that a character can do: sit, jump, fall, swim. While it is active it may name the
// states that the animator plays, and take over parts of the controller's movement.
#pragma once

#include "engine/animation/AnimationStates.h"
#include "engine/objects/Object.h"

class Animator;
class AnimatorMonitor;
class CharacterController;

enum class AbilityStartType { Automatic, Manual, ButtonDown, DoublePress };
enum class AbilityStopType { Automatic, Manual, ButtonUp, ButtonToggle };

class Ability : public ComponentOf<Ability> {
public:
    int m_Index = 0; // in the controller's list; a lower one goes first
    std::string m_InputName;
    AbilityStartType m_StartType = AbilityStartType::Manual;
    AbilityStopType m_StopType = AbilityStopType::Manual;
    float m_TransitionDuration = 0.2f;
    float m_SpeedMultiplier = 1; // of the character's walk, while active
    bool m_Active = false;

    // The prompt that shows the player when it can start.
    bool IndicatorON = false;    // it has one
    std::string m_Indicator;     // the key of its words
    Ref<Object> m_TextIndicator; // shown with it; may be missing
    bool m_ShowIndicator = false;

    Ref<Animator> m_Animator;
    Ref<CharacterController> m_Controller;
    Ref<AnimatorMonitor> m_AnimatorMonitor;

    void SetIndicator(std::string indicator);
    void IndicatorSetON() { IndicatorON = true; }
    void ShowIndicator(bool isShown);

    // Without asking anybody. CharacterController::TryStartAbility goes by the rules. Without
    // force, whoever cannot act starts nothing.
    void StartAbility(bool force = false);
    static bool CanAct(const Object& character); // lives, and does not lie as a ragdoll
    void StopAbility(bool force = false);

    // What it would begin with just now, for whoever looks there; none: nothing to look at.
    virtual const Object* Aim() const { return nullptr; }

    // May it run, and beside whom?
    virtual bool IsConcurrentAbility() const { return false; }
    virtual bool ShouldIgnorePriority() const { return false; }
    virtual bool CanStartAbility() { return true; }
    virtual bool CanStartAbility(Ability&) { return true; } // another one, while this one is active
    virtual void AbilityWillStart(Ability&) {}
    virtual bool CanStopAbility() { return true; }
    virtual bool ShouldProceedWithStop() { return true; } // or end later, by StopAbility(true)

    // Life. Who overrides the first two calls these as well.
    virtual void AbilityStarted();
    virtual void AbilityStopped();
    virtual void InPosition() {}  // CharacterController::MoveToTarget has brought it there
    virtual void UpdateAbility(); // each step, also while it is not active
    virtual void ChangeIndicator(bool isShown);

    // What the animator plays. Empty: no wish.
    virtual std::string_view GetDestinationState(AnimationLayer) { return {}; }
    virtual float GetTransitionDuration() { return m_TransitionDuration; }
    virtual float GetNormalizedTime() { return 0; } // where the state begins
    virtual bool CanReplayAnimationStates() { return false; }
    virtual bool AllowStateTransitions(AnimationLayer) { return true; }

    // Each step while active. False replaces the controller's own work; after Move, all of it.
    virtual bool Move() { return true; }
    virtual bool CheckGround() { return true; }
    virtual bool CheckMovement() { return true; }
    virtual bool SetPhysicMaterial() { return true; }
    virtual bool UpdateMovement() { return true; }
    virtual bool UpdateRotation() { return true; }

    // What else it allows while it is active.
    virtual bool CanHaveItemEquipped() { return true; }
    virtual bool CanInteractItem() { return true; }
    virtual bool CanUseItem() { return true; }
    virtual bool CanUseIK(AnimationLayer) { return true; }
    virtual bool UseLocalMovement() { return false; } // the stick goes by the body, not the camera
    virtual float GetColliderHeightAdjustment() { return 0; }

    void Created() override;
    void Destroyed() override;
    void FindBody(); // the references above

protected:
    bool IsPlayer() const { return object->tag == "Player"; }
    void ShowState(); // after GetDestinationState has got another answer

private:
    bool IsPromptDue();

    double promptBeat_ = 0; // when it was last looked for what to offer
};
