#include "world/rides/Boarding.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"

#include <algorithm>

void Boarding::Stays(Object& player) {
    if (auto* sit = player.Get<Sit>()) Offer(*sit, NearestTo(player.Position()));
}

void Boarding::Left(Object& player) {
    if (auto* sit = player.Get<Sit>()) Offer(*sit, nullptr);
}

SitObject* Boarding::NearestTo(Vec3 point) const {
    SitObject* nearest = nullptr;
    float least = Reach;
    for (const Ref<SitObject>& seat : Seats) {
        const float way = Distance(seat->object->Position(), point);
        if (way >= least || !seat->CanSit()) continue;
        nearest = seat.Get();
        least = way;
    }
    return nearest;
}

// What somebody else has offered stands.
void Boarding::Offer(Sit& sit, SitObject* seat) const {
    const Ref<SitObject>& offered = sit.m_SitEventObject;
    const bool isOurs = std::ranges::find(Seats, offered) != Seats.end();
    if (!sit.m_Active && (offered ? isOurs : seat != nullptr)) sit.SetSitObject(seat);
}
