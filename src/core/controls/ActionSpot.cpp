#include "core/controls/ActionSpot.h"

#include "core/SystemManager.h"
#include "core/controls/ActionPrompts.h"
#include "engine/Game.h"

// Who topples, or is no longer played, leaves without an exit.
bool ActionSpot::IsInReach() const {
    const Time& time = Game::Instance().time;
    return IsRunning() && visitor_ && visitor_ == System().m_Character &&
           time.Now - seen_ < time.Delta + 3 * time.StepSeconds;
}

void ActionSpot::NoteVisit() {
    visitor_ = System().m_Character;
    seen_ = Game::Instance().time.Now;
    System().prompts->Offer(*this);
}
