// Faces that stay until they are changed back, whatever else a face does.
//   Express(*friendly, ExpressionsOf(FacePart::Eyes)[0]);
//   ResetFacial(*friendly);
#pragma once

#include "art/people/Face.h"
#include "characters/CharacterStatus.h"

struct HeldExpression {
    using Flag = bool CharacterPose::*;

    const char* name; // a key of the texts
    void (*show)(CharacterStatus&);
    Flag flag = nullptr;         // by which it is held
    std::vector<Flag> ends = {}; // what it takes the place of
    std::vector<std::pair<art::FaceShape, float>> features = {};
    float pupils = 0;                   // how small
    std::optional<ShapeKey> needs = {}; // not all faces have it
    bool isReset = false;               // back to the everyday face

    bool IsOn(const CharacterStatus& who) const;
};

enum class FacePart { Eyes, Brows, Mouth };
const std::vector<HeldExpression>& ExpressionsOf(FacePart part);

void Express(CharacterStatus& who, const HeldExpression& expression);
void ResetFacial(CharacterStatus& who); // with all that lies on it
// The expression of the one, with what lies on the other's face.
void CopyFace(const CharacterStatus& model, const CharacterStatus& marked, CharacterStatus& who);
