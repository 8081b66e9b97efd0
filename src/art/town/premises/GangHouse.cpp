/*
 * Builds the outside of the gang's house: a plain front, a terrace on top, a tiled roof on posts
 * above it and a ring of trees around.
 */
#include "art/town/premises/Premises.h"
#include "art/town/streets/Trees.h"

namespace art::town {

namespace {

void TiledRoof(Outside& out) { // on posts, shades the terrace
    const Rect &q = out.walls, posts = q.Grown(-0.2f);
    const Vec2 middle = q.Middle();
    // Leaves 3.3 m of headroom over the terrace.
    const float foot = out.house.roof, eaves = foot + 3.3f;
    Mesh& m = out.m;
    for (const float x : {posts.x0, middle.x, posts.x1})
        for (const float z : {posts.z0, posts.z1})
            out.Post({x, foot, z}, eaves, 0.16f, 6, 0x8a6a54);
    // The roof's underside, seen by whoever stands on the terrace.
    FaceDown(m.Ink(0xe8d8c0), q, eaves);
    // The quarter turn swaps the axes, so Hip gets the half depth first and the half width second.
    const Local ridge(m, Move({middle.x, eaves, middle.y}) * Turn(90));
    out.carpenter.Hip({}, q.Depth() / 2, q.Width() / 2, 4.2f, 4, pal::kTile, 1.4f, 0.5f, 22);
}

void Garden(Outside& out) {
    constexpr Vec2 kTrees[] = {{-4.5f, 14}, {-4, 22}, {2.5f, 28}, {10.5f, 29},    {18.5f, 27.5f},
                               {23.5f, 18}, {24, 9},  {21.5f, 1}, {12.5f, -7.4f}, {2.5f, -7.5f}};
    // A fixed seed plants the same garden at each run; an extra draw or tree changes those after
    // it.
    Chance dice(5);
    for (const Vec2 tree : kTrees) {
        const char* kind = dice.Unit() < 0.4f ? "cherry" : "garden";
        const Vec3 at = out.At({tree.x, 0, tree.y});
        PlantTree(out.site, kind, at.x, at.z, dice);
    }
}

void Front(Outside& out) {
    PlainFront(out);
    out.Terrace({out.walls}, 0xd8cabc, pal::kWhite); // the hideout's second exit leads there
    TiledRoof(out);
    Garden(out);
}

} // namespace

extern const Premises kGangHouse{"momo", {}, Front};

} // namespace art::town
