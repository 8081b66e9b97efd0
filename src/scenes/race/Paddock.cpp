/*
 * Puts three karts in their own colours, a motorbike and four cones under one parent.
 */
#include "scenes/race/Paddock.h"

#include "engine/objects/Object.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "props/Props.h"
#include "vehicles/karts/PlayerCar.h"

namespace {

constexpr struct {
    Vec3 at;
    Color paint;
} kKarts[] = {
    {{106, 0.02f, 22}, 0xf2685c}, {{109, 0.02f, 22}, 0x4fa7e8}, {{119, 0.02f, 22}, 0xf5cf4a}};
constexpr Vec3 kMotorbike{122, 0.02f, 22};

} // namespace

void AddPaddock(Object& to) {
    for (const auto& [at, paint] : kKarts) {
        const Ref<Object> kart = AddProp(to, "Scene/GoKart", at);
        // A kart that could not be made is passed over, so neither paint nor PlayerCar goes on
        // nothing, and the rest still goes up.
        if (!kart) continue;
        Dye(*kart, paint);
        PlayerCar::AddTo(*kart);
    }
    AddProp(to, "Scene/Motorbike", kMotorbike);
    for (const float x : {111.5f, 116.5f}) // the way in from the street
        for (const float z : {14.f, 18.f}) AddProp(to, "Obj/SafetyCone", {x, 0, z});
}
