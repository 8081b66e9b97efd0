// Beside a ChatEvent: somebody with a matter of their own, which comes before any other talk.
#pragma once

#include "engine/objects/Object.h"

class ChatLongSetting : public ComponentOf<ChatLongSetting> {
public:
    bool Chat();          // false: there is nothing to settle just now
    bool Invites() const; // false: the player is at it already, or has done it

private:
    bool IsCalled(const char* word) const;
    void TalkOfTag();
    void AskToPlayTag();
    void PlayTag(int level);
    bool AskToRide();
    bool AskForBrushes();
    void LetBrushesBeSought();
    void Decline();
};
