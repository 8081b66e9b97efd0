// The prank bombs that the player has laid. They wait for the first foot that is not the player's,
// also after loading.
//   PrankBombs::Instance()->Arm(*bomb, &who);
#pragma once

#include "core/Manager.h"
#include "persistence/saves/SaveKeeper.h"

class PrankBombs : public ManagerOf<PrankBombs>, public SaveKeeper {
public:
    void Arm(Object& bomb, Object* who); // none: nobody knows any more who laid it

    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;
};
