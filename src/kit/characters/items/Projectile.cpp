#include "kit/characters/items/Projectile.h"

#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/services/ObjectPool.h"

namespace {

constexpr uint32_t kPeople = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy);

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
    shot->Cancel(&Projectile::End);
    shot->After(shot->m_Lifespan, &Projectile::End);
    return shot;
}

void Projectile::Step() {
    if (!isFlying_) return;
    const Game& game = Game::Instance();
    const float seconds = game.time.StepSeconds;
    velocity_.y -= Gravity * seconds;
    const Vec3 from = object->Position(), way = velocity_ * seconds;
    const auto hit =
        game.physics.Raycast(from, way, Length(way), {.mask = Layers, .ignore = originator_.Get()});
    object->SetPose(hit ? hit->point : from + way, Facing(velocity_));
    if (hit) Collide(originator_.Get(), hit->collider->object.Get(), hit->point, hit->normal, true);
}

void Projectile::Collide(Object* originator, Object* hit, Vec3 point, Vec3 normal, bool destroy) {
    isFlying_ = false;
    Destructable::Collide(originator, hit, point, normal, destroy);
    // People are slimmer than what is hit: there it would hang in the air.
    if (!Sticks || !hit || kPeople >> hit->Layer() & 1) return End();
    object->SetParent(hit);
}

bool Projectile::MayHurt(const Object* originator, const Object& hit) const {
    return FriendlyFire || !originator || originator->Layer() != hit.Layer();
}

void Projectile::End() {
    isFlying_ = false;
    ObjectPool::Return(*object);
}
