// Everybody who has one kind of callback, in order: by the class's number, then by age.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

class Component;

class Phase {
public:
    void Join(Component& component);
    void Leave(const Component& component);

    // Who joins meanwhile is called from the next time on; who leaves is not called any more.
    template <class F> void Run(F call) {
        TakeIn();
        for (size_t i = 0; i < members_.size(); ++i) {
            // They lie all over the memory, so the next ones are fetched meanwhile.
            if (i + kAhead < members_.size()) __builtin_prefetch(members_[i + kAhead].component);
            if (members_[i].component) call(*members_[i].component);
        }
    }
    size_t Size() const { return members_.size() + joining_.size(); }

private:
    static constexpr size_t kAhead = 3;
    struct Member {
        int order;
        uint64_t serial;
        Component* component; // none: has left
    };
    static bool IsBefore(const Member& a, const Member& b) {
        return a.order != b.order ? a.order < b.order : a.serial < b.serial;
    }
    Member* Find(const Member& wanted);
    void TakeIn();

    std::vector<Member> members_, joining_;
    bool hasGaps_ = false;
};
