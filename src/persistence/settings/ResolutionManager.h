// How finely the picture is drawn: as the player has chosen, and where they have not, as well as
// this computer can.
#pragma once

#include "engine/render/QualityFinder.h"
#include "persistence/settings/Settings.h"

class SettingManager;

class ResolutionManager {
public:
    struct Computer {
        int screenPixels; // along its longer side
        int megabytes;    // of memory; 0: unknown
    };
    ResolutionManager(SettingManager& settings, const Computer& computer);

    void Note(float cost); // of a picture, in seconds
    PictureQuality Quality(float windowWidth) const;

private:
    void Suggest(const PictureQuality& quality);

    SettingManager& settings_;
    Settings::ResolutionQualityType usual_{}; // where the computer is fast enough
    QualityFinder finder_;
    std::string scene_; // that it measures
};
