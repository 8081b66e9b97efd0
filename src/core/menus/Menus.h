// The menu and the windows that it leads to, which pause the game. One of them shows at a time.
#pragma once

#include "engine/objects/Object.h"

class Menus : public ComponentOf<Menus> {
public:
    bool IsOpen() const { return isOpen_; } // any of them
    void ShowGameSetting();
    void SettingBack(); // to the game

    // Closing these leads back to the menu, or to the game where the player came from there.
    void ShowSystemSetting();
    void ShowHelp();
    void ShowTrophies();
    void ShowTravel();
    void ShowMap();
    void ShowPhone();
    void ShowMyCars();
    void AskBackToTitle();

    // The player closes the program's window. In the middle of a game this only asks, however
    // often: what is not saved is lost, and a key that is held down closes many times.
    static void CloseProgram();

    void ShowSaveSlots(); // after a save the game goes on
    void NextTime();      // the menu stays, and shows it

    // These end the pause.
    void ShowWeather();
    void ShowStatus();   // of who is played
    void ReturnToMenu(); // to the tile that led away from it
    void ShowEditor();
    void WarpHome();
    void WarpTo(const Object& point);
    void ChangeCharacter(int index);
    void RaceAgain();

    void Started() override;

private:
    void Begin();
    void SaveAndGoToTitle();
    void GoToTitle();
    void AskToQuit();
    void SaveAndQuit();
    void SaveThen(void (Menus::*leave)()); // who can't save stays
    void Quit();
    std::function<void()> GiveWay(); // to another window, which calls this as it closes

    bool isOpen_ = false;
};
