#include "engine/render/QualityFinder.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace {

// Of little cost, and faces do not turn to stairs.
constexpr PictureQuality Smoothed(PictureQuality quality) {
    quality.samples = 1;
    return quality;
}

constexpr PictureQuality kLevels[] = {
    kHighQuality,
    {.samples = 1},
    {.hasOcclusion = false, .shadowPixels = 1024, .samples = 1},
    {.resolution = 0.75f, .hasOcclusion = false, .shadowPixels = 1024, .samples = 1},
    Smoothed(kLowQuality),
    kLowQuality,
};
constexpr size_t kLastButOne = std::size(kLevels) - 2;
constexpr size_t kWarmUp = 1, kEnough = 5; // pictures that prepare a level, and that judge it
// Where already the first take so many times too long, nobody waits for the others.
constexpr float kSlow = 2, kHopeless = 5;
constexpr float kReserve = 0.9f; // a better level may take so much of the time
constexpr float kUsualRatio = 1.5f;

// What such a share of the last pictures have stayed below.
float Most(const std::vector<float>& costs, size_t count, float share) {
    std::vector<float> last(costs.end() - std::ptrdiff_t(count), costs.end());
    const auto at = last.begin() + std::ptrdiff_t(float(count) * share);
    std::ranges::nth_element(last, at);
    return *at;
}

} // namespace

QualityFinder::QualityFinder() : ratios_(std::size(kLevels), kUsualRatio) {}

const PictureQuality& QualityFinder::Quality() const { return kLevels[level_]; }

void QualityFinder::BeginAnew() {
    costs_.clear();
    above_ = 0;
}

bool QualityFinder::Note(float cost, float allowed) {
    costs_.push_back(cost);
    if (costs_.size() > kWarmUp + patience_) costs_.erase(costs_.begin());
    if (costs_.size() < kWarmUp + 2) return false;
    const float least = std::min(cost, *(costs_.end() - 2));
    if (least > kHopeless * allowed) return Fall(std::max(level_ + 1, kLastButOne), 0);
    if (least > kSlow * allowed) return Fall(level_ + 1, least);
    if (costs_.size() < kWarmUp + kEnough) return false;
    const float now = Most(costs_, kEnough, 0.5f);
    Compare(now);
    if (now > allowed) return Fall(level_ + 1, now);
    return costs_.size() == kWarmUp + patience_ && Rise(kReserve * allowed);
}

// While somebody else keeps the computer busy, the level above looks dearer than it is. After a
// rise that did not last, one knows.
void QualityFinder::Compare(float now) {
    if (above_ <= 0) return;
    const float ratio = std::exchange(above_, 0) / now;
    ratios_[level_] = isSure_ ? ratio : std::min(ratio, kUsualRatio);
}

bool QualityFinder::Fall(size_t to, float now) {
    if (level_ + 1 == std::size(kLevels)) return false;
    level_ = to;
    isSure_ = std::exchange(isTrying_, false);
    if (hasRisen_) patience_ *= 4;
    above_ = now;
    costs_.clear();
    return true;
}

bool QualityFinder::Rise(float allowed) {
    if (level_ == 0 || Most(costs_, patience_, 0.9f) * ratios_[level_] > allowed) return false;
    --level_;
    hasRisen_ = isTrying_ = true;
    costs_.clear();
    return true;
}
