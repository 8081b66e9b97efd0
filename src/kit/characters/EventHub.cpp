/*
 * Keeps the handlers of one object's named events and calls them in the order of registration. The
 * hub is made by the first Register; Execute and Unregister do without one. Run hands each handler
 * the same untyped arguments, which the wrapper made in Register turns back into the event's
 * types.
 */
#include "kit/characters/EventHub.h"

#include "engine/objects/World.h"
#include "kit/characters/Events.h"

namespace {

NamedCall Raises(const Event<>& event) {
    return {event.name,
            [event](Component& hub, const std::string&) { EventHub::Execute(*hub.object, event); }};
}

} // namespace

const std::vector<NamedCall> EventHub::kCalls = {
    Raises(events::OnAnimatorStartJump),   Raises(events::OnAnimatorLand),
    Raises(events::OnAnimatorStartFly),    Raises(events::OnAnimatorSwimStop),
    Raises(events::OnAnimatorDiveStarted), Raises(events::OnAnimatorMounted),
    Raises(events::OnAnimatorDismounted),  Raises(events::OnAnimatorDamageVisualizationComplete),
};

EventHub& EventHub::Of(Object& object) {
    auto* hub = object.Get<EventHub>();
    return hub ? *hub : object.Add<EventHub>();
}

void EventHub::Add(std::string_view event, Handler handler) {
    // Removing first keeps a function from being called twice; registering again moves it to the
    // end.
    Remove(event, *handler.listener, handler.function);
    handlers_[std::string(event)].push_back(std::move(handler));
}

void EventHub::Remove(std::string_view event, const Component& listener, const CallKey& function) {
    const auto found = handlers_.find(event);
    if (found == handlers_.end()) return;
    // Handlers whose listener is gone are swept out as well, but for this event only.
    std::erase_if(found->second, [&](const Handler& each) {
        return !each.listener || (each.listener == &listener && each.function == function);
    });
}

void EventHub::Run(std::string_view event, void* args) {
    const auto found = handlers_.find(event);
    if (found == handlers_.end()) return;
    // Handlers may change the list, so a copy is walked: one added meanwhile waits for the next
    // run, one removed meanwhile is still called in this one.
    const std::vector<Handler> now = found->second;
    for (const Handler& each : now)
        if (Component* listener = each.listener.Get())
            World::Guarded(*listener, event.data(), [&] { each.run(*listener, args); });
}
