// What the engine knows about a class of components.
#pragma once

#include "math/Numbers.h"

#include <cstring>
#include <functional>
#include <type_traits>
#include <typeinfo>
#include <vector>

class Collider;
class Component;
struct Collision;

// Tells member functions apart, so that delayed calls can be cancelled by naming them.
struct CallKey {
    void* words[2] = {};
    CallKey() = default;
    template <class T, class... A> explicit CallKey(void (T::*function)(A...)) {
        static_assert(sizeof function == sizeof words);
        std::memcpy(words, &function, sizeof words);
    }
    bool operator==(const CallKey&) const = default;
};

// A function that clips and scenes call by name, with a text, a number or nothing.
struct NamedCall {
    std::string_view name;
    std::function<void(Component&, const std::string&)> run;

    NamedCall(std::string_view name, std::function<void(Component&, const std::string&)> run)
        : name(name), run(std::move(run)) {}
    template <class T> NamedCall(std::string_view name, void (T::*function)()) : name(name) {
        run = [function](Component& self, const std::string&) {
            (static_cast<T&>(self).*function)();
        };
    }
    template <class T>
    NamedCall(std::string_view name, void (T::*function)(const std::string&)) : name(name) {
        run = [function](Component& self, const std::string& argument) {
            (static_cast<T&>(self).*function)(argument);
        };
    }
    template <class T, class N>
    requires std::is_arithmetic_v<N> NamedCall(std::string_view name, void (T::*function)(N))
        : name(name) {
        run = [function](Component& self, const std::string& argument) {
            (static_cast<T&>(self).*function)(ReadNumber<N>(argument).value_or(N{}));
        };
    }
};

struct ComponentClass {
    std::string name;
    const ComponentClass* base = nullptr; // the component class that it extends
    int order = 0;                        // lower ones are called first
    bool hasStep = false, hasFrame = false, hasLateFrame = false;
    bool hasSight = false; // wants to know when it is seen
    bool feelsTriggers = false, feelsCollisions = false;
    std::vector<NamedCall> calls;

    const NamedCall* Find(std::string_view function) const;
    bool Extends(const ComponentClass& other) const { // or is it
        const ComponentClass* at = this;
        while (at && at != &other) at = at->base;
        return at;
    }

    // A class may give its own kOrder and kCalls; the calls of the class that it extends stay:
    //   static constexpr int kOrder = -100;
    //   static inline const std::vector<NamedCall> kCalls = {{"OnAnimeEat", &Eater::OnAnimeEat}};
    template <class T, class Base, class Root> static ComponentClass Of() {
        ComponentClass info;
        info.name = NameOf(typeid(T));
        if constexpr (requires { T::kOrder; }) info.order = T::kOrder;
        if constexpr (requires { T::kCalls; }) info.calls = T::kCalls;
        if constexpr (requires { Base::Info(); }) {
            info.base = &Base::Info();
            info.calls.insert(info.calls.end(), info.base->calls.begin(), info.base->calls.end());
        }
        using Callback = void (Root::*)();
        info.hasStep = !std::is_same_v<decltype(&T::Step), Callback>;
        info.hasFrame = !std::is_same_v<decltype(&T::Frame), Callback>;
        info.hasLateFrame = !std::is_same_v<decltype(&T::LateFrame), Callback>;
        info.hasSight = !std::is_same_v<decltype(&T::Seen), Callback> ||
                        !std::is_same_v<decltype(&T::Unseen), Callback>;
        using Trigger = void (Root::*)(Collider&);
        info.feelsTriggers = !requires { // a private one counts as its own, too
            requires std::is_same_v<decltype(&T::TriggerEnter), Trigger>;
            requires std::is_same_v<decltype(&T::TriggerStay), Trigger>;
            requires std::is_same_v<decltype(&T::TriggerExit), Trigger>;
        };
        using Touch = void (Root::*)(const Collision&);
        info.feelsCollisions = !requires {
            requires std::is_same_v<decltype(&T::CollisionEnter), Touch>;
            requires std::is_same_v<decltype(&T::CollisionStay), Touch>;
            requires std::is_same_v<decltype(&T::CollisionExit), Touch>;
        };
        return info;
    }
    static std::string NameOf(const std::type_info& type);
};
