// What the town costs at its busiest view: from the school gate to the shopping street.
#include "CpuTime.h"
#include "HiddenDisplay.h"
#include "engine/Heap.h"
#include "engine/render/Picture.h"
#include "scenes/TownCamera.h"

#include <atomic>
#include <dlfcn.h>

namespace {

constexpr Vec3 kGate{82, 2, 18};
constexpr float kToShops = 180;

// Stands between Filament and the driver, so it counts every pass: shadows, depth, colour,
// particles, effects and interface.
class DrawCounter {
public:
    DrawCounter() : before_(std::exchange(*entry_, Draw)) {}
    ~DrawCounter() { *entry_ = before_; }

    static inline std::atomic<int> count = 0;

private:
    using Call = void (*)(unsigned, unsigned, unsigned, int, unsigned, const void*);
    static void Draw(unsigned, unsigned, unsigned, int, unsigned, const void*) { ++count; }

    Call* const entry_ = static_cast<Call*>(dlsym(RTLD_DEFAULT, "epoxy_glDrawRangeElements"));
    const Call before_;
};

using TownBudget = TownCameraTest;

TEST_F(TownBudget, ThePictureTakesFewDrawCalls) {
    const HiddenDisplay display;
    if (!std::getenv("DISPLAY")) GTEST_SKIP() << "needs a display, or Xvfb";
    const DrawCounter counter;
    Picture picture({});
    LookFrom(kGate, kToShops);
    picture.Pixels(game);
    counter.count = 0;
    picture.Pixels(game);
    RecordProperty("draws", counter.count);
    EXPECT_GT(counter.count, 100);
    EXPECT_LT(counter.count, 1500);
}

TEST_F(TownBudget, AFrameIsQuickAndTheTownFitsIntoMemory) {
    Picture picture({.isBlind = true});
    LookFrom(kGate, kToShops);
    double least = 1e9;
    for (int i = 0; i < 300; ++i) {
        const double start = CpuMilliseconds();
        LookFrom(kGate, kToShops + 0.01f * float(i), 1);
        if (picture.Draw(game)) least = std::min(least, CpuMilliseconds() - start);
    }
    EXPECT_LT(least, 4 * kSlack);
    EXPECT_LT(picture.TriangleCount(), 1'600'000);
    // Of 700 MB, a driver that draws by software takes more than half.
    RecordProperty("megabytes", int(HeapInUse() >> 20));
    EXPECT_LT(HeapInUse() >> 20, 350);
}

} // namespace
