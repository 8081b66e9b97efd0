// Expressions. The game sets blend shapes by name on the renderers of face and pupils, clips move
// them on top of that, and the stronger of both shows.
#pragma once

#include "art/people/Figure.h"
#include "engine/render/MeshRenderer.h"

class Animator;

// Draws the eyes, brows and mouth, or the pupils, of one kind of face.
class FaceShaper : public Shaper {
public:
    enum class Part { Face, Pupils };
    FaceShaper(Part part, const art::Person& person, const art::Figure& figure,
               const Mat4& toObject);

    // Those that the game sets, followed by those of the face that show. Pupils also have a gaze,
    // -100..100.
    std::span<const std::string> Names() const override;
    void Shape(std::span<const float> weights, MeshData& out) const override;
    static std::vector<float> WeightsOf(Part part, const art::Expression& mood);
    const art::FaceLook& Look() const { return look_; }
    std::shared_ptr<FaceShaper> WithEyes(Color color) const;
    static void Replace(MeshRenderer& part, std::shared_ptr<const Shaper> shaper); // mid-smile

    static constexpr size_t OwnShapes(Part part) {
        return part == Part::Face ? size_t(art::FaceShapes) : size_t(art::PupilShapes);
    }
    static constexpr size_t kGaze = size_t(art::PupilShapes) + art::FaceShapes;

private:
    const Part part_;
    art::FaceLook look_;
    const art::FaceGround skull_;
    const Color skin_;
    const Mat4 place_;
};

class Face : public ComponentOf<Face> {
public:
    Ref<MeshRenderer> Skin, Pupils;
    Ref<Animator> Mover;
    bool isHeld = false; // the game's eyes, mouth and brows show in place of the clips'

    void LookTo(Vec2 gaze); // -1..1, to the figure's right and up
    Color EyeColor() const;
    void SetEyeColor(Color color);

    void Created() override;
    void LateFrame() override;

private:
    void Ease(std::span<const float> wanted);

    std::vector<float> eased_; // the game's own shapes, as far as they have come
};
