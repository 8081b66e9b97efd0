/*
 * The component's own side of its life and its calls: switching and ending go through Activation,
 * while delayed calls and routines are handed to the game's lists. Calls are filed under the
 * component's id, by which they are also cancelled.
 */
#include "engine/objects/Component.h"

#include "engine/Game.h"
#include "engine/objects/Activation.h"
#include "engine/objects/World.h"
#include "engine/time/Calls.h"
#include "engine/time/Routines.h"

void Component::SetEnabled(bool enabled) {
    // Kept even while the object is inactive; Activation reads it once the object becomes active.
    isEnabled_ = enabled;
    if (object) Activation::SwitchTo(*this, enabled && object->IsActive());
}

void Component::Destroy() {
    if (!object || isEnding_) return;
    Activation::Finish(*this);
    // Asked again, because a callback in Finish may have taken the component off its object.
    if (object) object->Detach(*this);
}

void Component::CancelAll() { Game::Instance().calls.CancelAll(id()); }

RoutineHandle Component::Start(Routine routine) {
    return Game::Instance().routines.Start(*this, std::move(routine));
}

bool Component::CallByName(std::string_view function, const std::string& argument) {
    const NamedCall* call = Class().Find(function);
    // False means only that the class has no such function.
    if (!call) return false;
    World::Guarded(*this, call->name.data(), [&] { call->run(*this, argument); });
    return true;
}

void Component::Schedule(const CallKey& key, Delay delay, std::function<void(Component&)> call) {
    Game::Instance().calls.Add({.target = id(),
                                .key = key,
                                .interval = delay.interval,
                                .isReal = delay.isReal,
                                .run = std::move(call)},
                               delay.wait);
}

void Component::CancelCalls(const CallKey& key) { Game::Instance().calls.Cancel(id(), key); }
bool Component::HasCall(const CallKey& key) const { return Game::Instance().calls.Has(id(), key); }
