#include "kit/models/Halos.h"

#include "engine/render/Sprites.h"
#include "math/Bounds.h"

namespace {

constexpr float kWidestBulb = 0.8f; // metres
constexpr long kFewestCorners = 12; // fewer are the end of a tube or of a lit board

// A bulb is a run of shining vertices that lie close together.
void AddHalos(art::Mesh& halos, const std::vector<Vertex>& vertices) {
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
            AddHalos(halos, cell.mesh[art::town::Solid].vertices);
    return halos;
}
