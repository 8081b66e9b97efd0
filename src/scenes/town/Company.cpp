// What the town's people have in common with each other, and what only some of them do.
#include "characters/CharacterStatus.h"
#include "core/population/Population.h"
#include "engine/objects/Scene.h"
#include "npc/crowd/MobPeopleManager.h"
#include "npc/fights/BiggerAI.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/breaking/AttackStartAlertOnDamage.h"

#include <map>

namespace {

// By their numbers.
constexpr int kFamilies[][2] = {{5, 147},  {6, 134},  {26, 142}, {47, 136},
                                {61, 143}, {81, 133}, {100, 101}};
// Written in both directions by JoinFamilies, so that neither side of a pair is left with its
// former value towards the other.
constexpr int kLove = 200;

constexpr const char* kLord = "MobMan_Shiro_Tono";
constexpr const char* kRetainers[] = {"MobMan_Shiro_KeraiL", "MobMan_Shiro_KeraiR"};

constexpr const char* kStreetOfficer = "MobMan_Keikan_135";

constexpr const char* kGiant = "MobMan_Netaro";
constexpr float kGiantSize = 2.4f;

// Gathers everybody by ID first and then links the pairs both ways: for {5, 147}, person 5 gets
// 200 at index 147 and person 147 gets 200 at index 5. If two people share an ID, the one found
// last counts.
void JoinFamilies(const Scene& scene) {
    std::map<int, CharacterStatus*> people;
    for (const auto& root : scene.Roots())
        for (CharacterStatus* who : root->GetAllBelow<CharacterStatus>(Among::All))
            people[who->ID] = who;
    for (const auto& [one, other] : kFamilies) {
        // Asking the map for an unknown ID enters a null, so a family with somebody missing is
        // passed over whole.
        if (!people[one] || !people[other]) continue;
        people[one]->Likability[size_t(other)] = kLove;
        people[other]->Likability[size_t(one)] = kLove;
    }
}

// Whoever strikes the lord has them to deal with.
void GuardLord(const Object& people) {
    Object* lord = people.Child(kLord);
    if (!lord) return;
    auto& alert = lord->Add<AttackStartAlertOnDamage>();
    for (const char* name : kRetainers)
        if (Object* retainer = people.Child(name)) alert.Objs.emplace_back(*retainer);
}

} // namespace

// Population must be filled before this runs: lord, officer and giant are looked up by name, and
// whoever is not found is skipped without a message. The officer joins the Mobs, so the manager
// that FitCrowd adds has to exist by then.
void FitCompany(const TownSite& site) {
    const Population& groups = *Population::Instance();
    JoinFamilies(site.scene);
    GuardLord(*groups.CharacterPasserby);
    if (Object* officer = groups.CharacterPolices->Child(kStreetOfficer))
        MobPeopleManager::Instance()->Mobs.emplace_back(officer);
    if (Object* giant = groups.CharacterEnemy->Child(kGiant)) {
        giant->tag = "Enemy";
        giant->SetLocalScale(Vec3{kGiantSize});
        giant->Add<BiggerAI>();
    }
}
