// What people strike with.
#include "actions/combat/CharacterMelee.h"
#include "props/weapons/Templates.h"

namespace {

constexpr const char *kHammer = "Weapon/Obj_PikopikoHammer", *kToyHit = "toyHit";

// Looks and sound may change in toy mode, the numbers don't.
struct Swung {
    const char *name, *model;
    float damage, reach; // metres
    float tip;           // metres above the fist
    const char* carried = "";
    const char* toy = ""; // in toy mode
    bool isHideObj = false;
};
constexpr Swung kSwung[] = {
    {"Katana", "Scene/Katana", 20, 1.6f, 0.6f, "carry-on-shoulder", "", true},
    {"BambooSword", "Scene/BambooSword", 10, 1.6f, 0.6f, "carry-on-shoulder"},
    {"Keibou", "Scene/Keibou", 15, 1.5f, 0.4f, "", kHammer},
    {"PikopikoHammer", kHammer, 10, 1.4f, 0.35f},
};

// Calls no Hold, so a fist gets no model here. The usual moves are set first; toy mode then
// replaces both sets, the sound and the dust, while the force of 110 and the single hit stay.
void BuildFist(Object& item) {
    item.Add<CharacterMelee>([](CharacterMelee& fist) {
        fist.StandingUse = {{{"Attack Left"}, {"Attack Right"}, {"Attack Combo"}}};
        fist.MovingUse = {{{"Punch", true}}};
        fist.m_AttackSound = {"Swing"};
        fist.m_ImpactForce = 110;
        fist.m_SingleHit = true;
        if (!IsToyMode()) return;
        fist.StandingUse = fist.MovingUse = {{{"hone01", true}}}; // whirling arms
        fist.m_AttackSound = {kToyHit};
        fist.m_DefaultDust = "Effect/AttackSparkStar";
    });
}

void BuildSwung(Object& item, const Swung& kind) {
    // Takes both the mode and a toy of its own. Keibou then looks like the hammer and sounds like
    // "toyHit", but keeps its damage of 15 and reach of 1.5; Katana has no toy and stays a katana.
    const bool isToy = *kind.toy && IsToyMode();
    Hold(item, isToy ? kind.toy : kind.model);
    item.Add<CharacterMelee>([&](CharacterMelee& weapon) {
        weapon.StandingUse = weapon.MovingUse = {{{"strike", true}, {"slash", true}}};
        weapon.HoldState = kind.carried;
        weapon.m_AttackSound = {isToy ? kToyHit : "Swing"};
        weapon.m_DamageAmount = kind.damage;
        weapon.Reach = kind.reach;
        weapon.Tip = {0, kind.tip, 0};
        weapon.isHideObj = kind.isHideObj;
    });
}

} // namespace

void AddSwung(const WeaponTemplates& to) {
    to.Add("Fist", BuildFist);
    // BuildSwung asks for the mode on each build, so nothing about it is fixed here.
    for (const Swung& kind : kSwung)
        to.Add(kind.name, [&kind](Object& item) { BuildSwung(item, kind); });
}
