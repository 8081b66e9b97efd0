/*
 * Divides an area into flower beds or rice fields by fixed steps from its lower corner.
 */
#include "art/town/ground/Fields.h"

namespace art::town {

std::vector<Rect> FlowerBedsIn(const Rect& area) {
    std::vector<Rect> beds;
    for (float z = area.z0 + 1; z + 2 < area.z1; z += 3.6f)
        for (float x = area.x0 + 1; x + 5 < area.x1; x += 6.6f)
            beds.push_back({x, z, x + 5.6f, z + 2.2f});
    return beds;
}

std::vector<Rect> RiceFieldsIn(const Rect& area) {
    constexpr float kWide = 20, kDeep = 16;
    std::vector<Rect> fields;
    // An area from 0 to 45 gets fields at 0, 20 and 40, the last reaching to 60.
    for (float x = area.x0; x + 4 < area.x1; x += kWide)
        for (float z = area.z0; z + 4 < area.z1; z += kDeep)
            fields.push_back({x, z, x + kWide, z + kDeep});
    return fields;
}

bool IsFlooded(const Rect& field) { return int(field.x0 * 0.37f - field.z0 * 0.23f) % 5 < 2; }

} // namespace art::town
