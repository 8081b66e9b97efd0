// Small pictures of somebody's face with each expression.
#pragma once

#include "core/canvas/PaintedPictures.h"
#include "editor/poses/Sitting.h"

struct HeldExpression;

class FacePictures {
public:
    // For whoever asks again and again: see PaintedPictures.
    std::shared_ptr<const TextureData> Find(const CharacterStatus& who,
                                            const HeldExpression& expression, Vec2 pixels);

private:
    Sitting sitting_;
    PaintedPictures<const HeldExpression*, std::shared_ptr<const Sitter>> pictures_;
};
