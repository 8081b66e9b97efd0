// Who fights the player just now. A fight has music of its own.
#pragma once

#include "core/Manager.h"

#include <map>

class CharacterAI;

class Battles : public ManagerOf<Battles> {
public:
    int BattleCnt = 0;
    std::vector<Ref<Object>> EnemyObjs; // whom missions and events want found: on the map, too

    void Seek(const Component& event, std::vector<Ref<Object>> whom); // in place of its last ones

    void Join(CharacterAI& angry);          // with somebody
    std::vector<Object*> Foes() const;      // of the player; police cars, too
    std::vector<Object*> Treasures() const; // things among what is sought
    Object* FoeWithin(float metres) const;  // the nearest one of the player; none: nobody is there
    static bool IsOn(); // around the player, whoever fights; or an enemy is near
    // An enemy whom a mission or an event has brought near somebody; none: all is quiet there.
    static Object* DangerTo(const Object& who);

    void Started() override;

private:
    void Count();

    std::vector<Ref<CharacterAI>> angry_;
    std::map<Id, std::vector<Ref<Object>>> sought_; // by event
};
