/*
 * Keeps the table's rows in their order and gives back the effects of the first that fits both tag
 * and hitter. A row for a special case must therefore stand above a general one.
 */
#include "kit/services/Surfaces.h"

#include "engine/Table.h"

#include <algorithm>

Surfaces::Surfaces(const Table& table) {
    for (const Table::Row& row : table.Rows())
        rows_.push_back(
            {row.Text("tag"),
             row.Words("hitter"),
             {row.Text("decal"), row.Text("dust"), row.Text("spark"), row.Text("sound")}});
}

const SurfaceEffects* Surfaces::Find(std::string_view tag, std::string_view hitter) const {
    const auto found = std::ranges::find_if(rows_, [&](const Row& row) {
        return (row.tag.empty() || row.tag == tag) &&
               (row.hitters.empty() || std::ranges::count(row.hitters, hitter));
    });
    // Points into rows_, so it lasts no longer than this object.
    return found == rows_.end() ? nullptr : &found->effects;
}
