/*
 * Fits three fireplaces of the town with logs, a fire place and a switch within reach. The table
 * decides for each how high the logs lie, whether its switch asks first and whether it burns from
 * the start. The glow with its crackle hangs below the logs and is handed to the switch.
 */
#include "engine/audio/AudioSource.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/switches/SwitchPlaces.h"
#include "world/effects/FirePos.h"
#include "world/switches/DanroActionTrigger.h"

namespace {

constexpr struct Hearth {
    const char* place;
    float logs; // metres above the floor
    bool asks, burnsAtFirst;
} kHearths[] = {{"Hotel fireplace", 0.2f, true, true},
                {"Palace fireplace", 0.2f, true, false},
                {"Farm stove", 0.42f, false, false}};

Object& AddGlow(Object& logs) {
    Object& glow = logs.AddChild("Glow", {0, 0.8f, -1.4f});
    // Light and sound sit on one object, so switching it on brings both; the sound then plays by
    // itself.
    glow.SetActive(false);
    Shine(glow, 0xff9040, 0.8f, 5);
    glow.Add<AudioSource>([](AudioSource& crackle) {
        crackle.Clip = "Fire";
        crackle.Loop = crackle.PlayOnEnable = true;
        crackle.Far = 10;
    });
    return glow;
}

void AddFireplace(Object& place, const Hearth& hearth) {
    Object& reach = AddReach(place, std::string(hearth.place) + " switch");
    Object& logs = reach.AddChild("Logs");
    // The logs hang below the reach but are placed from the hearth's own position, wherever the
    // reach itself lies.
    logs.SetPosition(place.Position() + Vec3{0, hearth.logs, 0});
    // The glow shrinks with the logs: its offset of 0.8 up and 1.4 forward becomes 0.32 and 0.56.
    logs.SetLocalScale(Vec3{0.4f});
    reach.Add<DanroActionTrigger>([&](DanroActionTrigger& its) {
        its.ShowSelectWindow = hearth.asks;
        its.Glow = AddGlow(logs);
    });
    logs.Add<FirePos>([&](FirePos& its) { its.AutoMake = hearth.burnsAtFirst; });
}

} // namespace

// The hearths are existing places of the site, so the usual parent isn't needed.
void AddFireplaces(Object&, const TownSite& site) {
    for (const Hearth& hearth : kHearths) AddFireplace(site.Place(hearth.place), hearth);
}
