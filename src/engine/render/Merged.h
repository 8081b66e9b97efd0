// Small static things, drawn together with their neighbours of the same material: the picture pays
// for each single thing that it draws.
#pragma once

#include "engine/render/Likeness.h"
#include "engine/render/Visibility.h"

#include <compare>
#include <map>

class Merged {
public:
    static constexpr size_t kMostVertices = 4000; // larger ones are better drawn alone

    struct Key {
        int east = 0, north = 0, layer = 0, nearDistance = 0;
        bool castsShadow = true, receivesShadow = true;
        const Paint* paint = nullptr;
        auto operator<=>(const Key&) const = default;
    };
    struct Cell {
        Key key;
        std::shared_ptr<Paint> paint;
        std::vector<uint32_t> slots;
        std::vector<const MeshRenderer*> members; // of the slots
        Bounds box;
        Likeness likeness;
        bool isDue = false; // to be put together anew
    };

    Cell& Add(uint32_t slot, const MeshRenderer& renderer, std::shared_ptr<Paint> paint);
    void Remove(uint32_t slot, Cell& cell);
    void Advance(const Visibility& world); // cells that have changed begin anew
    static MeshData Join(const Cell& cell, Detail detail);
    std::map<Key, Cell>& Cells() { return cells_; }

private:
    void MakeDue(Cell& cell);
    static void Renew(Cell& cell, const Visibility& world);

    std::map<Key, Cell> cells_;
    std::vector<Cell*> due_;
};
