// The animator's states and the clips that they play, as the data files have them.
#pragma once
#include "art/motion/Clip.h"

namespace art {

struct State {
    std::string name, layer, kind, clip, length, events, speed,
        with;     // kind to speed follow from the clip
    int line = 0; // of the file
};
std::vector<State> ReadStates(const std::string& file);
ClipBook LoadClips(const std::string& folder); // throws std::runtime_error, naming file and line

} // namespace art
