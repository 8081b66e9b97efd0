// A sound whenever a foot comes down on the ground, after jumps too.
#pragma once

#include "engine/objects/Object.h"

class CharacterController;

class CharacterFootsteps : public ComponentOf<CharacterFootsteps> {
public:
    static constexpr const char* kWood = "Wood"; // tag of ground that sounds so

    float Volume = 0.5f;
    std::string Dust;   // path of what flies up when somebody lands hard
    bool IsWet = false; // steps and strokes splash
    int Taken = 0;

    void ActiveTrigger(bool bl) { SetEnabled(bl); } // whether they are heard

    std::string Clip() const; // of a step where it stands
    static std::string ClipOn(const CharacterController& who);

    void Created() override;
    void Frame() override;

private:
    void PushOff(bool isGrounded);
    void Land(float fallen);
    void Sound(float volume);

    bool isLeft_ = false; // the last foot
    int variant_ = 0;
};
