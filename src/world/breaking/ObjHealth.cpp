/*
 * Takes health only while HealthON is set, but a blow of the player's above 4 strikes the
 * WorldSwitch either way.
 */
#include "world/breaking/ObjHealth.h"

#include "world/switches/WorldSwitch.h"

namespace {

constexpr float kTooWeak = 4;

} // namespace

void ObjHealth::Damage(const Hit& hit) {
    if (HealthON) Health::Damage(hit);
    if (!hit.attacker || hit.attacker->tag != "Player" || hit.amount <= kTooWeak) return;
    if (auto* lever = object->GetBelow<WorldSwitch>()) lever->Strike();
}
