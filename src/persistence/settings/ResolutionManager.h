// How finely the picture is drawn: as the player has chosen, and where they have not, as well as
// this computer can.
#pragma once

#include "engine/render/QualityFinder.h"

class SettingManager;

class ResolutionManager {
public:
    struct Computer {
        int screenPixels; // along its longer side
        int megabytes;    // of memory; 0: unknown
    };
    ResolutionManager(SettingManager& settings, const Computer& computer);

    void Note(float seconds, bool isDrawn); // of each turn of the main loop
    PictureQuality Quality(float windowWidth) const;

private:
    SettingManager& settings_;
    QualityFinder finder_;
    std::string scene_; // that it measures
};
