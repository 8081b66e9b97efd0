/*
 * Ties the groups of townspeople to the player's options and applies these again with each frame.
 * Groups that MakeGroups has not yet made are skipped. The main character who is not played is
 * handled apart, by IsCrowdOff alone, and hidden_ remembers who that is, so that the right one can
 * be brought back.
 */
#include "core/population/Population.h"

#include "core/SystemManager.h"
#include "kit/characters/HeldBody.h"
#include "npc/CharacterAI.h"
#include "persistence/settings/SettingManager.h"

namespace {

// An option is compared with shows, since one of them works the other way round: the enemies are
// there while EnemyOFF is false.
constexpr struct Group {
    Ref<Object> Population::*object;
    const char* name;
    bool Settings::*setting;
    bool shows = true; // where it is on
} kGroups[] = {{&Population::CharacterBoys, "Boys", &Settings::BoysON},
               {&Population::CharacterGirls, "Girls", &Settings::GirlsON},
               {&Population::CharacterTeachers, "Teachers", &Settings::TeachersON},
               {&Population::CharacterClerks, "Clerks", &Settings::ClerksON},
               {&Population::CharacterPolices, "Police", &Settings::PoliceON},
               {&Population::CharacterPasserby, "Passers-by", &Settings::PasserbyON},
               {&Population::Chara_MobAll, "Crowd", &Settings::PasserbyON},
               {&Population::CharacterEnemy, "Enemies", &Settings::EnemyOFF, false}};

// As a rule the first one.
Object* MainWhoIsNotPlayed() {
    const SystemManager& town = System();
    return town.ChangeCharacter[town.m_CharaNum == 0 ? 1 : 0].Get();
}

} // namespace

void Population::MakeGroups(Object& people) {
    for (const Group& group : kGroups) this->*group.object = people.AddChild(group.name);
}

// Being inactive for some other reason does not count, only being hidden_ or having a parent that
// is switched off.
bool Population::Hides(const Object& who) const {
    const Object* group = HeldBody::OwnParent(who);
    return hidden_ == &who || (group && !group->IsActive());
}

void Population::Frame() {
    const Settings& chosen = SettingManager::Chosen();
    for (const Group& group : kGroups)
        if (const Ref<Object>& people = this->*group.object)
            people->SetActive(chosen.*group.setting == group.shows &&
                              !(IsCrowdOff && people == Chara_MobAll));
    ShowOtherMain(!IsCrowdOff);
}

// Whoever is asleep at home comes out in the morning.
void Population::ShowOtherMain(bool isShown) {
    // If the lead changes meanwhile, the wanted one is no longer hidden_: the former is shown
    // again, unless asleep, before the other takes the place. The hidden one is switched off anew
    // in each frame, which undoes whatever else has switched them on.
    const Ref<Object> wanted = isShown ? nullptr : MainWhoIsNotPlayed();
    if (hidden_ && hidden_ != wanted) {
        const auto* mind = hidden_->Get<CharacterAI>();
        hidden_->SetActive(!mind || !mind->isSleepDiss);
    }
    hidden_ = wanted;
    if (hidden_) hidden_->SetActive(false);
}
