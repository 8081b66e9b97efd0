#include "world/effects/EffectPool.h"

#include "engine/Game.h"
#include "engine/objects/World.h"

Object& EffectPool::Take(const Object& original, int limit) {
    const bool grows = copies_.empty() || std::ssize(copies_) < limit;
    Ref<Object>& copy = grows ? copies_.emplace_back() : copies_[next_++ % copies_.size()];
    // A mark ends with whoever wears it.
    if (!copy || copy->IsEnding()) copy = Game::Instance().world.Copy(original);
    return *copy;
}
