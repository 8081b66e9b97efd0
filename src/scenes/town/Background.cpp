// The town's guests come and go with the camera.
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "kit/services/Volumes.h"
#include "scenes/Streaming.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Guests.h"
#include "scenes/town/TownSite.h"
#include "world/areas/EnterTriggerResources.h"
#include "world/background/DanceEvening.h"

namespace {

using art::town::Gathering, art::town::Guest;

void Gather(const TownSite& site, const Gathering& gathering) {
    std::vector<Streamed> people;
    // Starts as a single point at the first guest, so a gathering needs at least one; the loop
    // then widens it.
    Bounds around{gathering.guests[0].at, gathering.guests[0].at};
    for (const Guest& guest : gathering.guests) {
        people.push_back({"Background/" + std::to_string(guest.number), guest.at, guest.yaw});
        // The path must be known before it is handed to Stream below. The builder runs later, so
        // it takes its own copy of the guest, while the content is held by reference.
        Game::Instance().resources.Register(
            people.back().path,
            [&content = site.content, guest](Object& root) { BuildGuest(root, content, guest); });
        // A guest at x = 10 who is seen from 30 m widens the box to -20 and 40, so the volume
        // covers the reach of everybody in it.
        around = Joined(around, {guest.at - gathering.seenFrom, guest.at + gathering.seenFrom});
    }
    Stream(AddVolume(site.volumes, "Guests_" + gathering.place, around), people).IsAwaited = false;
}

} // namespace

void FitBackground(const TownSite& site) {
    site.Point("DanceTrigger").Add<DanceEvening>([](DanceEvening& dance) {
        dance.From = At(17);
        dance.Until = At(22);
    });
    for (const Gathering& gathering : site.contents.gatherings) Gather(site, gathering);
}
