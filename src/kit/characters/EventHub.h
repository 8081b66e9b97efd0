// Named events of one object, such as "OnDeath". Handlers are functions of components; they are
// reached while their component is disabled, too.
//   EventHub::Register(*object, events::OnDeath, *this, &Gravedigger::Dig);
//   EventHub::Execute(*object, events::OnDeath);
#pragma once

#include "engine/objects/Object.h"

#include <functional>
#include <map>
#include <tuple>

template <class... Args> struct Event { std::string_view name; };

class EventHub : public ComponentOf<EventHub> {
public:
    EventHub() = default;
    EventHub(const EventHub& other) : ComponentOf(other) {} // who was copied registers anew

    // The same function of the same listener counts once.
    template <class T, class... Args>
    static void Register(Object& object, const Event<Args...>& event, T& listener,
                         void (T::*handler)(Args...)) {
        Of(object).Add(event.name,
                       {listener, CallKey(handler), [handler](Component& to, void* args) {
                            std::apply(
                                [&](auto&... each) { (static_cast<T&>(to).*handler)(each...); },
                                *static_cast<std::tuple<Args...>*>(args));
                        }});
    }
    template <class T, class... Args>
    static void Unregister(Object& object, const Event<Args...>& event, T& listener,
                           void (T::*handler)(Args...)) {
        if (auto* hub = object.Get<EventHub>()) hub->Remove(event.name, listener, CallKey(handler));
    }
    // Handlers may register and unregister meanwhile.
    template <class... Args>
    static void Execute(Object& object, const Event<Args...>& event,
                        std::type_identity_t<Args>... args) {
        auto* hub = object.Get<EventHub>();
        if (!hub) return;
        std::tuple<Args...> all{args...};
        hub->Run(event.name, &all);
    }

    // Events that clips raise.
    static const std::vector<NamedCall> kCalls;

private:
    struct Handler {
        Ref<Component> listener;
        CallKey function;
        std::function<void(Component&, void*)> run;
    };
    static EventHub& Of(Object& object);
    void Add(std::string_view event, Handler handler);
    void Remove(std::string_view event, const Component& listener, const CallKey& function);
    void Run(std::string_view event, void* args);

    std::map<std::string, std::vector<Handler>, std::less<>> handlers_;
};
