// The groups that the town's people belong to. The options of their names show and hide them.
//   Object& girl = AddCharacter(*Population::Instance()->CharacterGirls, who, at);
#pragma once

#include "core/Manager.h"

class Population : public ManagerOf<Population> {
public:
    Ref<Object> CharacterBoys, CharacterGirls, CharacterTeachers, CharacterClerks, CharacterPolices,
        CharacterPasserby, CharacterEnemy;
    Ref<Object> Chara_MobAll; // the crowd, which follows the player about

    bool IsCrowdOff = false; // nor is the main character there who is not played

    void MakeGroups(Object& people);
    bool Hides(const Object& who) const; // whatever they do

    void Frame() override; // as the player has chosen

private:
    void ShowOtherMain(bool isShown);

    Ref<Object> hidden_; // a main character
};
