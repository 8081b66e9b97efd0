#include "kit/characters/items/Projectile.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/services/ObjectPool.h"

namespace {

constexpr uint32_t kPeople = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy);
constexpr float kStaysOnPeople = 5, kStaysInThings = 20; // seconds
constexpr HumanBone kTrunk[] = {HumanBone::Hips, HumanBone::Chest, HumanBone::Head};
constexpr float kTrunkRadius = 0.12f; // of an adult

// The part of the trunk at that height.
Object* BoneAt(const Object& person, Vec3 point) {
    const auto* animator = person.GetBelow<Animator>();
    Object* nearest = nullptr;
    for (const HumanBone part : kTrunk) {
        Object* bone = animator ? animator->Bone(part) : nullptr;
        const auto off = [&](const Object& its) { return std::abs(its.Position().y - point.y); };
        if (bone && (!nearest || off(*bone) < off(*nearest))) nearest = bone;
    }
    return nearest;
}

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
    shot->Cancel(&Projectile::End);
    shot->After(shot->m_Lifespan, &Projectile::End);
    shot->Launched();
    return shot;
}

void Projectile::Steer(Vec3& velocity, float seconds) { velocity.y -= Gravity * seconds; }

void Projectile::Step() {
    if (!isFlying_) return;
    const Game& game = Game::Instance();
    const float seconds = game.time.StepSeconds;
    Steer(velocity_, seconds);
    const Vec3 from = object->Position(), way = velocity_ * seconds;
    const auto hit =
        game.physics.Raycast(from, way, Length(way), {.mask = Layers, .ignore = originator_.Get()});
    object->SetPose(hit ? hit->point : from + way, Facing(velocity_));
    if (hit) Collide(originator_.Get(), hit->collider->object.Get(), hit->point, hit->normal, true);
}

void Projectile::Collide(Object* originator, Object* hit, Vec3 point, Vec3 normal, bool destroy) {
    isFlying_ = false;
    Destructable::Collide(originator, hit, point, normal, destroy);
    if (!Sticks || !hit) return End();
    StickTo(*hit, point);
}

void Projectile::StickTo(Object& hit, Vec3 point) {
    const bool isPerson = kPeople >> hit.Layer() & 1;
    Cancel(&Projectile::End);
    After(isPerson ? kStaysOnPeople : kStaysInThings, &Projectile::End);
    Object* bone = isPerson ? BoneAt(hit, point) : nullptr;
    if (bone) { // people are slimmer than what is hit: there it would hang in the air
        const Vec3 middle = bone->Position(), side = Level(point - middle);
        const float most = kTrunkRadius * hit.WorldScale().y;
        if (Length(side) > most) object->SetPosition(point - side + Normalize(side) * most);
    }
    object->SetParent(bone ? bone : &hit);
}

bool Projectile::MayHurt(const Object* originator, const Object& hit) const {
    return FriendlyFire || !originator || originator->Layer() != hit.Layer();
}

void Projectile::End() {
    isFlying_ = false;
    ObjectPool::Return(*object);
}
