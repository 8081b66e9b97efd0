/*
 * Picks one animation state for each layer of a character and fades it in or out. DetermineStates
 * goes through the layers, WishFor asks first the active abilities and then the items for a state,
 * and Determine starts it or, where none is wanted, calls Release. What was chosen is kept in
 * playing_, so that a state that goes on is not started again.
 */
#include "kit/characters/AnimatorMonitor.h"

#include "engine/animation/Animator.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/ItemStates.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/figures/Gait.h"

namespace {

// Voices and eyes go their own ways.
constexpr AnimationLayer kChosen[] = {AnimationLayer::Base, AnimationLayer::UpperBody,
                                      AnimationLayer::RightArm, AnimationLayer::Additive};
constexpr float kReleaseSeconds = 0.2f;

} // namespace

void AnimatorMonitor::Created() { animator_ = object->GetBelow<Animator>(Among::All); }

void AnimatorMonitor::Enabled() {
    // Catches up with whatever changed while this was disabled.
    if (animator_) DetermineStates();
}

// A state that cannot be found counts as fitting, so it still gets as far as the animator.
bool AnimatorMonitor::MovesLayer(std::string_view state, AnimationLayer layer) const {
    const auto found = animator_->States ? animator_->States->Find(state) : nullptr;
    return !found || found->Fits(layer); // the animator tells of unknown ones
}

AnimatorMonitor::Wish AnimatorMonitor::WishFor(AnimationLayer layer) const {
    if (const auto* controller = object->Get<CharacterController>())
        for (const Ref<Ability>& ability : controller->m_Abilities) {
            // The order of m_Abilities decides: the first active one with a fitting state wins,
            // and later ones are not asked.
            if (!ability || !ability->m_Active) continue;
            const std::string_view state = ability->GetDestinationState(layer);
            // Hands of somebody who sits may be at work.
            const bool isEcho = layer == AnimationLayer::UpperBody &&
                                state == playing_[size_t(AnimationLayer::Base)];
            if (!state.empty() && !isEcho && MovesLayer(state, layer))
                return {state, ability.Get()};
        }
    for (ItemStates* items : object->GetAll<ItemStates>()) {
        const std::string_view state = items->StateFor(layer);
        if (!state.empty() && MovesLayer(state, layer)) return {state};
    }
    return {};
}

void AnimatorMonitor::DetermineStates() {
    if (!animator_) return;
    // Base comes first in kChosen, because the other layers are compared with what it plays now.
    for (const AnimationLayer layer : kChosen)
        if (IsRunning() || layer == AnimationLayer::RightArm) Determine(layer, WishFor(layer));
}

void AnimatorMonitor::Determine(AnimationLayer layer, const Wish& wish) {
    // The whole body plays it already.
    const bool isEcho =
        layer != AnimationLayer::Base && wish.state == playing_[size_t(AnimationLayer::Base)];
    if (wish.state.empty() || isEcho) return Release(layer);
    std::string& playing = playing_[size_t(layer)];
    const bool replays = wish.by && wish.by->CanReplayAnimationStates();
    // A state already playing is left to run, unless its ability wants to start it over.
    if (playing == wish.state && !replays) return;
    if (wish.by && !wish.by->AllowStateTransitions(layer)) return;
    playing = wish.state;
    const float start = wish.by ? wish.by->GetNormalizedTime() : 0;
    const float fade = wish.by ? wish.by->GetTransitionDuration() : kReleaseSeconds;
    // Whoever sat down out of sight does not sit down once more as one looks.
    animator_->CrossFade(playing, layer, animator_->IsSeen() ? fade : 0, start);
    // Kept for Release. A state that came in at once still takes 0.2 seconds to go, one that took
    // 0.5 takes 0.5.
    fades_[size_t(layer)] = std::max(fade, kReleaseSeconds);
}

void AnimatorMonitor::Release(AnimationLayer layer) {
    std::string& playing = playing_[size_t(layer)];
    // Nothing here was chosen by this component, so whatever plays is not its to stop.
    if (playing.empty()) return;
    playing.clear();
    // What begins softly ends softly, and out of sight at once.
    const float fade = animator_->IsSeen() ? fades_[size_t(layer)] : 0;
    // Other layers may fall empty, but the base must go on with something: the gait, or idle for
    // those without one.
    if (layer != AnimationLayer::Base) return animator_->Stop(layer, fade);
    if (auto* gait = object->Get<Gait>())
        gait->GoOn(fade);
    else
        animator_->CrossFade("idle", layer, fade);
}

void AnimatorMonitor::ResetLayerName() {
    // If the old choices were kept, Determine would take them as still playing and never start
    // them on the new states.
    playing_ = {};
    animator_ = object->GetBelow<Animator>(Among::All);
    if (!animator_) return;
    animator_->Play("idle");
    DetermineStates();
}
