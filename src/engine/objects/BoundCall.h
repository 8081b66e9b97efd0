// A function of one component, for somebody else to call later. It reads as none once the component
// has ended, and runs guarded like a callback.
#pragma once

#include "engine/objects/World.h"

template <class... Args> class BoundCall {
public:
    using Act = std::function<void(Component& who, Args...)>;

    BoundCall() = default;
    BoundCall(Component& who, Act act) : who_(who), act_(std::move(act)) {}
    template <class T>
    BoundCall(T& who, void (T::*function)(Args...))
        : BoundCall(who, [function](Component& it, Args... args) {
              (static_cast<T&>(it).*function)(args...);
          }) {}

    explicit operator bool() const { return bool(who_); }
    void operator()(Args... args) const {
        const BoundCall own = *this; // the function may put another in its place
        if (own) World::Guarded(*own.who_, "a bound call", [&] { own.act_(*own.who_, args...); });
    }

private:
    Ref<Component> who_;
    Act act_;
};
