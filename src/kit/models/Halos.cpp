#include "kit/models/Halos.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/Sprites.h"
#include "math/Bounds.h"

namespace {

constexpr float kWidestBulb = 0.8f; // metres
constexpr long kFewestCorners = 12; // fewer are the end of a tube or of a lit board

// A bulb is a run of shining vertices that lie close together.
void FindBulbs(MeshData& halos, const std::vector<Vertex>& vertices) {
    const auto end = vertices.end();
    for (auto next = vertices.begin();;) {
        const auto first = std::ranges::find(next, end, Surface::Lamp, &Vertex::surface);
        if (first == end) return;
        Bounds bulb{first->pos, first->pos};
        for (next = first; next != end && next->surface == Surface::Lamp &&
                           Distance(next->pos, first->pos) < kWidestBulb;
             ++next)
            bulb = Joined(bulb, {next->pos, next->pos});
        if (next - first >= kFewestCorners)
            AddSprite(halos, bulb.Center(), first->color,
                      std::min(2.6f * Length(bulb.Size()), 1.7f));
    }
}

} // namespace

art::Mesh HalosOf(const std::vector<art::town::Cell>& cells) {
    art::Mesh halos;
    for (const art::town::Cell& cell : cells)
        if (cell.kind != art::town::Cell::Inside)
            FindBulbs(halos, cell.mesh[art::town::Solid].vertices);
    return halos;
}

void AddHalos(Object& object) {
    auto halos = std::make_shared<MeshData>();
    for (const MeshRenderer* part : object.GetAll<MeshRenderer>())
        if (part->Mesh()) FindBulbs(*halos, part->Mesh()->vertices);
    if (halos->vertices.empty()) return;
    object.Add<MeshRenderer>([&](MeshRenderer& renderer) {
        renderer.SetMesh(std::move(halos));
        renderer.SetMaterial(std::make_shared<Material>("Halo", Look::Halo));
        renderer.SharedMaterial()->Set("_Color", Vec4{1, 1, 1, 0.6f}); // in a row they add up
    });
}
