// Whether anybody on an object wants to hear of a touch in each step that it lasts. Hardly anybody
// does, but most things touch something all the time.
#pragma once

#include <cstdint>
#include <optional>

class Component;

class Audience {
public:
    bool HearsOfStays(const Component& one); // or another component beside it

private:
    std::optional<uint32_t> edition_; // of the components, when last looked at
    bool hearsOfStays_ = false;
};
