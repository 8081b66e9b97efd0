/*
 * Keeps a layer's states as a list, the current one last, and works out how strongly each shows.
 * Begin adds an entry that fades in over the older ones, and Advance drops those it has covered.
 * Stop fades in an entry without a state, which lets the layers below through.
 */
#include "engine/animation/LayerPlay.h"

#include <utility>

namespace {

constexpr float kLetGoSeconds = 0.2f; // a gesture that is over gives the body back
constexpr size_t kMostAtOnce = 5;

} // namespace

void LayerPlay::Begin(std::shared_ptr<const AnimationState> state, float fadeSeconds, float start) {
    // An empty base has nothing to fade from, so the state shows in full at once.
    const bool fades = fadeSeconds > 0 && !(isBase_ && list_.empty());
    if (!fades) list_.clear();
    // The second oldest goes: on the base, the oldest is the one that fills the whole body.
    if (list_.size() == kMostAtOnce) list_.erase(list_.begin() + 1);
    list_.push_back({.state = std::move(state),
                     .time = start,
                     .fade = fades ? 0.f : 1.f,
                     .fadeSeconds = fadeSeconds});
    ++number_;
}

void LayerPlay::Stop(float fadeSeconds) {
    if (list_.empty() || (!list_.back().state && fadeSeconds > 0)) return;
    Begin(nullptr, fadeSeconds, 0);
    // The base has nothing below to fade to, so it empties at once.
    if (isBase_ || fadeSeconds <= 0) list_.clear();
}

void LayerPlay::Advance(float seconds, std::vector<const AnimationEvent*>& due) {
    if (list_.empty()) return;
    const double before = list_.back().time;
    for (Playing& one : list_)
        if (one.state) one.time += double(seconds * one.speed) / one.state->clip->seconds;
    AdvanceFades(seconds);
    if (!list_.empty() && list_.back().state) CollectEvents(before, due);
}

void LayerPlay::AdvanceFades(float seconds) {
    for (Playing& one : list_)
        if (one.fade < 1) one.fade = std::min(one.fade + seconds / one.fadeSeconds, 1.f);
    // The topmost entry that is fully in hides all below it.
    for (size_t i = list_.size(); i-- > 1;)
        if (list_[i].fade >= 1) {
            list_.erase(list_.begin(), list_.begin() + std::ptrdiff_t(i));
            break;
        }
    if (list_.size() == 1 && !list_[0].state) list_.clear();
}

void LayerPlay::CollectEvents(double before, std::vector<const AnimationEvent*>& due) {
    Playing& now = list_.back();
    const AnimationClip& clip = *now.state->clip;
    if (clip.events.empty()) return;
    const bool isNew = std::exchange(now.isNew, false);
    const double first = clip.loops ? std::floor(before) : 0;
    const double last = clip.loops ? std::floor(now.time) : 0;
    for (double cycle = first; cycle <= last; ++cycle)
        for (const AnimationEvent& event : clip.events) {
            const double at = cycle + double(event.at);
            // Takes what lies after `before` up to now: from 0.9 to 1.2, an event at 0.1 comes as
            // 1.1. The starting point itself counts just once, for a new state.
            if ((at > before || (isNew && at == before)) && at <= now.time) due.push_back(&event);
        }
}

float LayerPlay::WeightOf(size_t i) const {
    const Playing& one = list_[i];
    if (!one.state) return 0;
    float part = isBase_ ? one.fade : one.fade * weight;
    // On the base, fades of 1 and 0.25 give 0.75 and 0.25.
    for (size_t later = i + 1; later < list_.size(); ++later) part *= 1 - list_[later].fade;
    const AnimationClip& clip = *one.state->clip;
    if (isBase_ || clip.loops || one.time <= 1) return part;
    return part * std::max(1 - float(one.time - 1) * clip.seconds / kLetGoSeconds, 0.f);
}

float LayerPlay::Share(size_t i, size_t channel, BoneSet AnimationClip::*channels) const {
    float rest = 1;
    for (size_t later = i + 1; later < list_.size(); ++later)
        if (const auto& state = list_[later].state; state && ((*state->clip).*channels)[channel])
            rest -= WeightOf(later);
    // Entries are mixed from the bottom up, so later ones shrink this one again. Weights of 0.75
    // and 0.25 become shares of 1 and then 0.25.
    return rest > 1e-4f ? std::min(WeightOf(i) / rest, 1.f) : 0;
}
