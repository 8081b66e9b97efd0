#include "engine/objects/Activation.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/time/Calls.h"
#include "engine/time/Routines.h"

namespace {

using Components = std::vector<Ref<Component>>;

Components Gathered(Object& object) {
    Components all;
    object.ForEach([&](Object& o) {
        for (const auto& component : o.Components()) all.emplace_back(*component);
    });
    return all;
}

} // namespace

bool Activation::ShouldBeActive(const Object& object) {
    if (!object.isOwnActive_) return false;
    return object.parent_ ? object.parent_->isActive_ : object.scene_ && object.scene_->IsLive();
}

void Activation::RefreshAll(const std::vector<Ref<Object>>& objects) {
    Components changed;
    const auto visit = [&](const auto& self, Object& o) -> void {
        const bool active = ShouldBeActive(o);
        if (active == o.isActive_) return; // and so is everything below
        o.isActive_ = active;
        for (const auto& component : o.components_) changed.emplace_back(*component);
        for (const auto& child : o.children_) self(self, *child);
    };
    for (const auto& object : objects) visit(visit, *object);
    for (const auto& component : changed)
        if (component && component->object->isActive_) Create(*component);
    for (const auto& component : changed)
        if (component) SwitchTo(*component, component->isEnabled_ && component->object->isActive_);
}

void Activation::Create(Component& component) {
    if (component.isCreated_) return;
    component.isCreated_ = true;
    component.serial_ = ++Game::Instance().world.lastSerial_;
    World::Guarded(component, "Created", [&] { component.Created(); });
}

void Activation::Attached(Component& component) {
    if (!component.object->isActive_) return;
    const Ref<Component> self = component;
    Create(component);
    if (self) SwitchTo(component, component.isEnabled_ && component.object->isActive_);
}

void Activation::SwitchTo(Component& component, bool running) {
    if (component.isRunning_ == running || !component.isCreated_) return;
    component.isRunning_ = running;
    Game& game = Game::Instance();
    if (running) {
        game.world.Begin(component);
        World::Guarded(component, "Enabled", [&] { component.Enabled(); });
    } else {
        game.world.Leave(component);
        if (!component.object->isActive_) game.routines.EndAll(component.id());
        World::Guarded(component, "Disabled", [&] { component.Disabled(); });
    }
}

void Activation::Finish(Component& component) {
    Game& game = Game::Instance();
    const Ref<Component> self = component;
    SwitchTo(component, false);
    if (!self) return;
    if (component.isCreated_)
        World::Guarded(component, "Destroyed", [&] { component.Destroyed(); });
    game.calls.CancelAll(component.id());
    game.routines.EndAll(component.id());
}

void Activation::Finish(Object& object) {
    object.isEnding_ = true;
    const Components all = Gathered(object);
    object.ForEach([](Object& o) { o.isActive_ = false; });
    for (const auto& component : all)
        if (component) SwitchTo(*component, false);
    for (const auto& component : all)
        if (component) Finish(*component);
}
