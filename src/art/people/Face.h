// The face: eyes, brows and mouth as coloured patches laid on the head, all computed from a few
// numbers. An expression is a change of those numbers, so shapes can be mixed freely and eyelids
// always cut the iris cleanly.
#pragma once
#include "art/shapes/Mesh.h"

#include <array>

namespace art {

struct FaceLook { // metres, on an adult's head; x and y from the head joint
    float eyeX = 0.050f, eyeY = 0.030f;
    float eyeW = 0.0300f, eyeH = 0.0360f; // half sizes
    float tilt = -0.1f;                   // outer corner up (+) or down (-)
    float lid = 0;                        // heavy upper lid, 0..1
    float lash = 0.0058f, iris = 0.0260f; // thickness; half width
    Color eye = 0x7a4a2a;
    float brow = 0.0034f, browY = 0.033f, browTilt = -0.55f, browArch = 0.007f, browLong = 0.80f;
    float browLift = 0; // one brow higher: curious
    Color browColor = 0x3a2a26;
    float mouth = 0.0200f, mouthY = -0.0370f, smile = 0.95f;
    float smirk = 0; // one corner higher: cheeky
    float ajar = 0;  // 0..1, a little open
    Color lips = 0xa34c46;
    float blush = 0.7f, freckles = 0;
    float jaw = 1.0f; // width of the lower face
    float wrinkles = 0;
};

// The blend shapes the game sets by name and index, weights 0..100.
enum FaceShape {
    EyeSmile,
    EyeClose,
    EyeOpen,
    Eyeanger,
    Eyesadness,
    MouthSmile,
    MouthOpen,
    MouthOpenBig,
    MouthClose,
    MouthAfraid,
    MouthGrin,
    EyeBrowAnger,
    EyeBrowDown,
    EyeBrowAfraid,
    EyeBrowAnger2,
    FaceShapes
};
constexpr bool MovesLids(int shape) { return shape <= Eyesadness || shape == MouthGrin; }
enum PupilShape { EyeSmall, EyeBig, EyeSlim, EyeFat, PupilShapes };
extern const char* const kFaceShapeName[FaceShapes];
extern const char* const kPupilShapeName[PupilShapes];

struct Expression {
    std::array<float, FaceShapes> face{};
    std::array<float, PupilShapes> pupil{};
    Vec2 gaze{}; // -1..1, right and up
};

Hull HeadHull(const FaceLook& look); // the bare skull, around the head joint

// The front of a skull, measured once, so that features are quickly laid on it again and again.
class FaceGround {
public:
    explicit FaceGround(const Hull& skull);
    Hull::Spot At(float x, float y, float lift) const;

private:
    static constexpr float kCell = 0.005f, kLowest = -0.075f;
    static constexpr size_t kColumns = 23, kRows = 38;
    struct Spot {
        float z;
        Vec3 normal;
    };
    std::array<std::array<Spot, kColumns>, kRows> spots_; // of the right half
};

// Meshes always get the same topology, whatever the expression: write them into the same vertex
// buffers. The lids cut the pupils, too.
void DrawFace(const FaceLook& look, const FaceGround& head, const Expression& e, Color skin,
              Mesh& face, bool fine = true);
void DrawPupils(const FaceLook& look, const FaceGround& head, const Expression& e, Mesh& pupils,
                bool fine = true);

} // namespace art
