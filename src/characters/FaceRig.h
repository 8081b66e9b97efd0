// Where somebody's face, pupils and skirt are, and which of their blend shapes stands for what.
// Names are looked up once; from then on a change is a weight in a list.
#pragma once

#include "engine/objects/Ref.h"
#include "math/Vec.h"

#include <array>
#include <cstdint>

class MeshRenderer;
class Object;
class SkinnedMeshRenderer;

enum class ShapeKey : uint8_t {
    EyeSmile,
    EyeClose,
    EyeOpen,
    Eyeanger,
    Eyesadness,
    EyeSleepy,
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
    // Of the pupils.
    EyeSmall,
    EyeBig,
    EyeSlim,
    EyeFat,
    // Of the skirt, while its wearer sits.
    SkirtL,
    SkirtR,
};

struct FaceRig {
    int FaceNum = 0, FaceShape = 0;
    bool FaceMeshCopy = true; // the face hangs on the head, and moves to another body with it
    Ref<MeshRenderer> m_SkinnedMeshRendererFace, m_SkinnedMeshRendererEyes;
    Ref<MeshRenderer> m_SkinnedMeshRendererSkirt;
    Ref<SkinnedMeshRenderer> m_SkinnedMeshBody, m_SkinnedMeshSkirt;
    Ref<Object> eyes, eyeR; // the left one, the right one
    Vec3 HeadPos;           // where the face hangs

    struct Shape {
        int index = -1;   // in its mesh; -1: it has none
        float start = -1; // when the character first ran; -1: not taken
    };
    std::array<Shape, size_t(ShapeKey::SkirtR) + 1> Shapes;

    static constexpr float kAtStart = -1; // the weight that it had then

    // Weights are 0..100. What the mesh does not have stays 0.
    bool HasShape(ShapeKey key) const;
    float ShapeWeight(ShapeKey key) const;
    void SetShapeWeight(ShapeKey key, float weight);

    // After a renderer has changed.
    void FindFaceShapes();
    void FindEyeShapes();
    void FindSkirtShapes();
    void TakeStartWeights(); // where there are none yet
    bool HasStartWeights() const;

private:
    MeshRenderer* RendererOf(ShapeKey key) const;
    void FindShapes(ShapeKey first, ShapeKey last);
};
