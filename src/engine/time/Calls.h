// Delayed calls of components' functions, in order of their time.
#pragma once

#include "engine/objects/ComponentClass.h"
#include "engine/objects/Ref.h"

#include <map>
#include <unordered_map>

struct Time;

class Calls {
public:
    struct Call {
        Id target;
        CallKey key;
        float interval = 0; // above 0: comes again and again
        bool isReal = false;
        std::function<void(Component&)> run;
        uint64_t number = 0;
    };
    explicit Calls(const Time& time) : time_(time) {}
    void Add(Call call, float wait);
    void Cancel(Id target, const CallKey& key);
    void CancelAll(Id target);
    bool Has(Id target, const CallKey& key) const;
    size_t Size() const { return byTarget_.size(); }

    void RunDue(); // what is scheduled meanwhile waits for the next frame

private:
    using Queue = std::multimap<double, Call>;
    void RunDue(Queue& queue, double now, uint64_t last);
    void Insert(Call call, double due);
    template <class F> void Remove(Id target, F isMeant);
    double Now(bool isReal) const;

    const Time& time_;
    Queue simulated_, real_;
    std::unordered_multimap<uint32_t, Queue::iterator> byTarget_;
    uint64_t lastNumber_ = 0;
};
