// The parts that objects are made of. A component overrides the callbacks that it needs; all of
// them run guarded: an exception ends that callback alone.
#pragma once

#include "engine/objects/ComponentClass.h"
#include "engine/objects/Ref.h"
#include "engine/time/Routine.h"

#include <memory>

class Collider;
class Object;
struct Collision;

class Component : public Tracked {
public:
    Ref<Object> object;

    bool IsEnabled() const { return isEnabled_; }
    void SetEnabled(bool enabled);
    bool IsRunning() const { return isRunning_; } // enabled, on an active object
    void Destroy();                               // gone at once for look-ups and physics
    uint64_t Serial() const { return serial_; }   // higher than that of all created before

    // Life.
    virtual void Created() {}   // once, inside the call that first makes the object active
    virtual void Enabled() {}   // at once, when the component or an object above is switched on
    virtual void Started() {}   // once, before the first step or frame in which it runs
    virtual void Step() {}      // each physics step
    virtual void Frame() {}     // each frame, before animation
    virtual void LateFrame() {} // each frame, after animation
    virtual void Disabled() {}
    virtual void Destroyed() {}

    virtual void LayerChanged() {}
    virtual void Reparented() {} // or an object above it

    // Touch: also while the component is disabled.
    virtual void TriggerEnter(Collider&) {}
    virtual void TriggerStay(Collider&) {}
    virtual void TriggerExit(Collider&) {}
    virtual void CollisionEnter(const Collision&) {}
    virtual void CollisionStay(const Collision&) {}
    virtual void CollisionExit(const Collision&) {}

    // In view of any camera; starts as unseen without a call.
    virtual void Seen() {}
    virtual void Unseen() {}

    // Delayed calls: they reach disabled components and inactive objects, too.
    // Several may wait for one function; all of them fire, each at most once a frame.
    template <class T> void After(float seconds, void (T::*function)()) {
        Schedule(KeyOf(function), {.wait = seconds}, Caller(function));
    }
    template <class T> void AfterReal(float seconds, void (T::*function)()) {
        Schedule(KeyOf(function), {.wait = seconds, .isReal = true}, Caller(function));
    }
    template <class T> void Every(float first, float interval, void (T::*function)()) {
        Schedule(KeyOf(function), {.wait = first, .interval = interval}, Caller(function));
    }
    template <class T> void Cancel(void (T::*function)()) { CancelCalls(KeyOf(function)); }
    template <class T> bool IsWaiting(void (T::*function)()) const {
        return HasCall(KeyOf(function));
    }
    void CancelAll();

    // Runs at once up to its first wait, and ends when the object becomes inactive.
    RoutineHandle Start(Routine routine);

    // Calls a function that the class lists in its kCalls. False if it has none of that name.
    bool CallByName(std::string_view function, const std::string& argument);

    virtual const ComponentClass& Class() const = 0;
    virtual std::unique_ptr<Component> Copy() const = 0;

protected:
    Component() = default;
    Component(const Component& other)
        : Tracked(other), object(other.object), isEnabled_(other.isEnabled_) {}

private:
    friend class Object;
    friend class World;
    friend class Activation;

    struct Delay {
        float wait = 0, interval = 0;
        bool isReal = false;
    };
    template <class T> static CallKey KeyOf(void (T::*function)()) { return CallKey(function); }
    template <class T> static auto Caller(void (T::*function)()) {
        return [function](Component& self) { (static_cast<T&>(self).*function)(); };
    }
    void Schedule(const CallKey& key, Delay delay, std::function<void(Component&)> call);
    void CancelCalls(const CallKey& key);
    bool HasCall(const CallKey& key) const;

    uint64_t serial_ = 0;
    bool isEnabled_ = true, isCreated_ = false, isStarted_ = false, isRunning_ = false,
         isEnding_ = false;
};

// What every component derives from: class Door : public ComponentOf<Door>. A class that extends
// another component names it: class Gate : public ComponentOf<Gate, Door>.
template <class T, class Base = Component> class ComponentOf : public Base {
public:
    using Self = T;
    static const ComponentClass& Info() {
        static const ComponentClass info = ComponentClass::Of<T, Base, Component>();
        return info;
    }
    const ComponentClass& Class() const override { return Info(); }
    std::unique_ptr<Component> Copy() const override {
        return std::make_unique<T>(static_cast<const T&>(*this));
    }
};

// The component as one of that class, or none. Look-ups happen all the time, and the chain of
// classes is searched much sooner than the compiler's types.
template <class T> T* As(Component& component, const ComponentClass& its) {
    if constexpr (requires { requires std::is_same_v<typename T::Self, T>; })
        return its.Extends(T::Info()) ? static_cast<T*>(&component) : nullptr;
    else
        return dynamic_cast<T*>(&component);
}
template <class T> T* As(Component& component) { return As<T>(component, component.Class()); }
