// An eye in the world. It looks along its object's z axis.
#pragma once

#include "engine/objects/Object.h"
#include "engine/render/TextureData.h"

#include <array>

class Camera : public ComponentOf<Camera> {
public:
    struct Ray {
        Vec3 from, direction;
    };

    float FieldOfView = 40;        // degrees, from bottom to top
    float OrthographicSize = 0;    // half the height it sees, in metres; 0: it sees in perspective
    float Near = 0.12f, Far = 600; // shadows get coarser with the range
    int Order = 0;                 // the first one is the main camera, later ones draw over it
    uint32_t LayerMask = ~0u;
    std::array<float, 32> LayerDistance{}; // how far each layer is seen; 0: as all others
    float DetailDistance = 1e9f; // beyond: nothing that moves, and static things only coarsely
    Vec2 RectangleFrom{0}, RectangleTo{1}; // of the window, from its top left to its bottom right
    std::shared_ptr<TextureData> Target;   // none: the window
    float Rate = 0; // pictures a second into its target; 0: as many as the window has

    // Pixels from the top left; z is how far it is in front, negative behind.
    Vec3 ScreenPoint(Vec3 world) const;
    Ray RayThrough(Vec2 pixel) const;
    Vec2 Pixels() const;                 // of its picture
    Vec2 HalfView(float distance) const; // how far it sees to the side and up, in metres

    void Enabled() override;
    void Disabled() override;

private:
    Vec2 Corner() const; // its top left pixel
};
