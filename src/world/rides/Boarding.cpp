#include "world/rides/Boarding.h"

#include "actions/PlayersAbility.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"

#include <algorithm>

void Boarding::TriggerStay(Collider& other) {
    if (auto* sit = PlayersAbility<Sit>(other)) Offer(*sit, NearestTo(sit->object->Position()));
}

// Also to whoever is no longer played.
void Boarding::TriggerExit(Collider& other) {
    if (auto* sit = other.object->Get<Sit>()) Offer(*sit, nullptr);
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
