// What the studio has put on a face stays until it is taken off there, whatever the day brings.
// All else in the face goes on with the day.
#pragma once

#include "characters/FaceRig.h"
#include "engine/objects/Object.h"

#include <vector>

class CharacterStatus;

// The eyes, the brows or the mouth to which it belongs.
bool IsHeld(const CharacterStatus& who, ShapeKey key);
bool IsAnythingHeld(const CharacterStatus& who);

// Marks a blush, a drop of sweat... from the studio. PoseModeFaceEffect is set as long as there are
// any.
class HeldEffect : public ComponentOf<HeldEffect> {
public:
    void Created() override;
    void Destroyed() override;
};

// Takes the held shapes from one body to the next.
class HeldShapes {
public:
    explicit HeldShapes(const Object& character);
    void GiveTo(Object& character) const;

private:
    struct Weight {
        ShapeKey key;
        float weight;
    };
    std::vector<Weight> weights_;
};
