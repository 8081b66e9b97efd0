/*
 * Offers a menu with a step up and a step down for the speed of an Animator. Both steps go to a
 * multiple of Value and end in SpeedEnter, which keeps the limits and the stop at DefaultValue.
 */
#include "world/rides/YuenchiSwitchSpeedTrigger.h"

#include "core/choices/SentakusiCommandManager.h"
#include "engine/animation/Animator.h"
#include "math/Numbers.h"
#include "world/sound/SoundManager.h"

void YuenchiSwitchSpeedTrigger::Started() { Speed = DefaultValue = Aclip->Speed; }

std::string YuenchiSwitchSpeedTrigger::Title() const {
    return TextOf(Min) + "   /      [ SPEED  " + TextOf(Speed) + " ]     /   " + TextOf(Max);
}

void YuenchiSwitchSpeedTrigger::Act(Object&) {
    ShowSentakusi(*this, Title(),
                  {{"SPEED UP", &YuenchiSwitchSpeedTrigger::SpeedUp},
                   {"SPEED DOWN", &YuenchiSwitchSpeedTrigger::SpeedDown}});
    SentakusiCommandManager::Instance()->LetHold([self = Ref(*this)] { return self->Title(); });
}

void YuenchiSwitchSpeedTrigger::SpeedEnter(float speed) {
    // With a default of 1 and steps of 5, going down from 5 asks for 0 but stops at 1; the next
    // step down leaves the default and reaches 0.
    const bool jumpsOver = (Speed < DefaultValue) != (speed < DefaultValue);
    Aclip->Speed = Speed =
        jumpsOver && Speed != DefaultValue ? DefaultValue : std::clamp(speed, Min, Max);
    SoundManager::PlaySe("FX76");
}
