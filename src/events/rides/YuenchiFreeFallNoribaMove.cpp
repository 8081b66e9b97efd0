/*
 * Turns the numbers that the tower's motion sends, by the names in kCalls, into a gate that opens
 * and shuts and a platform that hurts while it falls.
 */
#include "events/rides/YuenchiFreeFallNoribaMove.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "vehicles/ramming/CarAttack.h"

namespace {

constexpr float kOpen = 78, kSpeed = 80; // degrees, and that a second

} // namespace

const std::vector<NamedCall> YuenchiFreeFallNoribaMove::kCalls = {
    {"AttackSwitch", &YuenchiFreeFallNoribaMove::AttackSwitch},
    {"NoribaClose", &YuenchiFreeFallNoribaMove::NoribaClose}};

void YuenchiFreeFallNoribaMove::Created() {
    m_CarAttack = object->GetBelow<CarAttack>(Among::All);
    // It starts harmless, with KeepOut on.
    AttackSwitch(0);
}

void YuenchiFreeFallNoribaMove::AttackSwitch(int bl) {
    const bool isFalling = bl == 1;
    if (m_CarAttack) m_CarAttack->AttackSwitch(isFalling, isFalling);
    if (KeepOut) KeepOut->SetActive(!isFalling);
}

void YuenchiFreeFallNoribaMove::NoribaClose(int bl) {
    if (bl != 0 && bl != 1) return;
    wanted_ = bl == 1 ? kOpen : 0;
    // The colliders change at once, while the bar needs 78 / 80, nearly one second, to follow in
    // Frame. Numbers other than 0 and 1 leave the gate as it is.
    for (Collider* bar : NoribaA->GetAll<Collider>()) bar->SetEnabled(bl == 0);
}

void YuenchiFreeFallNoribaMove::Frame() {
    if (turned_ == wanted_) return;
    turned_ = Approach(turned_, wanted_, kSpeed * Game::Instance().time.Delta);
    NoribaA->Child("Bar")->SetLocalAngles({0, 0, turned_});
}
