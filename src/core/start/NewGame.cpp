/*
 * Leads into the town, either on with a saved game or into a new one. Ask, AskHowToLook and Begin
 * form a chain that may stop at each question until the player answers. Both ways meet in
 * EnterTown.
 */
#include "core/start/NewGame.h"

#include "core/canvas/Windows.h"
#include "core/choices/SentakusiCommandManager.h"
#include "core/start/FadeManager.h"
#include "core/start/LoadGameManager.h"
#include "core/title/CanvasJoystickManager.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "persistence/saves/SlotPreview.h"
#include "persistence/settings/SettingManager.h"

namespace {

void EnterTown(bool loads, int player, float fade) {
    PlayButtonSoundEnter();
    // Filled in before the fade: this manager outlives the scenes, so those that follow can read
    // it.
    LoadGameManager& wayIn = *LoadGameManager::Instance();
    wayIn.LoadFlag = loads;
    wayIn.FirstPlayed = player;
    FadeManager::Instance()->LoadScene("LoadGameLaunch", fade);
}

} // namespace

void ContinueGame(float fade) {
    EnterTown(true, PreviewOf(SettingManager::Chosen().Slot).played, fade);
}

NewGame& NewGame::AddTo(Object& parent) {
    NewGame& way = parent.Add<NewGame>();
    SentakusiCommandManager::AddTo(parent);
    parent.Add<SentakuManager>();
    CanvasJoystickManager::AddTo(parent).onChosen = [&way] { way.Begin(); };
    return way;
}

// An empty slot has nothing to lose, so the warning is left out. Cancelling has no handler and
// changes nothing.
void NewGame::Ask() {
    if (PreviewOf(SettingManager::Chosen().Slot).state == SlotPreview::State::Empty)
        return AskHowToLook();
    PlayButtonSound();
    ShowSentakusi(*this, "title.startOver", {{"取消"}, {"确认", &NewGame::AskHowToLook}});
}

// Only before the very first game, and only fingers have the choice.
void NewGame::AskHowToLook() {
    if (SettingManager::Chosen().HasStarted || Game::Instance().layers.device != ui::Device::Touch)
        return Begin();
    PlayButtonSound();
    CanvasJoystickManager::Instance()->Open();
}

void NewGame::Begin() {
    // A refusal comes before HasStarted is saved, so the question about the controls can still be
    // asked next time.
    if (Prepare && !Prepare()) return;
    SettingManager& settings = *SettingManager::Instance();
    settings.HasStarted = true;
    settings.SaveSystem();
    EnterTown(false, LoadGameManager::Instance()->Designed, 0.5f);
}
