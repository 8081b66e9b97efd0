#include "world/rides/YuenchiSwitchSpeedTrigger.h"

#include "engine/animation/Animator.h"
#include "math/Numbers.h"
#include "world/sound/SoundManager.h"

void YuenchiSwitchSpeedTrigger::Started() { Speed = DefaultValue = Aclip->Speed; }

void YuenchiSwitchSpeedTrigger::Act(Object&) {
    const std::string title =
        TextOf(Min) + "   /      [ SPEED  " + TextOf(Speed) + " ]     /   " + TextOf(Max);
    Ask(Sentaku::SpeedUpDown, title.c_str(), {"SPEED UP", "SPEED DOWN"},
        &YuenchiSwitchSpeedTrigger::TakeAnswer);
}

void YuenchiSwitchSpeedTrigger::TakeAnswer(int answer) {
    if (answer == 1) SpeedUp();
    if (answer == 2) SpeedDown();
    if (answer > 0) SoundManager::PlaySe("FX76");
}

void YuenchiSwitchSpeedTrigger::SpeedEnter(float speed) {
    const bool jumpsOver = (Speed < DefaultValue) != (speed < DefaultValue);
    Aclip->Speed = Speed = jumpsOver && Speed != DefaultValue ? DefaultValue : speed;
}
