/*
 * Builds an open coaster station entirely from the outside: there are no rooms and no walls. Front
 * lays the platform, adds steps and puts a roof on posts, taking heights from the first floor and
 * the roof of the house.
 */
#include "art/town/places/Outdoors.h"
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

void Platform(Outside& out) {                 // on both sides of the track, and behind its end
    constexpr float kFrom = 2.7f, kTo = 5.3f; // the track between them
    const Rect& q = out.walls;
    // Three slabs form a U round the track: one on either side, and one 1.6 deep that closes the
    // gap at the high x end.
    for (const Rect& r : {Rect{q.x0, q.z0, q.x1, kFrom},
                          {q.x0, kTo, q.x1, q.z1},
                          {q.x1 - 1.6f, kFrom, q.x1, kTo}}) {
        const Vec3 lo{r.x0, -0.3f, r.z0}, hi{r.x1, out.house.floors[0], r.z1};
        out.carpenter.Slab(lo, hi, 0xf2dcb8, 0xd8604a);
        out.Solid(lo, hi, Layer::Ground);
    }
}

void StepsToPlatform(Outside& out) {
    for (const float z : {1.3f, 6.7f})
        Steps(out.site, out.At({21.37f, 0, z}), -90, 2.3f, 3.4f, 1.4f, 0xf2dcb8);
}

void Roof(Outside& out) {
    constexpr float kThick = 0.13f;
    const Rect& q = out.walls;
    const float floor = out.house.floors[0], top = out.house.roof;
    for (float x = q.x0 + 0.4f; x < q.x1; x += 5.8f)
        for (const float z : {q.z0 + 0.3f, q.z1 - 0.3f}) {
            // The post is drawn 0.1 higher than the roof's base at top - 0.6, so no gap shows
            // between them. Its solid stops at the base.
            out.m.Ink(0xfff3d8).Rod({x, floor, z}, {x, top - 0.5f, z}, kThick, kThick, 8, false);
            out.Solid({x - kThick, floor, z - kThick}, {x + kThick, top - 0.6f, z + kThick});
        }
    out.carpenter.Gable({q.Middle().x, top - 0.6f, q.Middle().y}, q.Width() / 2, q.Depth() / 2,
                        2.2f, 0x3f7fd0, 0.7f);
}

void Front(Outside& out) {
    const Vec2 middle = out.walls.Middle();
    const float top = out.house.roof;
    Platform(out);
    StepsToPlatform(out);
    Roof(out);
    out.Lamp({middle.x, top - 1.2f, middle.y}, pal::kLamp, 200, 14);
    out.Sign("coaster_st", {out.walls.x1 + 0.08f, top - 0.5f, middle.y}, 90, 0.8f, 0.09f,
             Surface::Lamp);
}

} // namespace

extern const Premises kCoasterStation{.id = "coaster_st", .front = Front, .hasWalls = false};

} // namespace art::town
