// The view that the player places for a picture: aside, higher, nearer. It stays so until it is
// reset, whatever the character does.
#pragma once

#include "core/Manager.h"

class Lens : public ManagerOf<Lens> {
public:
    void Move(Vec3 by);        // metres: to the right, up, and nearer
    void SetCameraPresetFPS(); // through the character's eyes
    void ResetDistanceCamera();

    // While time stands still, nobody walks but the lens. As time goes on, it comes back.
    void Frame() override;

private:
    void Walk();
    void ComeBack();

    bool isPlaced_ = false, isOnItsWay_ = false;
    Vec3 walked_;
};
