/*
 * Clatter turns hard enough knocks into sounds; TinBell remembers where its tins stood at the
 * start and puts them back there.
 */
#include "scenes/proving/TinPile.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"

namespace {

constexpr float kHeard = 0.08f; // newton seconds
constexpr float kPause = 0.08f; // seconds between two sounds

} // namespace

void Clatter::CollisionEnter(const Collision& collision) {
    Game& game = Game::Instance();
    if (collision.impulse < kHeard || game.time.Now - last_ < kPause) return;
    last_ = game.time.Now;
    // The softest knock that is heard plays at 0.12, and from an impulse of about 0.53 on the
    // volume stays at 0.8.
    game.audio.PlayAt("Tin", collision.point, std::min(collision.impulse * 1.5f, 0.8f));
}

void TinBell::Started() {
    // Kept in the order of Tins, since Interact pairs the two by index.
    for (const Ref<Object>& tin : Tins) places_.push_back({tin->Position(), tin->Rotation()});
}

void TinBell::Interact(Object&) {
    Game::Instance().audio.PlayAt("ShopBell", object->Position());
    for (size_t i = 0; i < Tins.size(); ++i) {
        if (!Tins[i]) continue;
        Tins[i]->SetPose(places_[i].position, places_[i].rotation);
        auto* body = Tins[i]->Get<RigidBody>();
        // Without this a tin caught in mid-fall would keep its motion and leave the pile again.
        body->SetVelocity({});
        body->SetAngularVelocity({});
    }
}

std::optional<Interactable::Place> TinBell::TargetPoint(Object&) {
    return Place{object->ToWorld({0, 0, -0.55f}), object->Rotation()};
}
