/*
 * Finds the room around a point without trying them all. Each room is entered in every cell of a
 * flat grid that its box touches, so Around has to search only the one cell that the point lies
 * in. The cells point into rooms_, so Add and Remove must keep the two in step.
 */
#include "engine/render/Rooms.h"

#include "engine/render/MeshRenderer.h"

#include <algorithm>

namespace {

constexpr float kCellSize = 48;
constexpr float kWall = 0.4f; // metres: what hangs on it or leads through it is seen from outside

// Rounds down, not towards zero: -1 m lies in cell -1, 47 m in cell 0.
int CellOf(float at) { return int(std::floor(at / kCellSize)); }

} // namespace

template <class F> void Rooms::ForCells(const Bounds& box, F use) {
    for (int x = CellOf(box.lo.x); x <= CellOf(box.hi.x); ++x)
        for (int z = CellOf(box.lo.z); z <= CellOf(box.hi.z); ++z) use(Cell{x, z});
}

bool Rooms::IsOne(const MeshRenderer& renderer) {
    const MeshData& mesh = *renderer.Mesh();
    return renderer.NearTo && mesh.lists[MeshData::Both].empty() &&
           mesh.lists[MeshData::Far].empty();
}

void Rooms::Add(uint32_t slot, const MeshRenderer& renderer) {
    Bounds box = renderer.WorldBounds();
    box.lo += Vec3{kWall, 0, kWall};
    box.hi -= Vec3{kWall, 0, kWall};
    // An unordered_map does not move its values when it grows, so the cells may keep this address
    // until the slot is erased.
    const Room& room = rooms_[slot] = {box, *renderer.NearTo, renderer.NearDistance};
    ForCells(box, [&](Cell cell) { cells_[cell].push_back(&room); });
    hasChanged_ = true;
}

void Rooms::Remove(uint32_t slot) {
    const auto room = rooms_.find(slot);
    if (room == rooms_.end()) return;
    // The stored box leads to the cells that Add filled; they let go before the room itself dies.
    ForCells(room->second.box, [&](Cell cell) { std::erase(cells_[cell], &room->second); });
    rooms_.erase(room);
    hasChanged_ = true;
}

const Rooms::Room* Rooms::Around(Vec3 at) const {
    const auto cell = cells_.find({CellOf(at.x), CellOf(at.z)});
    if (cell == cells_.end()) return nullptr;
    const auto room =
        std::ranges::find_if(cell->second, [&](const Room* each) { return each->box.Has(at); });
    return room == cell->second.end() ? nullptr : *room;
}
