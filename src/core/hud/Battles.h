// Who fights the player just now. A fight has music of its own.
#pragma once

#include "core/Manager.h"

class CharacterAI;

class Battles : public ManagerOf<Battles> {
public:
    int BattleCnt = 0;
    std::vector<Ref<Object>> EnemyObjs; // of a mission: the map shows them, too

    void Join(CharacterAI& angry);         // with somebody
    std::vector<Object*> Foes() const;     // of the player
    Object* FoeWithin(float metres) const; // the nearest one of the player; none: nobody is there

    void Started() override;

private:
    void Count();

    std::vector<Ref<CharacterAI>> angry_;
};
