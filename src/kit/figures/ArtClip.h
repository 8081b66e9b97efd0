// A clip of the art, as animators play it.
#pragma once

#include "art/motion/Clip.h"
#include "engine/animation/AnimationClip.h"

#include <memory>

// Hands the length, loop flag, seat and events of an art clip on to the engine's AnimationClip;
// derived classes reach the clip itself through clip_, which they share and cannot change.
class ArtClip : public AnimationClip {
protected:
    explicit ArtClip(std::shared_ptr<const art::Clip> clip) : clip_(std::move(clip)) {
        seconds = clip_->seconds;
        loops = clip_->loop;
        seat = clip_->seat;
        for (const art::ClipEvent& event : clip_->events)
            events.push_back({event.t, event.call, event.argument});
    }

    const std::shared_ptr<const art::Clip> clip_;
};
