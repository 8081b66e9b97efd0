#include "engine/physics/Audience.h"

#include "engine/objects/Object.h"

#include <algorithm>

namespace {

// A component that does not override these functions need not be called.
bool Listens(const Component& component) {
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wpmf-conversions"
    const auto own = [&](auto function) { return (void*)(component.*function); };
    return own(&Component::TriggerStay) != (void*)&Component::TriggerStay ||
           own(&Component::CollisionStay) != (void*)&Component::CollisionStay;
#pragma GCC diagnostic pop
}

} // namespace

bool Audience::HearsOfStays(const Object& object) {
    const auto& all = object.Components();
    const Id newest = all.empty() ? Id{} : all.back()->id();
    if (count_ == all.size() && newest_ == newest) return hearsOfStays_;
    count_ = all.size();
    newest_ = newest;
    return hearsOfStays_ = std::ranges::any_of(all, [](const auto& c) { return Listens(*c); });
}
