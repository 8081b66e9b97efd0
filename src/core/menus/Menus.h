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
    void ShowPhone();
    void AskBackToTitle();

    void ShowSaveSlots(); // after a save the game goes on
    void NextTime();      // the menu stays, and shows it

    // These end the pause.
    void ShowWeather();
    void ShowStatus(); // of who is played
    void WarpHome();
    void WarpTo(const Object& point);
    void ChangeCharacter(int index);

    void Started() override;

private:
    void Begin();
    void GoToTitle();
    std::function<void()> GiveWay(); // to another window, which calls this as it closes

    bool isOpen_ = false;
};
