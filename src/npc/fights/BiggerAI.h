// A giant who dozes at his post until somebody hits him. While he is angry he jumps about; when
// that is over he sits down again, and sleeps on.
#pragma once

#include "engine/objects/Object.h"

class CharacterAI;

class BiggerAI : public ComponentOf<BiggerAI> {
public:
    void Created() override;
    void Started() override;

private:
    void Look(); // from time to time
    bool IsDozing() const;
    void Doze();
    void CloseEyes();
    void WakeUp();
    void LoopStart(); // a jump, and the next one later

    Ref<CharacterAI> mCharaAI_;
    bool isLoop_ = false;
};
