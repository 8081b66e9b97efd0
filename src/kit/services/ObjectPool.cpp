/*
 * Keeps returned copies switched off in a list on their original, and makes a new copy only when
 * none is left there. A copy finds its way back through home_, which Take sets once.
 */
#include "kit/services/ObjectPool.h"

#include "engine/Game.h"
#include "engine/objects/World.h"

ObjectPool& ObjectPool::Of(Object& original) {
    auto* pool = original.Get<ObjectPool>();
    return pool ? *pool : original.Add<ObjectPool>();
}

Object* ObjectPool::TakeResting() {
    while (!resting_.empty()) {
        const Ref<Object> last = resting_.back();
        resting_.pop_back();
        // A reference whose object has ended is empty; it is dropped and the next one tried.
        if (last) return last.Get();
    }
    return nullptr;
}

Object& ObjectPool::Take(Object& original, Vec3 position, Quat rotation) {
    ObjectPool& pool = Of(original);
    Object* copy = pool.TakeResting();
    if (!copy) {
        copy = &Game::Instance().world.Copy(original, {.position = position, .rotation = rotation});
        // The copy has a pool component of its own because Of gave the original one before it was
        // copied.
        copy->Get<ObjectPool>()->home_ = pool;
    }
    copy->SetPose(position, rotation);
    copy->SetLocalScale(original.LocalScale());
    copy->SetActive(true);
    return *copy;
}

void ObjectPool::Return(Object& copy) {
    const auto* own = copy.Get<ObjectPool>();
    ObjectPool* home = own ? own->home_.Get() : nullptr;
    if (!home) return copy.Destroy();
    // A second return must not list the copy twice, or two takers would share it.
    if (std::ranges::find(home->resting_, &copy, &Ref<Object>::Get) != home->resting_.end()) return;
    copy.SetActive(false);
    copy.SetParent(nullptr);
    home->resting_.push_back(copy);
}

void ObjectPool::Delete(Object& original) {
    auto* pool = original.Get<ObjectPool>();
    if (!pool) return;
    while (Object* copy = pool->TakeResting()) copy->Destroy();
    pool->Destroy();
}
