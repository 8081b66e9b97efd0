#include "engine/render/QualityFinder.h"

#include <iterator>
#include <utility>

namespace {

constexpr PictureQuality kLevels[] = {kHighQuality, kMediumQuality, kLowQuality};
constexpr float kFluent = 20; // pictures a second

} // namespace

const PictureQuality& QualityFinder::Quality() const { return kLevels[level_]; }

void QualityFinder::Resume() {
    seconds_ = 0;
    pictures_ = 0;
    isWarm_ = false;
    isFound_ = level_ + 1 == std::size(kLevels);
}

bool QualityFinder::Note(float seconds, bool isDrawn) {
    if (isFound_) return false;
    seconds_ += seconds;
    pictures_ += isDrawn;
    if (seconds_ < 1) return false;
    const bool isFluent = float(std::exchange(pictures_, 0)) > kFluent * std::exchange(seconds_, 0);
    // The first second of each quality goes into preparing it.
    if (!std::exchange(isWarm_, true)) return false;
    isFound_ = isFluent;
    if (isFluent) return false;
    isWarm_ = false;
    isFound_ = ++level_ + 1 == std::size(kLevels);
    return true;
}
