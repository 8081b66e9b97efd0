/*
 * Makes effects in the scene by kind. Hits go to a bare position through the table kHits and a
 * pool for each kind. The overload for objects looks for a CharacterStatus and goes on to
 * MakeOnCharacter or MakeOnThing, which know different kinds but share the sleep mark and the
 * charm. Their result is null for an unknown kind, but also for several effects that were made,
 * such as those two, so null does not mean that nothing appeared.
 */
#include "world/effects/ParticleManager.h"

#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/ParticleSystem.h"
#include "persistence/settings/SettingManager.h"
#include "world/effects/EffectAnime.h"
#include "world/effects/FaceEffects.h"
#include "world/effects/HeadMarks.h"
#include "world/effects/ParticleRemoverOnActiveFalse.h"

namespace {

using M = ParticleManager;
using Ptype = M::Ptype;

constexpr Vec3 kChest{0, 1 / 3.f, 0};

// Holds member pointers, so that the table can be constant while original, pool and limit are read
// from the manager at each hit. A limit lowered in Created therefore counts.
struct Hit {
    Ptype type;
    Ref<Object> M::*original;
    EffectPool M::*pool;
    int M::*limit;
};
constexpr Hit kHits[] = {
    {Ptype::AttackSpark, &M::AttackSpark, &M::Pool_AttackSpark1, &M::Max},
    {Ptype::SparkSmoke1, &M::SparkSmoke1, &M::Pool_SparkSmoke1, &M::MaxSparkSmoke1},
    {Ptype::Decal, &M::Decal, &M::Pool_Decal, &M::MaxDecal},
    {Ptype::DecalSyuriken, &M::DecalSyuriken, &M::Pool_DecalSyuriken, &M::MaxDecal},
    {Ptype::Dust, &M::Dust, &M::Pool_Dust, &M::MaxDust},
    {Ptype::Smoke, &M::Smoke, &M::Pool_Smoke, &M::MaxSmoke},
};
constexpr Hit kGentleHit{Ptype::AttackSpark, &M::AttackSparkStar, &M::Pool_AttackSparkStar,
                         &M::Max};

// An AttackSpark turns into the star version when FunnyMode is on or Violence is off, before the
// table is asked. Null means the kind is no hit.
const Hit* FindHit(Ptype type) {
    const Settings& chosen = SettingManager::Chosen();
    if (type == Ptype::AttackSpark && (chosen.FunnyMode || !chosen.Violence)) return &kGentleHit;
    const Hit* hit = std::ranges::find(kHits, type, &Hit::type);
    return hit == std::end(kHits) ? nullptr : hit;
}

// Puts the effect at the parent's origin with no turn of its own, but leaves its scale alone. A
// copy from a pool may be inactive, so it is switched on last, in its new place.
Object& Hang(Object& effect, Object& on) {
    effect.SetParent(&on, Keep::Local);
    effect.SetLocalPose({}, {});
    effect.SetActive(true);
    return effect;
}

Object& CopyInto(Object& parent, const Object& original) {
    return Hang(Game::Instance().world.Copy(original), parent);
}

// No parent is given, so the effect stays where it was made when its object moves on.
Object& CopyAtChest(const Object& of, const Object& original) {
    return Game::Instance().world.Copy(original, {.position = of.Position() + kChest});
}

} // namespace

void ParticleManager::Created() {
    if (SettingManager::Chosen().MemorySave) MaxSparkSmoke1 = 10;
}

void ParticleManager::MakeParticle(Vec3 Pos, Quat qua, Ptype type) {
    const Hit* hit = FindHit(type);
    if (!hit) return;
    Object& effect = (this->*hit->pool).Take(*(this->*hit->original), this->*hit->limit);
    effect.SetActive(false); // what still flies from its last hit ends
    effect.SetPose(Pos, qua);
    effect.SetActive(true);
}

// AutoResize has no effect on characters; for things it matters only to the two kinds of steam.
Object* ParticleManager::MakeParticle(Object& chara, Ptype type, bool RemoverFlag,
                                      bool AutoResize) {
    auto* status = chara.Get<CharacterStatus>();
    return status ? MakeOnCharacter(*status, type, RemoverFlag)
                  : MakeOnThing(chara, type, RemoverFlag, AutoResize);
}

Object* ParticleManager::MakeOnCharacter(CharacterStatus& who, Ptype type, bool RemoverFlag) {
    switch (type) {
    case Ptype::ZZZ:
        if (Object* head = HeadOf(who)) PutSleepMark(*head, RemoverFlag);
        return nullptr;
    case Ptype::Blush:
    case Ptype::ShadowFace:
    case Ptype::Sweat:
    case Ptype::Tears:
    case Ptype::Tongue:
        MakeFaceEffect(who, type);
        return nullptr;
    case Ptype::Charm:
        StartCharm(*who.object);
        return nullptr;
    case Ptype::SphereRe2:
        return &CopyAtChest(*who.object, *SphereEffectReverseShort);
    case Ptype::SphereRe3:
        return &CopyAtChest(*who.object, *SphereEffectReverse);
    default:
        return nullptr;
    }
}

Object* ParticleManager::MakeOnThing(Object& thing, Ptype type, bool RemoverFlag, bool AutoResize) {
    switch (type) {
    case Ptype::Fun:
        Hang(Pool_Fun.Take(*Fun, Max), thing);
        return nullptr;
    case Ptype::ZZZ:
        PutSleepMark(thing, RemoverFlag);
        return nullptr;
    case Ptype::Fire:
    case Ptype::CarSmoke:
        return &CopyInto(thing, type == Ptype::Fire ? *Fire : *CarSmoke);
    case Ptype::Yuge:
    case Ptype::YugeFuro: {
        Object& steam = CopyInto(thing, type == Ptype::Yuge ? *Yuge : *YugeFuro);
        if (AutoResize) steam.SetLocalScale(thing.LocalScale());
        return &steam;
    }
    case Ptype::Charm:
        StartCharm(thing);
        return nullptr;
    case Ptype::Sphere1:
    case Ptype::SphereRe3:
        return &CopyAtChest(thing, type == Ptype::Sphere1 ? *SphereEffect : *SphereEffectReverse);
    case Ptype::Explosive: {
        Object& sphere = CopyAtChest(thing, *SphereEffect);
        // Copied at the chest first and attached after, so that it starts from there and then
        // follows the thing.
        sphere.SetParent(&thing);
        sphere.SetLocalScale(1);
        return nullptr;
    }
    default:
        return nullptr;
    }
}

// Without RemoverFlag the remover is destroyed for good, so a mark that the pool hands out again
// can lack one.
void ParticleManager::PutSleepMark(Object& on, bool RemoverFlag) {
    auto* remover = Hang(Pool_ZZZ.Take(*ZZZ, Max), on).Get<ParticleRemoverOnActiveFalse>();
    if (!remover) return;
    if (RemoverFlag)
        remover->CancelAll(); // it may have been about to leave its last wearer
    else
        remover->Destroy();
}

// The copy is not kept here: EffectAnime hangs it on the object and destroys it at the top.
void ParticleManager::StartCharm(Object& on) {
    Game::Instance().world.Copy(*EffectCharm).Get<EffectAnime>()->StartAnime(on);
}
