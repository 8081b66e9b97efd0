/*
 * Closes a rectangle with four sides, each a low fence to see and a far higher box to stop things.
 * The fences share one mesh, the boxes sit on the same object, and its surface is blocked for
 * navigation.
 */
#include "scenes/proving/Border.h"

#include "art/shapes/Palette.h"
#include "engine/navigation/NavGround.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "scenes/Content.h"

namespace pal = art::pal;

namespace {

constexpr float kFence = 0.85f; // metres high: what one sees
constexpr float kWall = 250;    // and what stops all that flies
constexpr float kThick = 0.3f, kPostEach = 2;

void AddFence(art::Mesh& mesh, Vec3 from, Vec3 to) {
    const Vec3 way = to - from;
    // Rounded down, and the far end gets no post because the next side begins there: 9 m give 4
    // posts, 2.25 m apart.
    const int posts = int(Length(way) / kPostEach);
    mesh.Ink(pal::kWhite, Surface::Satin);
    for (int i = 0; i < posts; ++i) {
        const Vec3 foot = from + way * (float(i) / float(posts));
        mesh.Box(foot - Vec3{0.06f, 0, 0.06f}, foot + Vec3{0.06f, kFence, 0.06f});
    }
    for (const float height : {0.35f, 0.65f}) {
        // The rail is thickened only across its run, which has to be along x or z. Min and Max are
        // needed since two of the sides run backwards.
        const Vec3 half{way.z == 0 ? 0 : 0.02f, 0.05f, way.x == 0 ? 0 : 0.02f}, up{0, height, 0};
        mesh.Box(Min(from, to) + up - half, Max(from, to) + up + half);
    }
}

} // namespace

void AddBorder(Object& land, Content& content, const art::town::Rect& area) {
    // Drawn in by half the thickness, so the outer faces of the walls lie on the edge of the area.
    const art::town::Rect in = area.Grown(-kThick / 2);
    const Vec3 corners[] = {
        {in.x0, 0, in.z0}, {in.x1, 0, in.z0}, {in.x1, 0, in.z1}, {in.x0, 0, in.z1}};
    Object& border = land.AddChild("Border");
    border.Add<NavSurface>().Area = kNavBlocked;
    art::Mesh mesh;
    for (size_t i = 0; i < 4; ++i) {
        const Vec3 from = corners[i], to = corners[(i + 1) % 4];
        AddFence(mesh, from, to);
        border.Add<BoxCollider>([&](BoxCollider& box) {
            box.Center = (from + to) / 2 + Vec3{0, kWall / 2, 0};
            // The thickness is added lengthwise too, which makes the boxes overlap at the corners.
            box.Size = Abs(to - from) + Vec3{kThick, kWall, kThick};
        });
    }
    content.models.AddMesh(border, std::move(mesh));
}
