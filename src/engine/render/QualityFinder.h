// Finds the quality of picture that this computer draws fluently: slow seconds at the start lower
// it, and nothing raises it again.
#pragma once

#include "engine/render/Picture.h"

class QualityFinder {
public:
    // To be told of each turn of the main loop. True if the quality has changed.
    bool Note(float seconds, bool isDrawn);
    void Resume(); // measures again, from the quality that it has found
    const PictureQuality& Quality() const;

private:
    size_t level_ = 0;
    float seconds_ = 0;
    int pictures_ = 0;
    bool isWarm_ = false, isFound_ = false;
};
