// What the town costs at its busiest views.
#include "CpuTime.h"
#include "HiddenDisplay.h"
#include "core/clock/TownClock.h"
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
    // Members are set up in declaration order, so entry_ already holds the address when before_
    // trades the pointer there for Draw. Declared the other way round, the exchange would go
    // through an unset pointer.
    DrawCounter() : before_(std::exchange(*entry_, Draw)) {}
    ~DrawCounter() { *entry_ = before_; }

    static inline std::atomic<int> calls = 0, triangles = 0;

private:
    using Call = void (*)(unsigned, unsigned, unsigned, int, unsigned, const void*);
    // Counts without passing the call on, so while a counter lives these draws put nothing on the
    // screen. Corners are taken as triangle lists: 36 of them count as 12 triangles.
    static void Draw(unsigned, unsigned, unsigned, int corners, unsigned, const void*) {
        ++calls;
        triangles += corners / 3;
    }

    // The symbol names a variable that holds a function pointer, not the function itself, hence
    // the pointer to a Call.
    Call* const entry_ = static_cast<Call*>(dlsym(RTLD_DEFAULT, "epoxy_glDrawRangeElements"));
    const Call before_;
};

using TownBudget = TownCameraTest;

TEST_F(TownBudget, ThePictureTakesFewDrawCallsAlsoInACrowd) {
    const HiddenDisplay display;
    if (!std::getenv("DISPLAY")) GTEST_SKIP() << "needs a display, or Xvfb";
    constexpr struct {
        const char *name, *when;
        Vec3 player;
        float yaw;
    } kViews[] = {
        {"Gate", "Mon 08:03", {78, 0.1f, 32}, 170},
        {"Lesson", "Mon 09:00", {113, 0.8f, 93}, 270},
        {"ShoppingStreet", "Mon 17:30", {60, 0.1f, -16}, 90},
    };
    const DrawCounter counter;
    Picture picture({.width = 1920, .height = 1080});
    for (const auto& [name, when, player, yaw] : kViews) {
        System().clock->JumpBy(*game.clock.Until(when));
        Put(player, yaw);
        picture.Pixels(game);
        // The first picture after a jump is drawn but not counted. Zeroing here leaves only the
        // second one's calls in the numbers.
        counter.calls = counter.triangles = 0;
        picture.Pixels(game);
        RecordProperty(std::string(name) + "Calls", counter.calls);
        RecordProperty(std::string(name) + "Triangles", counter.triangles);
        // Without a lower limit, a counter that catches nothing would pass the two upper limits
        // with 0.
        EXPECT_GT(counter.calls, 100) << name;
        EXPECT_LT(counter.calls, 1200) << name;
        EXPECT_LT(counter.triangles, 1'500'000) << name;
    }
}

TEST_F(TownBudget, AFrameIsQuickAndTheTownFitsIntoMemory) {
    Picture picture({.isBlind = true});
    LookFrom(kGate, kToShops);
    double least = 1e9;
    for (int i = 0; i < 300; ++i) {
        const double start = CpuMilliseconds();
        LookFrom(kGate, kToShops + 0.01f * float(i), 1);
        // The least of 300 frames leaves out those that something else slowed down. If no frame is
        // ever drawn, least stays 1e9 and the limit below fails.
        if (picture.Draw(game)) least = std::min(least, CpuMilliseconds() - start);
    }
    EXPECT_LT(least, 4 * kSlack);
    EXPECT_LT(picture.TriangleCount(), 1'600'000);
    // Of 700 MB, a driver that draws by software takes more than half.
    RecordProperty("megabytes", int(HeapInUse() >> 20));
    EXPECT_LT(HeapInUse() >> 20, 350);
}

} // namespace
