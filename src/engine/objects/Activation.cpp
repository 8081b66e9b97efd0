/*
 * Brings components through Created, Enabled, Disabled and Destroyed as their objects switch on,
 * off or end. The flags of a whole tree are set before the first callback runs, and the components
 * are collected as Refs beforehand, because a callback may destroy or move what is still to come.
 * Each pass therefore checks the Ref and reads the flags anew.
 */
#include "engine/objects/Activation.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/time/Calls.h"
#include "engine/time/Routines.h"

#include <algorithm>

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

// Reads the parent's flag as it stands, so a parent has to be brought up to date before its
// children.
bool Activation::ShouldBeActive(const Object& object) {
    if (!object.isOwnActive_ || object.isEnding_) return false;
    return object.parent_ ? object.parent_->isActive_ : object.scene_ && object.scene_->IsLive();
}

void Activation::RefreshAll(const std::vector<Ref<Object>>& objects) {
    Components changed;
    const auto visit = [&](const auto& self, Object& o) -> void {
        const bool active = ShouldBeActive(o);
        if (active == o.isActive_) return; // and so is everything below
        o.isActive_ = active;
        Game::Instance().world.ListMoved(o); // nobody was told of it in between
        for (const auto& component : o.components_) changed.emplace_back(*component);
        for (const auto& child : o.children_) self(self, *child);
    };
    for (const auto& object : objects) visit(visit, *object);
    // Equal orders stay as the tree gave them: 0, -1, 0 becomes -1, then the first 0, then the
    // second.
    std::ranges::stable_sort(changed, {}, [](const auto& c) { return c->Class().order; });
    // A pass of its own, so that Created has run for all that are still active before the first of
    // them gets Enabled below.
    for (const auto& component : changed)
        if (component && component->object->isActive_) Create(*component);
    for (const auto& component : changed) {
        if (!component) continue;
        const bool isActive = component->object->isActive_;
        if (!isActive) Game::Instance().routines.EndAll(component.id());
        SwitchTo(*component, component->isEnabled_ && isActive);
    }
}

void Activation::Create(Component& component) {
    if (component.isCreated_) return;
    // Set before the callback, so that Created cannot run twice if it leads back here.
    component.isCreated_ = true;
    component.serial_ = ++Game::Instance().world.lastSerial_;
    World::Guarded(component, "Created", [&] { component.Created(); });
}

void Activation::Attached(Component& component) {
    if (!component.object->isActive_) return;
    const Ref<Component> self = component;
    Create(component);
    // Created may have destroyed the component, or switched it or its object off, so both are read
    // only now.
    if (self) SwitchTo(component, component.isEnabled_ && component.object->isActive_);
}

void Activation::SwitchTo(Component& component, bool running) {
    running = running && !component.isEnding_;
    // One not yet created waits: if another's Created enables it early, nothing happens here, and
    // the second pass of RefreshAll switches it on.
    if (component.isRunning_ == running || !component.isCreated_) return;
    component.isRunning_ = running;
    Game& game = Game::Instance();
    if (running) {
        game.world.Begin(component);
        World::Guarded(component, "Enabled", [&] { component.Enabled(); });
    } else {
        game.world.Leave(component);
        World::Guarded(component, "Disabled", [&] { component.Disabled(); });
    }
}

void Activation::Finish(Component& component) {
    if (std::exchange(component.isEnding_, true)) return;
    const Id id = component.id(); // it may already be gone when its last callback returns
    SwitchTo(component, false);
    if (component.isCreated_)
        World::Guarded(component, "Destroyed", [&] { component.Destroyed(); });
    // Comes after the callbacks, so that calls which Disabled or Destroyed have scheduled go too.
    Game::Instance().calls.CancelAll(id);
    Game::Instance().routines.EndAll(id);
}

void Activation::Finish(Object& object) {
    if (std::exchange(object.isEnding_, true)) return;
    const Components all = Gathered(object);
    object.ForEach([](Object& o) { o.isActive_ = false; });
    // What a callback has handed on to somebody else stays.
    const auto isLeaving = [&](const Ref<Component>& one) {
        return one && one->object->IsBelow(object);
    };
    // Everybody is switched off before anybody is told Destroyed; the Finish below then finds them
    // off and does not repeat Disabled.
    for (const auto& component : all)
        if (isLeaving(component)) SwitchTo(*component, false);
    for (const auto& component : all)
        if (isLeaving(component)) Finish(*component);
}
