// The toys of those who can be played: a save keeps them, and the dealer comes to town for whoever
// has one that shoots. Who changes clothes keeps theirs anyway.
#pragma once

#include "core/Manager.h"
#include "persistence/saves/SaveKeeper.h"

#include <memory>
#include <vector>

struct ItemType;

class OwnedWeapons : public ManagerOf<OwnedWeapons>, public SaveKeeper {
public:
    static constexpr int kNone = -1;

    // Rounds of what shoots, pieces of everything else.
    static int AmountOf(const ItemType& weapon, int CharaNum);
    static bool CheckWeaponShop();   // whether the dealer has a customer
    static void GiveBeamLaunchers(); // the reward for who has been inside the gang's house

    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;

    void Started() override;

private:
    void MesWeaponHimawariInvoke();                              // where to find some
    static std::vector<std::shared_ptr<const ItemType>> Kinds(); // all that hands can hold
};
