/*
 * Finds the bulbs in meshes by their shining vertices and puts a glowing sprite at each. HalosOf
 * gathers the sprites of many cells into one mesh, while AddHalos gives an object a renderer for
 * its own.
 */
#include "kit/models/Halos.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/Sprites.h"
#include "math/Bounds.h"

namespace {

constexpr float kWidestBulb = 0.8f; // metres
constexpr int kFewestCorners = 10;  // fewer are the end of a tube or of a lit board

// A bulb is a run of shining vertices that lie close together.
void FindBulbs(MeshData& halos, const MeshData& mesh) {
    // The vertex that ends a run isn't used up: the next round starts with it, so two bulbs in a
    // row are told apart.
    for (size_t next = 0; next < mesh.VertexCount();) {
        const Vertex first = mesh.VertexAt(next++);
        if (first.surface != Surface::Lamp) continue;
        Bounds bulb{first.pos, first.pos};
        int corners = 1;
        for (; next < mesh.VertexCount(); ++next, ++corners) {
            const Vertex corner = mesh.VertexAt(next);
            // Distance counts from the first vertex of the run, not from the last one, so a long
            // row of lamp vertices is cut into pieces.
            if (corner.surface != Surface::Lamp || Distance(corner.pos, first.pos) >= kWidestBulb)
                break;
            bulb = Joined(bulb, {corner.pos, corner.pos});
        }
        if (corners >= kFewestCorners)
            AddSprite(halos, bulb.Center(), first.color,
                      std::min(2.6f * Length(bulb.Size()), 1.7f));
    }
}

} // namespace

art::Mesh HalosOf(const std::vector<art::town::Cell>& cells) {
    art::Mesh halos;
    for (const art::town::Cell& cell : cells)
        if (cell.kind != art::town::Cell::Inside) FindBulbs(halos, cell.mesh[art::town::Solid]);
    return halos;
}

void AddHalos(Object& object) {
    auto halos = std::make_shared<MeshData>();
    for (const MeshRenderer* part : object.GetAll<MeshRenderer>())
        if (part->Mesh()) FindBulbs(*halos, *part->Mesh());
    // Without bulbs the object gets no further renderer.
    if (halos->vertices.empty()) return;
    object.Add<MeshRenderer>([&](MeshRenderer& renderer) {
        renderer.SetMesh(std::move(halos));
        renderer.SetMaterial(std::make_shared<Material>("Halo", Look::Halo));
        renderer.SharedMaterial()->Set("_Color", Vec4{1, 1, 1, 0.6f}); // in a row they add up
    });
}
