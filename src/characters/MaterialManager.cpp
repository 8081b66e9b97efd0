/*
 * Keeps rims and weapon colours in step with the settings by writing overrides on mesh parts; the
 * shared materials stay untouched. Frame does its round only when FrameCnt reaches kSlot, so a
 * change of clothes, weapon or setting shows at the next round. Whoever is played gets rims on all
 * fitting parts, while those passed to AddOutline get them on body and clothes only. Weapons are
 * gathered anew each round from hands and from PickupWeapons.
 */
#include "characters/MaterialManager.h"

#include "core/SystemManager.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/items/Item.h"
#include "npc/CharacterAI.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr int kSlot = 14; // of the frames: somebody may have changed clothes, or taken something up
constexpr const char *kRim = "_Outline", *kColor = "_Color";
constexpr float kWidth = 0.008f; // metres
const Vec4 kPink{Channels(0xff7eb6), 1};

// Eyes, glass and what shines have none.
bool CanHaveRim(const MeshRenderer& part) {
    return part.SharedMaterial() && part.SharedMaterial()->look == Look::Solid &&
           part.object->name != "pupil";
}

void SetRim(MeshRenderer& part, float width) {
    // Starts from the override that is there, so a colour set by ChangeWeapons outlives a change
    // of rim.
    Properties values = part.Override();
    if (values.Number(kRim) == width) return;
    // Without a rim the entry goes altogether; no zero is left behind in the override.
    if (width > 0)
        values.Set(kRim, width);
    else
        values.Remove(kRim);
    part.SetOverride(std::move(values));
}

// Uniforms and what pupils wear for sports stay as they are.
bool WearsNewClothes(const Object& who) {
    using enum Cloth;
    constexpr Cloth kPlain[] = {SeihukuA, SeihukuB, Swim, BaseBall, Ballet, Gym, Rikujo};
    const auto* mind = who.Get<CharacterAI>();
    return mind && mind->isClothChanged && !std::ranges::count(kPlain, mind->isClothType);
}

// From farther away nobody sees it, and a crowd is drawn faster without.
bool IsNear(const Object& who) {
    constexpr float kSeen = 12; // metres
    // Both sides are squares: 12 metres are compared as 144, which spares a root.
    return System().GetDistancePlayer(who.Position()) < kSeen * kSeen;
}

void SetRimOfClothes(Object& who, float width) {
    const auto* animator = who.Get<Animator>();
    if (!animator || !animator->Body) return;
    // Parts that share the body's material count as clothes; hair, weapons or whatever else has
    // its own is passed over.
    for (MeshRenderer* part : who.GetAllBelow<MeshRenderer>(Among::All))
        if (part->SharedMaterial() == animator->Body->SharedMaterial()) SetRim(*part, width);
}

} // namespace

void MaterialManager::OutlineCharaONOFF(bool bl) {
    for (const Ref<Object>& played : System().ChangeCharacter)
        if (played)
            for (MeshRenderer* part : played->GetAllBelow<MeshRenderer>(Among::All))
                if (CanHaveRim(*part)) SetRim(*part, bl ? kWidth : 0);
    // Comes before the loop below, which relies on every entry being there.
    std::erase_if(dressed_, [](const Ref<Object>& who) { return !who || !WearsNewClothes(*who); });
    // Those played had their rims above. Here they could lose them again by standing more than 12
    // metres off.
    for (const Ref<Object>& who : dressed_)
        if (System().GetPlayerNum(*who) == SystemManager::kNoPlayer)
            SetRimOfClothes(*who, bl && IsNear(*who) ? kWidth : 0);
}

void MaterialManager::AddOutline(Object& dressed) {
    // Somebody who changes clothes twice is still listed once.
    if (!std::ranges::count(dressed_, &dressed, &Ref<Object>::Get)) dressed_.emplace_back(dressed);
}

std::vector<Object*> MaterialManager::GetPlayerWeapons() const {
    std::vector<Object*> weapons;
    for (const Ref<Object>& played : System().ChangeCharacter)
        if (played)
            for (const Item* weapon : played->GetAllBelow<Item>(Among::All))
                weapons.push_back(weapon->object.Get());
    return weapons;
}

// Change edits the values and tells whether it did; only then is the override written back. Hands
// and PickupWeapons may name the same weapon: the second pass then finds nothing left to change.
template <class Change> void MaterialManager::ChangeWeapons(Change change) const {
    std::vector<Object*> weapons = GetPlayerWeapons();
    for (const Ref<Object>& weapon : PickupWeapons)
        if (weapon) weapons.push_back(weapon.Get());
    for (Object* weapon : weapons)
        for (MeshRenderer* part : weapon->GetAllBelow<MeshRenderer>(Among::All)) {
            Properties values = part->Override();
            if (change(values)) part->SetOverride(std::move(values));
        }
}

void MaterialManager::SetWeaponPink() const {
    ChangeWeapons([](Properties& values) {
        // A part that has a colour already keeps it, so repeated rounds cost no new overrides.
        if (values.Has(kColor)) return false;
        values.Set(kColor, kPink);
        return true;
    });
}

void MaterialManager::ResetWeaponColor() const {
    ChangeWeapons([](Properties& values) {
        if (!values.Has(kColor)) return false;
        values.Remove(kColor);
        return true;
    });
}

void MaterialManager::Frame() {
    if (SystemManager::FrameCnt != kSlot) return;
    const Settings& chosen = SettingManager::Chosen();
    OutlineCharaONOFF(chosen.CharaOutline);
    if (chosen.WeaponColorChange)
        ResetWeaponColor();
    else
        SetWeaponPink();
}
