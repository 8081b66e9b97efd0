/*
 * Switches between the game and the windows of the menu. Begin() closes whatever shows, marks the
 * menu as open and takes the controls away; SettingBack() undoes this, and much of the rest is put
 * together from these two. A window gets its way back from GiveWay(), which leads to the menu or
 * to the game. Leaving for the title or quitting may go through SaveThen(), which saves first and
 * then runs the departure.
 */
#include "core/menus/Menus.h"

#include "conversation/PartnerSearch.h"
#include "conversation/phone/CanvasCallFriendManager.h"
#include "core/SystemManager.h"
#include "core/choices/SentakuManager.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/map/MapCamera.h"
#include "core/menus/CanvasGameSettingManager.h"
#include "core/menus/CanvasHelpManager.h"
#include "core/menus/CanvasMyCars.h"
#include "core/menus/CanvasPlayVideoAd.h"
#include "core/menus/CanvasTravel.h"
#include "core/menus/Warp.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "core/messages/Messages.h"
#include "core/start/BackToTitle.h"
#include "core/status/StatusManager.h"
#include "core/trophies/CanvasTrophyManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/looks/ColorPanel.h"
#include "engine/Game.h"
#include "persistence/saves/CanvasSelectSaveSlot.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/settings/SystemSettingManager.h"
#include "persistence/texts/Localize.h"
#include "vehicles/race/AgentRaceStarter.h"
#include "world/weather/CanvasWeatherManager.h"

namespace {

// Closes in the order written, and skips a window that has no instance.
template <class... Canvases> void CloseAll() {
    ((Canvases::Instance() ? Canvases::Instance()->Close() : void()), ...);
}

// A window that is shown with GiveWay() has to be listed here, or it would stay open beside the
// next one.
void CloseWindows() {
    CloseAll<CanvasGameSettingManager, CanvasTravel, CanvasHelpManager, SystemSettingManager,
             CanvasSelectSaveSlot, CanvasWeatherManager, CanvasCallFriendManager,
             CanvasTrophyManager, CanvasMyCars, MapCamera>();
}

} // namespace

void Menus::Started() {
    System().controls->On("Setting", *this, &Menus::ShowGameSetting);
    System().controls->On("Radar", *this, &Menus::ShowMap);
    System().controls->On("Help", *this, &Menus::ShowHelp);
    System().controls->On("Save", *this, &Menus::ShowSaveSlots);
    System().controls->On("Trophy", *this, &Menus::ShowTrophies);
}

void Menus::Begin() {
    CloseWindows();
    auto* message = CanvasSystemMassageManager::Instance();
    // The exchange gives the former state, so only the step from the game into the menu hides the
    // message; one that comes up later survives a change of window.
    if (!std::exchange(isOpen_, true) && message) message->Hide();
    // Runs again with each change of window, while SettingBack() gives back once.
    System().controls->TakeAway(*this);
}

void Menus::ShowGameSetting() {
    // Has to be read before Begin(), which sets isOpen_; afterwards it would always be false.
    const bool comesFromGame = !isOpen_;
    Begin();
    Ref(CanvasGameSettingManager::Instance())->Show(comesFromGame);
}

void Menus::SettingBack() {
    // Without an open menu this does nothing, so ShowStatus(), ShowEditor() or WarpTo() can call
    // it from anywhere. The flag falls before the windows close, so a call made meanwhile ends
    // here too.
    if (!std::exchange(isOpen_, false)) return;
    CloseWindows();
    System().controls->GiveBack(*this);
    System().messages->ShowHeldBack();
    if (auto* knockedOut = CanvasPlayVideoAd::Instance()) knockedOut->Look();
    Ref(SettingManager::Instance())->SaveSystem(); // SaveNews tells of a failure
}

std::function<void()> Menus::GiveWay() {
    // Chosen before Begin() sets isOpen_. With help opened by its key in the game, isOpen_ is
    // false and closing it leads to the game; opened from the menu or over another window, it
    // leads to the menu.
    const auto back = isOpen_ ? &Menus::ShowGameSetting : &Menus::SettingBack;
    Begin();
    // Keeps no pointer to this object, but finds the menus through System() when the window
    // closes.
    return [back] { (*System().menus.*back)(); };
}

// In each of these GiveWay() is an argument, so it has closed the old windows before Show() opens
// the new one.
void Menus::ShowSystemSetting() { Ref(SystemSettingManager::Instance())->Show(GiveWay()); }
void Menus::ShowHelp() { Ref(CanvasHelpManager::Instance())->Show(GiveWay()); }
void Menus::ShowTrophies() { Ref(CanvasTrophyManager::Instance())->Show(GiveWay()); }
void Menus::ShowTravel() { Ref(CanvasTravel::Instance())->Show(GiveWay()); }
void Menus::ShowMap() { Ref(MapCamera::Instance())->Show(GiveWay()); }
void Menus::ShowPhone() { Ref(CanvasCallFriendManager::Instance())->Show(GiveWay()); }
void Menus::ShowMyCars() { Ref(CanvasMyCars::Instance())->Show(GiveWay()); }
void Menus::AskBackToTitle() {
    // The last choice has no method, so picking it runs nothing of this class.
    ShowSentakusi(
        *this, "menu.toTitle.ask",
        {{"title.save", &Menus::SaveAndGoToTitle}, {"title.leave", &Menus::GoToTitle}, {"取消"}});
}

void Menus::SaveAndGoToTitle() { SaveThen(&Menus::GoToTitle); }

void Menus::GoToTitle() {
    CloseWindows();
    BackToTitle();
}

void Menus::CloseProgram() {
    // Static, because there may be no SystemManager at all. Without a running town there is no
    // game to lose, and the program ends without a question.
    const auto* town = SystemManager::Instance();
    if (town && town->IsRunning())
        town->menus->AskToQuit();
    else
        Game::Instance().hasQuit = true;
}

void Menus::AskToQuit() {
    ShowSentakusi(*this, "quit.ask",
                  {{"quit.save", &Menus::SaveAndQuit}, {"quit.quit", &Menus::Quit}, {"取消"}});
}

void Menus::SaveAndQuit() { SaveThen(&Menus::Quit); }

// Whoever sits in the paint shop has either the colour or the money.
void Menus::SaveThen(void (Menus::*leave)()) {
    CloseAll<ColorPanel>();
    const int slot = SettingManager::Chosen().Slot;
    SaveGameManager& saves = *Ref(SaveGameManager::Instance());
    // A slot that may be replaced is saved to directly, and the departure follows as the callback
    // of the save. Otherwise the window of the slots opens with two ways on: back through
    // GiveWay(), or the departure.
    if (saves.MayReplace(slot))
        saves.Save(slot, true, [this, leave] { (this->*leave)(); });
    else
        Ref(CanvasSelectSaveSlot::Instance())->Show(GiveWay(), [this, leave] { (this->*leave)(); });
}

void Menus::Quit() { Game::Instance().hasQuit = true; }

void Menus::NextTime() { System().clock->NextTime(); }

void Menus::ShowSaveSlots() { Ref(CanvasSelectSaveSlot::Instance())->Show(GiveWay()); }

// Beside this window the town lives on.
void Menus::ShowWeather() {
    Ref(CanvasWeatherManager::Instance())->Show(GiveWay());
    // Has to come after GiveWay(), whose Begin() takes the controls without a second argument;
    // this call then sets 1, the full pace.
    System().controls->TakeAway(*this, 1);
}

void Menus::ShowStatus() {
    // Ends the pause first, so isOpen_ is false while the status shows, and ReturnToMenu() has to
    // begin anew.
    SettingBack();
    Ref(StatusManager::Instance())
        ->ShowStatus(*System().m_Character, {*this, &Menus::ReturnToMenu});
}

void Menus::ReturnToMenu() {
    Begin();
    // Not ShowGameSetting(): with isOpen_ false by now, that would tell the window that the player
    // comes from the game.
    Ref(CanvasGameSettingManager::Instance())->Show(false);
}

void Menus::ShowEditor() {
    SettingBack();
    Ref(CanvasCharaEditManager::Instance())->Show(true);
}

void Menus::WarpHome() { WarpTo(*Ref(WarpPointHome())); }

void Menus::WarpTo(const Object& point) {
    // The player is moved while the controls are still taken away; only then does the pause end.
    Warp(point);
    SettingBack();
}

void Menus::ChangeCharacter(int index) {
    // Choosing who is already played changes nothing and keeps the partners, but still closes the
    // menu.
    if (index != System().m_CharaNum) {
        System().partners->Forget();
        System().ChangeSelectCharacter(index, true);
    }
    SettingBack();
}

void Menus::RaceAgain() {
    SettingBack();
    AgentRaceStarter::Instance()->RaceAgain();
}
