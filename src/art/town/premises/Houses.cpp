// Puts each building together.
#include "art/town/Jobs.h"
#include "art/town/premises/Dwellings.h"
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

using Front = void (*)(Outside&);

// The building's own front wins over the one its kind would give. With neither the result is null,
// and Raise then makes no Outside at all.
Front FrontOf(const House& house, const Premises& own) {
    if (own.front) return own.front;
    if (house.kind == "house") return Dwelling;
    if (house.kind == "apartments") return Flats;
    return nullptr;
}

// A slip in a name would leave a room empty.
void ExpectRooms(const Plan& plan, std::span<const Interior> rooms) {
    // An entry without an id is let through. An unknown id throws before a single room is
    // furnished.
    for (const Interior& interior : rooms)
        if (!interior.id.empty() && !std::ranges::count(plan.rooms, interior.id, &Room::id))
            throw std::runtime_error("the plan has no room " + std::string(interior.id));
}

void Furnish(Site& site, const House& house, std::span<const Interior> rooms) {
    ExpectRooms(site.plan, rooms);
    for (const Room& room : site.plan.rooms) {
        if (room.building != house.id) continue;
        const Interior& interior = InteriorOf(rooms, room.id);
        if (!interior.furnish) continue;
        In in(site, house, room);
        interior.furnish(in);
    }
}

// The house comes by value because its first part's height may be changed below, and the plan must
// stay as it is.
void Raise(Site& site, House h) {
    const Premises& own = PremisesOf(h.id);
    // Eaves count from the ground: ground 2 and eaves 3 put the top at 5. Zero keeps the planned
    // height.
    if (own.eaves) h.parts[0].y1 = h.ground + own.eaves;
    Chance dice(h.dice);
    const Look look = LookOf(h, dice);
    Frame frame(site, h, look, own.rooms);
    if (own.hasWalls) frame.Build();
    if (const Front front = FrontOf(h, own)) {
        Outside out(site, h, look, dice);
        front(out);
        out.Finish();
    }
    Furnish(site, h, own.rooms);
    frame.HangCurtains();
}

} // namespace

void HouseJobs(const World& world, std::vector<Job>& jobs) {
    // The job holds a reference into the plan, so `world` and its list of houses must stay in
    // place until the jobs have run.
    for (const House& house : world.plan.houses)
        jobs.push_back([&house](Site& site) { Raise(site, house); });
}

} // namespace art::town
