// Lets a character that stands in a scene play something from the start, and again when asked.
#pragma once

#include "engine/objects/Object.h"

class RigidbodyCharacterController;

class AnimeGenericPlayTest : public ComponentOf<AnimeGenericPlayTest> {
public:
    bool GenericAnime = false; // a state; else one of the character's Generic abilities
    std::string GenericName;
    bool ReplayON = false; // asks for one more
    Ref<RigidbodyCharacterController> m_RigidbodyCC;

    void Started() override;
    void Frame() override;

private:
    void Play();
};
