/*
 * Stops the controls, the system and the clock before it asks FadeManager for the title.
 */
#include "core/start/BackToTitle.h"

#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "core/start/FadeManager.h"
#include "engine/Game.h"

void BackToTitle() {
    Game& game = Game::Instance();
    SystemManager& system = System();
    system.controls->SousaCanvasActive(false);
    system.SetEnabled(false);
    game.clock.Speed = 0;
    // Undoes a pause or slow motion.
    game.time.Scale = 1;
    FadeManager::Instance()->LoadScene("Title", 1);
}
