// Soft dark spots below people, animals and what else moves. Without them everything floats where
// the sun casts no shadow: in rooms, in that of a house, below clouds and at dusk.
#pragma once

#include "engine/objects/Object.h"

#include <optional>

// Of the whole scene. They are laid anew in each frame.
class FootShadows : public ComponentOf<FootShadows> {
public:
    static constexpr int kOrder = 2110; // after those who lay them

    static FootShadows& OfScene(); // made when first asked for

    // `lift`: metres towards the eye, so that uneven ground does not cut through it.
    void Lay(Vec3 at, Quat rotation, Vec2 size, float lift);

    void LateFrame() override;

private:
    Object& Next();

    std::vector<Ref<Object>> spots_;
    size_t laid_ = 0;
};

// On a figure or a thing. Whoever stands, kneels or lies on the ground has one; who sits on a
// chair, swims or is carried has none.
class FootShadow : public ComponentOf<FootShadow> {
public:
    static constexpr int kOrder = 2100; // after all that moves the feet

    Vec2 Size{0.44f, 0.4f}; // metres from the middle, aside and ahead
    float Lift = 0.06f;     // metres towards the eye; the foot of a thing is as dark up to there

    static void AddBelow(Object& thing); // as large as that is

    void LateFrame() override;

private:
    bool IsNear() const;
    bool IsOnGround(Vec3 feet, float scale);
    std::optional<Vec3> Rests() const; // where the figure or thing weighs on the ground

    Ref<FootShadows> all_;
    Vec3 felt_, ground_, normal_;
    bool isOnGround_ = false;
    double feelsAt_ = 0; // simulated seconds
};
