// What stands by the water: ways out of it, and what gives each shore its character.
#include "art/town/Jobs.h"
#include "art/town/Outdoors.h"

namespace art::town {

namespace {

// Up along a wall that is too high to climb, to a landing whose middle is `top`.
void WaterSteps(Site& s, Vec3 top, float yaw, float surface, float bed) {
    constexpr float kHalf = 1, kSlope = 0.55f;
    constexpr int kProps = 6;
    const float foot = surface - 1.6f, rise = top.y - foot, run = rise / kSlope;
    const Vec3 start = Away({top.x, foot, top.z}, yaw, -run - kHalf);
    Steps(s, start, yaw, 2 * kHalf, run, rise, 0xd6cfc0);
    Mesh& m = s.Open(top.x, top.z).mesh[Solid].Ink(0xcbc3b2);
    m.frame = Move({start.x, 0, start.z}) * Turn(yaw);
    m.Box({0.01f - kHalf, bed - 0.2f, 0.01f}, {kHalf - 0.01f, foot - 0.3f, run - 0.01f});
    m.Box({-kHalf, bed - 0.2f, run}, {kHalf, top.y, run + 2 * kHalf});
    m.frame = {};
    const auto prop = [&](float from, float to, float height) {
        s.Block(Away({start.x, (bed + height) / 2, start.z}, yaw, (from + to) / 2),
                {kHalf, (height - bed) / 2, (to - from) / 2}, yaw, Layer::Ground);
    };
    prop(run, run + 2 * kHalf, top.y);
    for (int i = 0; i < kProps; ++i) { // nobody swims under it
        const float share = float(i) / kProps;
        prop(run * share, run * (share + 1.f / kProps), foot + rise * share - 0.02f);
    }
}

void Moat(Site& s) {
    constexpr float kSurface = 24.2f, kBed = 22.2f;
    for (const float z : {500.f, 560.f})
        WaterSteps(s, {-314, s.land.Height(-312.9f, z), z}, 0, kSurface, kBed);
    WaterSteps(s, {-385, s.land.Height(-385, 455.9f), 457}, -90, kSurface, kBed);
}

void Harbour(Site& s) {
    WaterSteps(s, {186.5f, 0, -263}, -90, s.plan.sea, -5);
    WaterSteps(s, {240, 0, -276}, 0, s.plan.sea, -5);
}

} // namespace

void WatersideJobs(std::vector<Job>& jobs) {
    for (auto* job : {Moat, Harbour}) jobs.push_back(job);
}

} // namespace art::town
