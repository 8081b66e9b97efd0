#include "world/rides/YuenchiSwitchSpeedTrigger.h"

#include "engine/animation/Animator.h"
#include "math/Numbers.h"
#include "world/sound/SoundManager.h"

void YuenchiSwitchSpeedTrigger::Started() { Speed = DefaultValue = Aclip->Speed; }

void YuenchiSwitchSpeedTrigger::Act(Object&) {
    const std::string title =
        TextOf(Min) + "   /      [ SPEED  " + TextOf(Speed) + " ]     /   " + TextOf(Max);
    ShowSentakusi(*this, title,
                  {{"SPEED UP", &YuenchiSwitchSpeedTrigger::SpeedUp},
                   {"SPEED DOWN", &YuenchiSwitchSpeedTrigger::SpeedDown}});
}

void YuenchiSwitchSpeedTrigger::SpeedEnter(float speed) {
    const bool jumpsOver = (Speed < DefaultValue) != (speed < DefaultValue);
    Aclip->Speed = Speed =
        jumpsOver && Speed != DefaultValue ? DefaultValue : std::clamp(speed, Min, Max);
    SoundManager::PlaySe("FX76");
}
