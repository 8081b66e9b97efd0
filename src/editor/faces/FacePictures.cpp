/*
 * Paints a small portrait of somebody for each expression. Find takes the present sitter and hands
 * the store a way to make the painting job; the store goes by expression and sitter.
 */
#include "editor/faces/FacePictures.h"

#include "art/people/Portrait.h"
#include "editor/faces/Expressions.h"

namespace {

constexpr Color kGround = 0xFFE3EB;
constexpr float kZoom = 1.6f;

// Works on copies, as the sitter is shared by the pictures of all expressions.
std::vector<uint8_t> Painted(const Sitter& sitter, const HeldExpression& expression, int side) {
    art::Person person = sitter.person;
    for (const auto& [feature, weight] : expression.features) person.mood.face[feature] = weight;
    person.mood.pupil[art::EyeSmall] = expression.pupils;
    art::Figure figure = sitter.figure;
    // Emptied in the copy, or they would cover the features that the picture is to show.
    for (art::Mesh* hiding : {&figure.glasses, &figure.mask, &figure.ownMask}) *hiding = {};
    art::RefreshFace(person, figure);
    return art::PaintPortrait(figure, side, kGround, kZoom);
}

} // namespace

std::shared_ptr<const TextureData>
FacePictures::Find(const CharacterStatus& who, const HeldExpression& expression, Vec2 pixels) {
    const std::shared_ptr<const Sitter> sitter = sitting_.Now(who);
    const float side = std::min(pixels.x, pixels.y);
    return pictures_.Find(&expression, sitter, [&] {
        // The job holds the sitter and the side by value, so it can run after Find has returned;
        // the expression has to live on.
        return [=, &expression] {
            return decltype(pictures_)::Framed({side, side},
                                               Painted(*sitter, expression, int(side)));
        };
    });
}
