/*
 * Gives the engine one function that tells whether a sound is known and one that makes it, moving
 * the samples instead of copying them.
 */
#include "kit/sounds/GameClips.h"

#include "art/sound/Sounds.h"

namespace {

AudioClip Make(std::string_view name) {
    sound::Clip made = sound::MakeClip(name);
    return {.name = std::string(name),
            .channels = made.channels,
            .rate = sound::kRate,
            .samples = std::move(made.pcm),
            .loop = made.loop,
            .next = std::move(made.next)};
}

} // namespace

ClipLibrary GameClips() { return {.knows = sound::HasClip, .make = Make}; }
