/*
 * Finds the blend shapes of face, pupils and skirt by name, and then reads and sets their weights
 * by key. The Find methods fill in the indices and have to run after a renderer has changed,
 * before weights are used. TakeStartWeights then remembers how the face looked, and SetShapeWeight
 * goes back to that when it is given kAtStart.
 */
#include "characters/FaceRig.h"

#include "engine/render/MeshRenderer.h"

#include <algorithm>

namespace {

struct ShapeName {
    std::string_view name;
    ShapeKey key;
};

// Faces of several makers have their own words.
constexpr ShapeName kNames[] = {
    {"EyeSmile", ShapeKey::EyeSmile},
    {"smile eyes", ShapeKey::EyeSmile},
    {"smileeyes", ShapeKey::EyeSmile},
    {"EyeClose", ShapeKey::EyeClose},
    {"EyeBigOpen", ShapeKey::EyeOpen},
    {"EyeOpen", ShapeKey::EyeOpen},
    {"Eyeanger", ShapeKey::Eyeanger},
    {"anger", ShapeKey::Eyeanger},
    {"Eyesadness", ShapeKey::Eyesadness},
    {"sadness", ShapeKey::Eyesadness},
    {"EyeSleepy", ShapeKey::EyeSleepy},
    {"MouthSmile", ShapeKey::MouthSmile},
    {"MouthOpen", ShapeKey::MouthOpen},
    {"MouthOpenBig", ShapeKey::MouthOpenBig},
    {"MouthClose", ShapeKey::MouthClose},
    {"MouthAfraid", ShapeKey::MouthAfraid},
    {"MouthKomaru", ShapeKey::MouthAfraid},
    {"MouthGrin", ShapeKey::MouthGrin},
    {"EyeBrowAnger", ShapeKey::EyeBrowAnger},
    {"EyebrowsAnger", ShapeKey::EyeBrowAnger},
    {"EyeBrowDown", ShapeKey::EyeBrowDown},
    {"EyeBrowSad", ShapeKey::EyeBrowDown},
    {"EyebrowsDown", ShapeKey::EyeBrowDown},
    {"EyeBrowAfraid", ShapeKey::EyeBrowAfraid},
    {"EyebrowsAfraid", ShapeKey::EyeBrowAfraid},
    {"EyeBrowAnger2", ShapeKey::EyeBrowAnger2},
    {"EyeSmall", ShapeKey::EyeSmall},
    {"EyePupilSmall", ShapeKey::EyeSmall},
    {"EyeBig", ShapeKey::EyeBig},
    {"EyeSlim", ShapeKey::EyeSlim},
    {"EyeFat", ShapeKey::EyeFat},
    {"SkirtLsit", ShapeKey::SkirtL},
    {"SkirtRsit", ShapeKey::SkirtR},
};

} // namespace

// Relies on the order of ShapeKey: face first, then pupils from EyeSmall on, then the skirt. A new
// key in the wrong group would go to the wrong mesh.
MeshRenderer* FaceRig::RendererOf(ShapeKey key) const {
    if (key >= ShapeKey::SkirtL) return m_SkinnedMeshRendererSkirt.Get();
    if (key >= ShapeKey::EyeSmall) return m_SkinnedMeshRendererEyes.Get();
    return m_SkinnedMeshRendererFace.Get();
}

bool FaceRig::HasShape(ShapeKey key) const {
    // Both are needed, as an index can outlast the renderer it was found in.
    return Shapes[size_t(key)].index >= 0 && RendererOf(key);
}

float FaceRig::ShapeWeight(ShapeKey key) const {
    if (!HasShape(key)) return 0;
    const auto weights = RendererOf(key)->Shapes();
    const size_t index = size_t(Shapes[size_t(key)].index);
    // A list of weights shorter than the index counts as 0.
    return index < weights.size() ? weights[index] : 0;
}

void FaceRig::SetShapeWeight(ShapeKey key, float weight) {
    if (!HasShape(key)) return;
    const Shape& shape = Shapes[size_t(key)];
    // A start that was never taken is -1, and becomes 0 here, so no negative weight reaches the
    // mesh.
    if (weight == kAtStart) weight = std::max(shape.start, 0.f);
    RendererOf(key)->SetShape(size_t(shape.index), weight);
}

void FaceRig::FindFaceShapes() {
    // A new face may lack what the old one had, and an index left behind would then move some
    // other shape. The starting weights are kept.
    for (size_t key = 0; key < size_t(ShapeKey::EyeSmall); ++key) Shapes[key].index = -1;
    FindShapes(ShapeKey::EyeSmile, ShapeKey::EyeBrowAnger2);
}

void FaceRig::FindEyeShapes() { FindShapes(ShapeKey::EyeSmall, ShapeKey::EyeFat); }
void FaceRig::FindSkirtShapes() { FindShapes(ShapeKey::SkirtL, ShapeKey::SkirtR); }

// The first key picks the renderer, so first and last must belong to the same mesh. The range
// keeps a face from claiming the shapes of the pupils if it has one of their names. Where two
// names of a mesh mean the same key, such as EyeBigOpen and EyeOpen, the later one in the mesh
// wins.
void FaceRig::FindShapes(ShapeKey first, ShapeKey last) {
    const MeshRenderer* renderer = RendererOf(first);
    if (!renderer || !renderer->GetShaper()) return;
    const auto names = renderer->GetShaper()->Names();
    for (size_t i = 0; i < names.size(); ++i)
        for (const auto& [name, key] : kNames)
            if (name == names[i] && key >= first && key <= last) Shapes[size_t(key)].index = int(i);
}

bool FaceRig::HasStartWeights() const {
    return std::ranges::any_of(Shapes, [](const Shape& shape) { return shape.start >= 0; });
}

void FaceRig::TakeStartWeights() {
    // Only gaps are filled, so a second call does not take a passing expression for the everyday
    // face. The skirt is left out, and its kAtStart is therefore 0.
    for (size_t key = 0; key < size_t(ShapeKey::SkirtL); ++key)
        if (Shapes[key].start < 0 && HasShape(ShapeKey(key)))
            Shapes[key].start = ShapeWeight(ShapeKey(key));
}
