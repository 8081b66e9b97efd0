/*
 * Puts steam, showers, spray and smoke at the town's marked places, choosing the effect by the
 * name of the place. The camp fire, the falling petals and the fireworks are not in that table and
 * are added one by one afterwards. The town's "Trees" must exist by then, as the petals hang below
 * them.
 */
#include "scenes/town/Fittings.h"

#include "engine/objects/Scene.h"
#include "kit/services/Volumes.h"
#include "props/PropParts.h"
#include "props/Props.h"
#include "scenes/Fireworks.h"
#include "scenes/town/TownSite.h"
#include "world/effects/ParticleParentSetStartTrigger.h"
#include "world/effects/YugePos.h"

namespace {

constexpr Vec3 kBath{7.6f, 1, 3.4f};
constexpr Vec3 kCherries[] = {
    {82, 4.6f, 26}, {82, 4.6f, 48}, {82, 4.6f, 70}, {280.7f, 10.5f, -171}};

void AddSteam(Object& place) { place.Add<YugePos>().AutoMake = true; }

void AddBathSteam(Object& place) {
    place.SetLocalScale(kBath);
    place.Add<YugePos>([](YugePos& steam) { steam.AutoMake = steam.YugeFuro = true; });
}

// The place is that of its head.
void AddShower(Object& place) {
    // The centre lies half of the 2.2 metres below the head, so the volume reaches from the head
    // down to 2.2 metres under it.
    MakeVolume(place, {0.5f, 2.2f, 0.5f}, {0, -1.1f, 0}).Add<ParticleParentSetStartTrigger>();
}

void AddSpray(Object& place) { AddProp(place, "Effect/Fountain", {}); }
void AddSmoke(Object& place) { AddProp(place, "Effect/Chimney", {}); }

// The whole name has to match: "Steam sento_bath_m" gets the bath's steam and not the plain one as
// well. A place with a name that is not listed gets nothing.
constexpr struct {
    std::string_view place;
    void (*add)(Object&);
} kEffects[] = {
    {"Steam", AddSteam},
    {"Steam sento_bath_m", AddBathSteam},
    {"Steam sento_bath_w", AddBathSteam},
    {"Shower", AddShower},
    {"Fountain", AddSpray},
    {"Chimney", AddSmoke},
};

} // namespace

void FitFiresAndSteam(const TownSite& site) {
    for (const auto& place : site.places.Children())
        for (const auto& effect : kEffects)
            if (place->name == effect.place) effect.add(*place);
    Kindle(*AddProp(site.town, "Building/Farm/FarmCampFireBreakMoto",
                    site.Place("Camp fire").Position()));
    for (const Vec3 crowns : kCherries) AddProp(*site.town.Child("Trees"), "Effect/Petals", crowns);
    AddFireworks(site.scene.Add("In the air"));
}
