// Tells the record which face its owner has.
#pragma once

#include "engine/objects/Object.h"

class FaceNum : public ComponentOf<FaceNum> {
public:
    uint8_t num = 0;
    bool Dummy = false; // only holds the place of a face

    void Created() override;
};
