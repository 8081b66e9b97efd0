// Who is alive, and references that know it.
#pragma once

#include <cassert>
#include <compare>
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <utility>
#include <vector>

class Tracked;

// A place in the table of everything alive. The generation tells a new owner from an old one.
struct Id {
    uint32_t index = 0, generation = 0;
    auto operator<=>(const Id&) const = default;
    explicit operator bool() const { return generation; }
    uint64_t Number() const { return uint64_t(generation) << 32 | index; }
};

// The table of everything alive. Used by the main thread only.
class Registry {
public:
    static Registry& Instance() {
        static Registry registry;
        return registry;
    }
    Id Reserve();
    void Set(Id id, Tracked* owner) { slots_[id.index].owner = owner; }
    void Release(Id id);
    Tracked* Find(Id id) const {
        const Slot& slot = slots_[id.index];
        return slot.generation == id.generation ? slot.owner : nullptr;
    }

private:
    friend class Copying;
    struct Slot {
        Tracked* owner = nullptr;
        uint32_t generation = 1;
        Id twin; // while a copy is made
    };
    std::vector<Slot> slots_{1};
    std::vector<uint32_t> free_;
};

// While one exists, copied references into the copied tree point into the copy. The ids of the
// whole copy are reserved before anything is copied.
class Copying {
public:
    Copying() {
        assert(!isOn_);
        isOn_ = true;
    }
    ~Copying();
    Copying(const Copying&) = delete;
    void Announce(Id original);
    static bool IsOn() { return isOn_; }
    static Id Translate(Id id) {
        if (!isOn_) return id;
        const Registry::Slot& slot = Registry::Instance().slots_[id.index];
        return slot.twin && slot.generation == id.generation ? slot.twin : id;
    }

private:
    static inline bool isOn_ = false;
    std::vector<Id> originals_;
};

// What references can point to.
class Tracked {
public:
    Id id() const { return id_; }

protected:
    Tracked() : id_(Registry::Instance().Reserve()) { Registry::Instance().Set(id_, this); }
    Tracked(const Tracked& other) : id_(Copying::Translate(other.id_)) {
        assert(id_ != other.id_);
        Registry::Instance().Set(id_, this);
    }
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked() { Leave(); }
    void Leave(); // references read as none from now on

private:
    Id id_;
};

class UsedAfterEnd : public std::runtime_error {
public:
    UsedAfterEnd() : std::runtime_error("used something that is gone") {}
};

// Reads as none once its target has been destroyed; using it then throws.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) {
        if (target) id_ = target->id();
    }
    Ref(T& target) : Ref(&target) {}
    template <std::derived_from<T> U> Ref(const Ref<U>& other) : id_(other.id()) {}
    Ref(const Ref& other) : id_(Copying::Translate(other.id_)) {}
    Ref& operator=(const Ref&) = default;

    T* Get() const { return static_cast<T*>(Registry::Instance().Find(id_)); }
    explicit operator bool() const { return Registry::Instance().Find(id_); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* target = Get()) return *target;
        throw UsedAfterEnd();
    }
    Id id() const { return id_; }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    Id id_;
};
