// What the simulation keeps for a component while it runs. The copy of a component has none yet.
#pragma once

template <class T> class Backing {
public:
    Backing() = default;
    Backing(const Backing&) {}
    Backing& operator=(T* part) {
        part_ = part;
        return *this;
    }
    explicit operator bool() const { return part_; }
    T* Get() const { return part_; }
    T* operator->() const { return part_; }
    T& operator*() const { return *part_; }

private:
    T* part_ = nullptr;
};
