/*
 * Prepares the wedding in the chapel: places for the couple and the guests, the music and
 * candlelight, and the bell. The festive things are built at once but switched off, and
 * ChapelEventManager gets hold of them as one object. Seats and bell are looked up in the site, so
 * they must be there before this runs.
 */
#include "actions/SitObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"
#include "events/wedding/ChapelBellFallTriger.h"
#include "events/wedding/ChapelEventManager.h"
#include "kit/Layers.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "world/sound/PlaceMusic.h"

namespace {

constexpr float kBellWeighs = 60; // kilograms
constexpr const char* kChapel = "chapel_in";
constexpr Vec3 kOrgan{4.6f, 1.38f, 1.44f};
constexpr Vec3 kCandles[] = {{4.6f, 2.88f, 4.44f}, {4.6f, 2.88f, 12.44f}};

// Turns the bell into a body on a hinge and gives that hinge to its trigger as Hook, which is why
// the joint is added before the trigger.
ChapelBellFallTriger& HangBell(Object& bell) {
    bell.SetLayer(Layer::LooseProp);
    bell.Add<BoxCollider>([](BoxCollider& shape) {
        // Runs from 0.09 to 1.15 below the bell's origin, so the bell hangs under its hook.
        shape.Center = {0, -0.62f, 0};
        shape.Size = {0.84f, 1.06f, 0.84f};
    });
    bell.Add<RigidBody>([](RigidBody& body) {
        body.SetMass(kBellWeighs);
        body.SetDrag(0.05f, 0.4f);
    });
    HingeJoint& hook = bell.Add<HingeJoint>([](HingeJoint& joint) {
        joint.HasLimits = true;
        // Lets the bell swing 75 to either side and no further.
        joint.Lowest = -75;
        joint.Highest = 75;
    });
    return bell.Add<ChapelBellFallTriger>([&](ChapelBellFallTriger& its) {
        its.Hook = hook;
        its.SetDamageSound({"ChapelBell"});
    });
}

// Finds the seat nearest to a point; of two equally near, the first wins. The site must have at
// least one seat, since the result is dereferenced.
SitObject& SeatAt(const TownSite& site, const Object& point) {
    const auto seats = site.seats.GetAllBelow<SitObject>(Among::All);
    return **std::ranges::min_element(seats, {}, [&](const SitObject* seat) {
        return Distance(seat->object->Position(), point.Position());
    });
}

// Pairs each point of a row with its nearest seat, keeping the row's order. Each is judged on its
// own, so a point belongs close to the seat it means.
std::vector<ChapelEventManager::Place> PlacesAt(const TownSite& site, const char* row) {
    std::vector<ChapelEventManager::Place> places;
    for (const Ref<Object>& at : site.Points(row)) places.push_back({*at, SeatAt(site, *at)});
    return places;
}

void AddFestive(Object& festive, const TownSite& site) {
    // Organ and candles are given in the chapel's own measure, and site.In turns that into places
    // in the town.
    festive.AddChild("Organ", site.In(kChapel, kOrgan)).Add<PlaceMusic>([](PlaceMusic& music) {
        music.Clip = "WeddingMarch";
        music.Reach = 35;
    });
    for (const Vec3 at : kCandles)
        Shine(festive.AddChild("Candles", site.In(kChapel, at)), 0xffd8a0, 3, 12);
}

} // namespace

void FitWedding(const TownSite& site) {
    Object& wedding = site.town.AddChild("Wedding");
    Object& festive = wedding.AddChild("Festive");
    // Organ and lights hang below this object, so they are switched together and start off.
    festive.SetActive(false);
    AddFestive(festive, site);
    wedding.Add<ChapelEventManager>([&](ChapelEventManager& its) {
        its.Corner = site.In("chapel");
        its.PosMuko = site.Point("ChapelEventManager.couple[0]");
        its.PosYome = site.Point("ChapelEventManager.couple[1]");
        its.PosMan = PlacesAt(site, "ChapelEventManager.PosMan");
        its.PosWoman = PlacesAt(site, "ChapelEventManager.PosWoman");
        its.Festive = festive;
        // The bell is a mover that the site already has; here it only gets its weight, hinge and
        // trigger.
        its.Bell = HangBell(site.Mover("Chapel bell"));
    });
}
