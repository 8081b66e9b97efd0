// The view that the player places for a picture: aside, higher, nearer. It stays so until it is
// reset, whatever the character does.
#pragma once

#include "core/Manager.h"

class Lens : public ManagerOf<Lens> {
public:
    void Move(Vec3 by);         // metres: to the right, up, and nearer
    void SetCameraPresetFPS();  // through the character's eyes
    void ResetDistanceCamera(); // back to the view that goes after whoever is shown
    void StayInTown();          // where no button leads back: only if it shows the player

    // While time stands still, nobody walks but the lens. As time goes on, it comes back.
    void Frame() override;

private:
    void GoBehindPlayer();
    void StayInEyes();
    void Walk();
    void ComeBack();

    bool isPlaced_ = false, isOnItsWay_ = false, isInEyes_ = false, isTold_ = false;
    float eyeHeight_ = 0; // metres above the feet
    Vec3 walked_;
};
