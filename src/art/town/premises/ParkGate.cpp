// The amusement park's gate: two striped towers and an arch between them.
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr float kMiddle = 10, kArch = 2; // where the arch stands

void Tower(Outside& out, const Part& part) {
    constexpr float kStripe = 0.75f;
    constexpr Color kStripes[] = {0xff8fb0, 0xfff3d8};
    // A part's rectangle gives just the tower's middle. The radius and the drawn heights are fixed
    // here, whatever the part's size.
    const Vec3 foot{part.rect.Middle().x, 0, part.rect.Middle().y};
    const auto at = [&](float up) { return foot + Vec3{0, up, 0}; };
    Mesh& m = out.m;
    for (int i = 0; i < 7; ++i)
        m.Ink(kStripes[i % 2])
            .Rod(at(kStripe * float(i)), at(kStripe * float(i + 1)), 2, 2, 16, false);
    m.Ink(0x5f8fe0).Rod(at(5.25f), at(9.4f), 2.5f, 0.05f, 16);
    // The corners of this square are about 1.84 from the middle, inside the wall's radius of 2, so
    // nobody is stopped by empty air.
    out.Solid(foot - Vec3{1.3f, 0, 1.3f}, at(part.y1) + Vec3{1.3f, 0, 1.3f});
    // Radius and height pairs that repeat the drawn outline: seven stripes of 0.75 end at 5.25,
    // where the roof begins. Change both together.
    out.carpenter.HoldRound(foot, {{2, 0}, {2, 5}, {2.5f, 5.25f}, {0, 9.4f}});
    m.Ink(pal::kGold, Surface::Gloss).Ball(at(9.6f), {0.3f, 0.3f, 0.3f}, 8, 6);
}

void Arch(Outside& out) {
    std::vector<Ring> arch;
    for (int i = -8; i <= 8; ++i) {
        const float t = float(i) / 8;
        const Vec3 at{kMiddle + t * 5.6f, 6.6f - 1.6f * t * t, kArch};
        // For negative odd i the remainder is -1, which still counts as true, so the stripes
        // alternate across the middle.
        const Color stripe = i % 2 ? 0xf0609a : 0xffe28a;
        arch.push_back({at, {0, 0.9f, 0}, {0, 0, 0.5f}, stripe, 0.9f});
        // Rings are 0.7 apart and each box is 0.7 wide, so the boxes join without gaps.
        out.Solid(at - Vec3{0.35f, 0.9f, 0.45f}, at + Vec3{0.35f, 0.9f, 0.45f});
    }
    out.m.Loft(arch, 8, true, true);
}

void Bulbs(Outside& out) { // along the top of the arch
    // The factor 0.037 is the arch's own curve, 1.6 * (0.85 / 5.6)^2, so the bulbs keep 0.04 above
    // its top edge.
    for (int i = -6; i <= 6; ++i)
        out.m.Ink(0xfff0b0, Surface::Lamp)
            .Ball({kMiddle + 0.85f * float(i), 7.54f - 0.037f * float(i * i), kArch},
                  {0.16f, 0.16f, 0.16f}, 7, 5);
}

void Front(Outside& out) {
    for (const Part& tower : out.house.parts) Tower(out, tower);
    Arch(out);
    Bulbs(out);
    for (const float x : {kMiddle - 4, kMiddle + 4}) out.Lamp({x, 5.2f, 5}, 0xffd6f0, 350, 18);
    out.Sign("yuenchi_gate", {kMiddle, 5.3f, 2.65f}, 0, 1.25f, 0.25f, Surface::Lamp);
}

} // namespace

extern const Premises kParkGate{.id = "yuenchi_gate", .front = Front, .hasWalls = false};

} // namespace art::town
