// A function of one component, for somebody else to call later. It reads as none once the component
// has ended, and runs guarded like a callback.
#pragma once

#include "engine/objects/World.h"

template <class... Args> class BoundCall {
public:
    BoundCall() = default;
    template <class T>
    BoundCall(T& who, void (T::*function)(Args...))
        : who_(who), call_([function](Component& it, Args... args) {
              (static_cast<T&>(it).*function)(args...);
          }) {}

    explicit operator bool() const { return bool(who_); }
    void operator()(Args... args) const {
        const BoundCall own = *this; // the function may put another in its place
        if (own) World::Guarded(*own.who_, "a bound call", [&] { own.call_(*own.who_, args...); });
    }

private:
    Ref<Component> who_;
    std::function<void(Component&, Args...)> call_;
};
