// Knows whether some camera sees a body, and lets its character do without one where none does.
// It lies on the body's mesh.
#pragma once

#include "engine/objects/Object.h"

class CharacterAI;
struct Hold;

// What somebody does without where nobody looks. The agent carries them along their way.
Hold HoldOfUnseen(const Object& character);

bool IsInView(const CharacterAI& who); // no wall or floor hides them either

class IsRendered : public ComponentOf<IsRendered> {
public:
    bool _isRendered = false;
    bool AnimatorStop = true; // else the body stays, whoever looks

    static void AddTo(const Object& character);

    void StartBecame(); // is no longer being played
    void StopBecame();
    void LookAgain(); // a fight begins or ends: it takes a body, seen or not

    void Created() override;
    void Started() override { StartBecame(); }
    void Seen() override;
    void Unseen() override;
    void Destroyed() override; // with the clothes: nobody looks away from the next ones yet

private:
    void AnimatorStopAfterStart();

    Ref<Object> character_;
};
