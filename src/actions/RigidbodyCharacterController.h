// The town's way of moving: walk mode, slides, giants, and animations by name.
#pragma once

#include "kit/characters/CharacterController.h"

class RigidbodyCharacterController
    : public ComponentOf<RigidbodyCharacterController, CharacterController> {
public:
    bool BigFlag = false; // a giant falls faster
    bool Suberi = false;  // on a slide: nothing else moves it

    // States by name; an empty one leaves the layer to others.
    void TryStartGenericAnime(std::string BaseAnimeName, std::string UpperAnimeName,
                              bool CanHaveItem, bool CanMove, bool AutoStop,
                              bool RigidbodyRecoverly);
    void TryStartGenericAnime(std::string BaseAnimeName, std::string UpperAnimeName,
                              std::string RightArmName, bool CanHaveItem, bool CanMove,
                              bool AutoStop, bool RigidbodyRecoverly);
    void TryStopGenericAnime(bool PoseModeFlag); // with the flag, a pose of the editor stays
    bool TryStartGeneric(std::string_view genericName);
    void TryStopAllGeneric();

    void SetPhysicMaterialMaxFriction();  // stands firm
    void SetPhysicMaterialFrictionless(); // starts a slide
    void StopMovement() override;
    void Created() override;
    void SetGroundSpeed(float spd) { m_GroundSpeed = {spd, 0, spd}; }
    void SetStepOffsetZ(float fl) { m_StepOffset.z = fl; }

protected:
    Vec3 LimitedInput(Vec3 input) const override;
    void ApplyExternalForces(Vec3& velocity) override;
    bool CanTurn() const override;
    bool HasGrip() const override { return !Suberi; }
    float Friction() const override;
    bool GivesWay(const Collider& thing) const override;

private:
    void EndSlide();
};
