// What the player has chosen for the whole game.
#pragma once

#include "core/Manager.h"

class SettingManager : public ManagerOf<SettingManager> {
public:
    int Slot = 0; // of the save that is being played

    // Controls and camera.
    bool WalkMode = false; // a stick at its end still walks
    bool SmoothCamera = false;
    float SmoothCameraMove = 0.07f, SmoothCameraTurn = 0.05f;

    // The game.
    bool FunnyMode = false; // weapons are toys
    bool LipSync = true;    // mouths move with speech
    bool Shadow = true;
    bool MemorySave = false;
};
