#include "characters/MaterialManager.h"

#include "core/SystemManager.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/items/Item.h"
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
    Properties values = part.Override();
    if (values.Number(kRim) == width) return;
    values.Set(kRim, width);
    part.SetOverride(std::move(values));
}

} // namespace

void MaterialManager::OutlineCharaONOFF(bool bl) const {
    for (const Ref<Object>& played : System().ChangeCharacter)
        if (played)
            for (MeshRenderer* part : played->GetAllBelow<MeshRenderer>(Among::All))
                if (CanHaveRim(*part)) SetRim(*part, bl ? kWidth : 0);
}

std::vector<Object*> MaterialManager::GetPlayerWeapons() const {
    std::vector<Object*> weapons;
    for (const Ref<Object>& played : System().ChangeCharacter)
        if (played)
            for (const Item* weapon : played->GetAllBelow<Item>(Among::All))
                weapons.push_back(weapon->object.Get());
    return weapons;
}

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
