/*
 * Runs a shot from its launch to its return to the pool. Launch takes a pooled object and sets up
 * its flight; Frame then steers it, searches the way ahead and moves it to the hit or to the end
 * of the way. A hit goes to Collide, which stops the flight and either leaves the shot stuck for a
 * while or ends it. End is reached by timer or by collision.
 */
#include "kit/characters/items/Projectile.h"

#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/BodySurface.h"
#include "kit/characters/items/Impact.h"
#include "kit/services/ObjectPool.h"

namespace {

constexpr uint32_t kPeople = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy);
constexpr float kStays = 20, kStaysOnPeople = 5; // seconds

bool IsFoe(const Object& who) { return who.tag == "Enemy"; }

} // namespace

Projectile* Projectile::Launch(const std::string& path, Vec3 from, Vec3 velocity,
                               Object* originator) {
    Object* original = Game::Instance().resources.Find(path);
    if (!original) return nullptr;
    auto* shot = ObjectPool::Take(*original, from, Facing(velocity)).Get<Projectile>();
    if (!shot) return nullptr;
    shot->velocity_ = velocity;
    shot->originator_ = originator;
    shot->isFlying_ = true;
    shot->Strength = 1;
    // An End left over from an earlier flight of this pooled object would cut the new one short.
    shot->Cancel(&Projectile::End);
    shot->After(shot->m_Lifespan, &Projectile::End);
    shot->Launched();
    return shot;
}

void Projectile::Steer(Vec3& velocity, float seconds) { velocity.y -= Gravity * seconds; }

void Projectile::Frame() {
    const float seconds = Game::Instance().time.Delta;
    if (!isFlying_ || seconds == 0) return;
    // With Gravity 10, a frame of 0.1 s takes y from 0 to -1 and the shot falls 0.05 m; two frames
    // of 0.05 s come to the same.
    const Vec3 before = velocity_;
    Steer(velocity_, seconds);
    // With the speed of its middle it takes the same way however often it is drawn.
    const Vec3 from = object->Position(), way = (before + velocity_) * (seconds / 2);
    const auto hit =
        FirstInWay(from, way, Length(way), {.mask = Layers, .ignore = originator_.Get()});
    object->SetPose(hit ? hit->point : from + way, Facing(velocity_));
    if (hit) Collide(originator_.Get(), hit->collider->object.Get(), hit->point, hit->normal, true);
}

void Projectile::Collide(Object* originator, Object* hit, Vec3 point, Vec3 normal, bool destroy) {
    isFlying_ = false;
    Destructable::Collide(originator, hit, point, normal, destroy);
    if (!Sticks || !hit || !StickTo(*hit)) End();
}

// Things take it in, and people have it on their clothes.
bool Projectile::StickTo(Object& hit) {
    const bool isPerson = kPeople >> hit.Layer() & 1;
    const auto place = isPerson ? OnBody(hit, object->Position(), velocity_) : std::nullopt;
    if (isPerson && !place) return false;
    if (place) object->SetPosition(place->point);
    object->SetParent(place ? &place->bone : &hit);
    // Drops the End set at launch, so that the time it stays counts from the hit.
    Cancel(&Projectile::End);
    After(isPerson ? kStaysOnPeople : kStays, &Projectile::End);
    return true;
}

bool Projectile::MayHurt(const Object* originator, const Object& hit) const {
    // On the same layer, only a target with Health and a different answer from IsFoe may be hurt;
    // without an originator there is no side to spare.
    if (FriendlyFire || !originator || originator->Layer() != hit.Layer()) return true;
    const auto* health = hit.GetAbove<Health>();
    return health && IsFoe(*health->object) != IsFoe(*originator);
}

void Projectile::End() {
    isFlying_ = false;
    ObjectPool::Return(*object);
}
