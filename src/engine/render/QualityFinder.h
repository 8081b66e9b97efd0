// Finds the quality of picture that this computer draws fluently, and goes on looking. It lowers
// the quality soon and raises it late; after a rise that did not last, later still. So nobody sees
// it change to and fro.
#pragma once

#include "engine/render/Picture.h"

class QualityFinder {
public:
    QualityFinder();
    // To be told of each picture whose cost is known. True if the quality has changed.
    bool Note(float cost, float allowed); // seconds
    void BeginAnew();                     // in another scene; the quality stays for now
    const PictureQuality& Quality() const;

private:
    void Compare(float now);
    bool Fall(size_t to, float now);
    bool Rise(float allowed);

    size_t level_ = 0;          // the first is the best
    std::vector<float> costs_;  // of the last pictures at this level
    std::vector<float> ratios_; // how many times as much the level above each costs
    float above_ = 0;           // what that has cost, until it is compared
    size_t patience_ = 120;     // fluent pictures before a rise
    bool hasRisen_ = false;     // ever
    bool isTrying_ = false;     // the last change was a rise
    bool isSure_ = false;       // the last fall took one back
};
