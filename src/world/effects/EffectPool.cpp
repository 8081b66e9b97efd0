#include "world/effects/EffectPool.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "world/effects/ParticleKiller.h"

Object& EffectPool::Take(const Object& original, int limit) {
    const bool grows = copies_.empty() || std::ssize(copies_) < limit;
    Ref<Object>& copy = grows ? copies_.emplace_back() : copies_[next_++ % copies_.size()];
    // A mark ends with whoever wears it.
    if (copy && !copy->IsEnding()) return *copy;
    copy = Game::Instance().world.Copy(original);
    if (auto* end = copy->Get<ParticleKiller>()) end->Destroy(); // it is used again instead
    return *copy;
}
