// The entrance, and the ramp by which cars get onto the roof.
#include "art/town/premises/school/School.h"

namespace art::town::school {

namespace {

void ClockBoard(Outside& out, float x) { // it rises above the roof
    // Heights here are counted from the roof: the board starts 0.6 below its edge and ends 2.4
    // above it, and is solid over its whole size.
    const float roof = out.house.roof;
    const Vec3 lo{x - 4.4f, roof - 0.6f, -0.3f}, hi{x + 4.4f, roof + 2.4f, 0.1f};
    out.carpenter.Box(lo, hi, 0xfff3dc);
    out.Solid(lo, hi);
    out.carpenter.Box({x - 4.6f, roof + 2.4f, -0.42f}, {x + 4.6f, roof + 2.62f, 0.2f},
                      pal::kRoofTeal);
    // The clock goes into the mesh of the site's shell and not through the carpenter, so its place
    // is first converted by out.At. It hangs 3 mm before the face of the board at -0.3, looking to
    // -z.
    out.site.Clock(out.site.Shell(out.inTown).mesh[Solid], out.At({x, roof + 0.05f, -0.303f}), 180,
                   2.1f);
}

void Porch(Outside& out, float x) {
    constexpr float kUnder = 3.75f;
    out.carpenter.Canopy({x - 3.8f, kUnder, -3}, {x + 3.8f, 4, 0}, pal::kWhite);
    for (const float column : {x - 3.4f, x + 3.4f}) {
        out.m.Ink(pal::kWhite)
            .Rod({column, 0, -2.7f}, {column, kUnder, -2.7f}, 0.15f, 0.15f, 10, false);
        // A square block round the round column. It ends 5 cm below the canopy, while the column
        // itself reaches it.
        out.Solid({column - 0.15f, 0, -2.85f}, {column + 0.15f, kUnder - 0.05f, -2.55f});
    }
    out.Sign("school", {x, 4.02f, -2.92f}, 180, 0.66f, 0.07f);
    out.Lamp({x, 2.5f, -1.6f}, pal::kLamp, 90, 10);
}

void Carriageway(Outside& out, const Rect& ramp) {
    // The road falls from the roof at ramp.x0 to kFoot at ramp.x1. With a thickness of 0.42 the
    // underside dips to -0.4 there, so the slab runs into the ground without a visible edge.
    constexpr float kFoot = 0.02f, kThick = 0.42f;
    const float top = out.house.roof;
    Mesh& m = out.m;
    m.Ink(0xc4c1ba).Quad({ramp.x0, top, ramp.z1}, {ramp.x1, kFoot, ramp.z1},
                         {ramp.x1, kFoot, ramp.z0}, {ramp.x0, top, ramp.z0});
    m.Ink(0xe4dfd4).Quad({ramp.x1, kFoot - kThick, ramp.z1}, {ramp.x0, top - kThick, ramp.z1},
                         {ramp.x0, top - kThick, ramp.z0}, {ramp.x1, kFoot - kThick, ramp.z0});
    // Takes half sizes before turning. After the turn by -90 its own z runs along the house's x,
    // therefore the depth of the rectangle comes first and the width last.
    out.site.Ramp(out.At({ramp.Middle().x, top / 2, ramp.Middle().y}),
                  {ramp.Depth() / 2, top / 2, ramp.Width() / 2}, -90);
}

void Kerb(Outside& out, const Rect& ramp, float z) {
    constexpr int kSteps = 16;
    constexpr float kWide = 0.16f;
    const float roof = out.house.roof, step = ramp.Width() / kSteps;
    const Vec3 top{ramp.x0, roof, z}, end{ramp.x1, 0.02f, z};
    const Vec3 under{0, -0.45f, 0}, over{0, 0.5f, 0}, across{0, 0, kWide};
    Mesh& m = out.m;
    m.Ink(pal::kWhite).Quad(top + over, end + over, end + under, top + under);
    m.Quad(top + under + across, end + under + across, end + over + across, top + over + across);
    m.Ink(pal::kMint).Quad(top + over + across, end + over + across, end + over, top + over);
    // The solid part is a stair of 16 level blocks along the slope. Each is centred 0.25 above the
    // road at its middle and is 1.1 high, so it covers from 0.3 below to 0.8 above, more than the
    // 0.5 that is drawn.
    for (int i = 0; i < kSteps; ++i) {
        const float share = (float(i) + 0.5f) / kSteps;
        const Vec3 middle{Blend(ramp.x0, ramp.x1, share), roof * (1 - share) + 0.25f,
                          z + kWide / 2};
        out.site.Block(out.At(middle), {step / 2, 0.55f, kWide / 2}, 0, Layer::Wall);
    }
}

void Pillars(Outside& out, const Rect& ramp) {
    // Starts 6 m from the high end and stops 14 m before the foot, where the road comes close to
    // the ground.
    for (float x = ramp.x0 + 6; x < ramp.x1 - 14; x += 8) {
        // The height of the road here less 0.4, just short of the slab's 0.42, so the post ends
        // inside it. With a roof at 10 and a ramp of 40 m, the first post is 10 * (1 - 6 / 40) -
        // 0.4 = 8.1 high.
        const float top = out.house.roof * (1 - (x - ramp.x0) / ramp.Width()) - 0.4f;
        for (const float z : {ramp.z0 + 0.7f, ramp.z1 - 0.7f})
            out.Post({x, 0, z}, top, 0.26f, 8, pal::kWhite);
    }
}

void CarRamp(Outside& out) {
    const Rect ramp = RampOf(out);
    Carriageway(out, ramp);
    Kerb(out, ramp, ramp.z0);
    Kerb(out, ramp, ramp.z1 - 0.16f);
    Pillars(out, ramp);
}

} // namespace

// Gives the rectangle in the house's own metres. The railings and the rim of the roof cut their
// gaps from the same one, so they stay in line with the road. The plan must hold a thing of this
// name.
Rect RampOf(const Outside& out) { return out.Own(out.site.plan.FindThing("roof_ramp").rect); }

void Front(Outside& out) {
    // The house must have an entrance, since the first is taken without a check. Clock board and
    // porch are both centred on it.
    const float door = out.house.entrances[0].x;
    ClockBoard(out, door);
    Porch(out, door);
    for (const float x : {10.97f, 31.97f, 41.97f, 55.97f, 67.97f, 84.27f, 104.57f})
        out.carpenter.Box({x - 0.18f, 0, -0.16f}, {x + 0.18f, out.house.roof, 0}, pal::kWhite);
    CarRamp(out);
}

} // namespace art::town::school
