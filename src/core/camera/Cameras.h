// From where the player sees the town: from behind the character, as its body asks for, at
// something fixed, or over its head.
#pragma once

#include "core/camera/FightView.h"
#include "engine/objects/Object.h"

class CameraController;

class Cameras : public ComponentOf<Cameras> {
public:
    Ref<CameraController> m_CameraController; // follows; it may stand still for a while
    Ref<Object> m_CameraBehind;               // sits behind the head; made when it is first wanted

    void Follow(Object& character); // the one that is played from now on
    void CameraStateReset();        // suits the body, and follows it as ever
    void CameraChangeLookatTarget(Object& target);
    void CameraReset(); // from there; not from behind the head, nor while driving
    void SeeFace();     // of who is played
    void CameraChangeBehind(bool Zrotate, float back = 3); // metres
    void CameraResetFromBehind();
    bool IsBehind() const { return m_CameraBehind && m_CameraBehind->IsActive(); }

    void Advance(); // obeys the settings

private:
    void ApplySmoothing();
    void SeeFromBehind(bool on);

    bool isSmooth_ = false;
    FightView fight_;
};
