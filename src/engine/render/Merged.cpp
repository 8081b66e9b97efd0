/*
 * Joins renderers that are near each other and drawn alike into cells, so that each cell can be
 * one mesh. Add and Remove only note the slot and mark the cell as due; Advance then renews or
 * erases it. Join builds the triangles from the members of the last renewal, so Advance must come
 * between a Remove and the next Join.
 */
#include "engine/render/Merged.h"

namespace {

constexpr float kCellSize = 48;

void Append(MeshData& to, const MeshData& from, const Mat4& at) {
    const Vec3 x = at[0].Xyz(), y = at[1].Xyz(), z = at[2].Xyz();
    // Normals need the inverse scale to stay upright on stretched surfaces: an axis of length 2
    // becomes one of length 0.5. The lower bound avoids a division by zero for a flattened axis.
    const auto shrunk = [](Vec3 axis) { return axis / std::max(Dot(axis, axis), 1e-12f); };
    const Vec3 nx = shrunk(x), ny = shrunk(y), nz = shrunk(z);
    const uint32_t first = uint32_t(to.vertices.size());
    for (size_t i = 0; i < from.VertexCount(); ++i) {
        Vertex v = from.VertexAt(i);
        v.pos = (at * Vec4{v.pos, 1}).Xyz();
        v.normal = Normalize(nx * v.normal.x + ny * v.normal.y + nz * v.normal.z);
        to.vertices.push_back(v);
    }
    // A mirroring matrix turns triangles round, so two corners are swapped to keep their fronts
    // outside.
    const bool isInsideOut = Dot(Cross(x, y), z) < 0;
    for (size_t list = 0; list < 3; ++list)
        for (size_t i = 0; i + 2 < from.lists[list].size(); i += 3) {
            const uint32_t* t = &from.lists[list][i];
            to.lists[list].insert(
                to.lists[list].end(),
                {first + t[0], first + t[isInsideOut ? 2 : 1], first + t[isInsideOut ? 1 : 2]});
        }
}

} // namespace

Merged::Cell& Merged::Add(uint32_t slot, const MeshRenderer& renderer,
                          std::shared_ptr<Paint> paint) {
    const Vec3 at = renderer.WorldBounds().Center();
    // Floor, not a plain cast: -10 m belongs to cell -1, while a cast would put it into cell 0
    // with +10 m.
    const Key key{.east = int(std::floor(at.x / kCellSize)),
                  .north = int(std::floor(at.z / kCellSize)),
                  .layer = renderer.object->Layer(),
                  .nearDistance = int(std::ceil(renderer.NearDistance)),
                  .castsShadow = renderer.CastsShadow,
                  .receivesShadow = renderer.ReceivesShadow,
                  .paint = paint.get()};
    Cell& cell = cells_[key];
    cell.key = key;
    // The key has only the bare address. Holding the paint here keeps that address from being
    // reused for another one.
    cell.paint = std::move(paint);
    cell.slots.push_back(slot);
    MakeDue(cell);
    return cell;
}

void Merged::Remove(uint32_t slot, Cell& cell) {
    std::erase(cell.slots, slot);
    MakeDue(cell);
}

void Merged::MakeDue(Cell& cell) {
    // A cell is listed once at most, or Advance could come upon it again after erasing it.
    if (!cell.isDue) due_.push_back(&cell);
    cell.isDue = true;
}

void Merged::Advance(const Visibility& world) {
    for (Cell* cell : std::exchange(due_, {}))
        if (cell->slots.empty())
            cells_.erase(Key(cell->key));
        else
            Renew(*cell, world);
}

void Merged::Renew(Cell& cell, const Visibility& world) {
    cell.isDue = false;
    cell.members.clear();
    // Inside out, so that the first member's bounds replace it entirely.
    cell.box = {Vec3{1e9f}, Vec3{-1e9f}};
    // Lets go of the old drawings and counts from zero, so new ones are asked for.
    cell.likeness = Likeness(true);
    for (const uint32_t slot : cell.slots) {
        const MeshRenderer& renderer = *world.Slots()[slot].renderer;
        cell.members.push_back(&renderer);
        cell.box = Joined(cell.box, renderer.WorldBounds());
        cell.likeness.Count(*renderer.Mesh());
    }
}

MeshData Merged::Join(const Cell& cell, Detail detail) {
    MeshData all;
    for (const MeshRenderer* member : cell.members)
        if (detail == Detail::Whole)
            Append(all, *member->Mesh(), member->object->Matrix());
        else
            Append(all, CoarseOf(*member->Mesh()), member->object->Matrix());
    return all;
}
