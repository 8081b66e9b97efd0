/*
 * Copies one structure into another; lamps and roof corners follow the solid mesh's current frame,
 * the glass its own.
 */
#include "art/town/Structure.h"

namespace art {

void Structure::Add(const Structure& other, const Mat4& at) {
    const Mat4 here = solid.frame * at;
    solid.Add(other.solid, here);
    glass.Add(other.glass, glass.frame * at);
    for (Lamp lamp : other.lamps) {
        lamp.at = Apply(here, lamp.at);
        lamps.push_back(lamp);
    }
    for (const Vec3 corner : other.roof) roof.push_back(Apply(here, corner));
}

} // namespace art
