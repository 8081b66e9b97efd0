/*
 * Keeps the player's Sit pointed at the nearest seat that can be sat on while the player stays on
 * this ground, and at none when that seat is out of Reach or the player leaves. If the seat is far
 * off, a message is repeated instead.
 */
#include "world/rides/Boarding.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "persistence/texts/Localize.h"

#include <algorithm>
#include <limits>

namespace {

constexpr float kAway = 12, kTold = 3; // metres, seconds

} // namespace

void Boarding::Stays(Object& player) {
    auto* sit = player.Get<Sit>();
    if (!sit) return;
    SitObject* nearest = NearestTo(player.Position());
    const float away = nearest ? Distance(nearest->object->Position(), player.Position()) : 0;
    // By default a seat 3 m away is offered, one 8 m away passes in silence, and one 15 m away
    // brings the message.
    Offer(*sit, away < Reach ? nearest : nullptr);
    if (away > kAway && !sit->m_Active) SayThatItComes();
}

void Boarding::Left(Object& player) {
    if (auto* sit = player.Get<Sit>()) Offer(*sit, nullptr);
}

SitObject* Boarding::NearestTo(Vec3 point) const {
    SitObject* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    for (const Ref<SitObject>& seat : Seats) {
        const float way = Distance(seat->object->Position(), point);
        // A seat that cannot be sat on must not lower the bound, or it would hide a free one
        // farther off.
        if (way >= least || !seat->CanSit()) continue;
        nearest = seat.Get();
        least = way;
    }
    return nearest;
}

// For as long as somebody waits.
void Boarding::SayThatItComes() {
    const double now = Game::Instance().time.Now;
    if (now < saysAgain_) return;
    saysAgain_ = now + kTold;
    System().messages->MessageAdd(Localize::FindKey("ride.comes"), kTold);
}

// What somebody else has offered stands.
void Boarding::Offer(Sit& sit, SitObject* seat) const {
    const Ref<SitObject>& offered = sit.m_SitEventObject;
    const bool isOurs = std::ranges::find(Seats, offered) != Seats.end();
    // An empty place may be filled, and an offer out of Seats may be changed or withdrawn, but
    // nothing is touched once the player sits.
    if (!sit.m_Active && (offered ? isOurs : seat != nullptr)) sit.SetSitObject(seat);
}
