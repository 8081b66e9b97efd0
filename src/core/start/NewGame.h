// The way into the town, from the title and from the creator.
#pragma once

#include "engine/objects/Object.h"

#include <functional>

// Into the chosen slot's game, as whoever it was saved as. Each half of the fade takes so many
// seconds.
void ContinueGame(float fade);

// Asks what there is to ask before a game begins in the chosen slot.
class NewGame : public ComponentOf<NewGame> {
public:
    static NewGame& AddTo(Object& parent); // with the windows of its questions

    std::function<bool()> Prepare; // comes last; false: the player stays

    void Ask();

private:
    void AskHowToLook();
    void Begin();
};
