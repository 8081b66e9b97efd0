/*
 * Tells whether an object has a component that overrides one of the stay callbacks, and keeps the
 * answer until Activation::Edition changes.
 */
#include "engine/physics/Audience.h"

#include "engine/objects/Activation.h"

#include <algorithm>

namespace {

// A component that does not override these functions need not be called.
bool Listens(const Component& component) {
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wpmf-conversions"
    // A GCC extension: the cast looks up the virtual function for this very object and gives its
    // address, which differs from the base's if overridden.
    const auto own = [&](auto function) { return (void*)(component.*function); };
    return own(&Component::TriggerStay) != (void*)&Component::TriggerStay ||
           own(&Component::CollisionStay) != (void*)&Component::CollisionStay;
#pragma GCC diagnostic pop
}

} // namespace

bool Audience::HearsOfStays(const Component& one) {
    if (edition_ == Activation::Edition()) return hearsOfStays_;
    edition_ = Activation::Edition();
    return hearsOfStays_ = std::ranges::any_of(one.object->Components(),
                                               [](const auto& each) { return Listens(*each); });
}
