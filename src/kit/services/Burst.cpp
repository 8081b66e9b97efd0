/*
 * Works out the whole picture at each frame from the time since it was enabled, so a copy from the
 * pool starts afresh. The children's first places are kept because Frame moves the children
 * themselves.
 */
#include "kit/services/Burst.h"

#include "engine/Game.h"
#include "kit/services/ObjectPool.h"

void Burst::Created() {
    for (const auto& part : object->Children()) places_.push_back(part->LocalPosition());
}

void Burst::Enabled() {
    begun_ = Game::Instance().time.Now;
    Frame();
}

void Burst::Frame() {
    const float age = float(Game::Instance().time.Now - begun_), share = age / Seconds;
    if (share >= 1) return ObjectPool::Return(*object);
    const float size = std::max(Ramp(0, 0.15f, share) * Ramp(1, 0.4f, share), 0.01f);
    if (places_.empty()) return object->SetLocalScale(Vec3{size});
    // Air slows it down.
    const float way = Speed * Seconds * (1 - (1 - share) * (1 - share)) / 2;
    // Added after the change to world space, so parts fall straight down however the burst is
    // turned.
    const Vec3 fall{0, -Gravity * age * age / 2, 0};
    for (size_t i = 0; i < places_.size(); ++i) {
        Object& part = *object->Children()[i];
        const Vec3 from = object->ToWorld(places_[i] + Normalize(places_[i]) * way);
        part.SetPosition(from + fall);
        part.SetLocalScale(Vec3{size * (1 + (Growth - 1) * share)});
    }
}
