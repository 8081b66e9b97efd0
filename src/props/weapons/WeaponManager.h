// Sets the toy mode: everybody's weapons are sillier then, such as a duck that squirts in place of
// a dart blaster. Templates follow the option FunnyMode, so that later ones are as the others are.
#pragma once

#include "core/Manager.h"

class WeaponManager : public ManagerOf<WeaponManager> {
public:
    Ref<Object> WeaponTest; // every weapon, for a player of this name alone
    std::string WeaponTestName = "ソラクモアメ";

    static void ChangeFunnyModeWeapon(); // after the option has changed

    void Started() override;

private:
    void MakeWeaponTeest();
};
