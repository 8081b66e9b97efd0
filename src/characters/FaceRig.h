// Where somebody's face, eyes and skirt are, and which of their blend shapes stands for what.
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
    // Of the skirt.
    SkirtL,
    SkirtR,
};
inline constexpr size_t kShapeKeys = size_t(ShapeKey::SkirtR) + 1;

struct FaceRig {
    int FaceNum = 0, FaceShape = 0;
    bool FaceMeshCopy = true; // the face hangs on the head and can move to another body
    Ref<MeshRenderer> m_SkinnedMeshRendererFace, m_SkinnedMeshRendererEyes;
    Ref<MeshRenderer> m_SkinnedMeshRendererSkirt;
    Ref<SkinnedMeshRenderer> m_SkinnedMeshBody, m_SkinnedMeshSkirt;
    Ref<Object> eyes, eyeR; // the left one, the right one
    Vec3 HeadPos;           // of the face, on what it hangs

    struct Shape {
        int index = -1;   // in its mesh; -1: has none
        float start = -1; // weight when the character first ran; -1: not taken
    };
    std::array<Shape, kShapeKeys> Shapes;

    bool Has(ShapeKey key) const; // the shape, and a renderer for it
    float Weight(ShapeKey key) const;
    void SetWeight(ShapeKey key, float weight);
    void Restore(ShapeKey key); // to the start

protected:
    MeshRenderer* RendererOf(ShapeKey key) const;
};
