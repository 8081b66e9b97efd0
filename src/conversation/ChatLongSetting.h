// Beside a ChatEvent: somebody with a matter of their own, which comes before any other talk.
#pragma once

#include "engine/objects/Object.h"

class ChatLongSetting : public ComponentOf<ChatLongSetting> {
public:
    bool Chat(); // false: there is nothing to settle just now

private:
    void TalkOfTag();
    void AskToPlayTag();
    void PlayTag(int level);
    bool AskToRide();
    bool AskForBrushes();
    void LetBrushesBeSought();
    void Decline();
};
