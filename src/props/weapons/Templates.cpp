/*
 * Registers weapons under "Item/" and poses them in the hand. Add looks the type up once, then
 * wraps the builder so that each item built gets it.
 */
#include "props/weapons/Templates.h"

#include "art/machines/Weapons.h"
#include "engine/objects/Resources.h"
#include "kit/characters/items/Item.h"
#include "math/Rotation.h"
#include "persistence/settings/SettingManager.h"
#include "props/Props.h"

void WeaponTemplates::Add(const std::string& name, Build build) const {
    resources.Register("Item/" + name,
                       [type = types->Find(name), build = std::move(build)](Object& item) {
                           build(item);
                           // Comes after build, which has to add the Item that this line looks
                           // for.
                           item.Get<Item>()->m_ItemType = type;
                       });
}

bool IsToyMode() { return SettingManager::Chosen().FunnyMode; }

Ref<Object> Hold(Object& item, const std::string& model, bool isLeft) {
    const Mat4 grip = art::InHand(isLeft);
    item.SetLocalPose(grip[3].Xyz(), RotationOf(grip));
    return AddProp(item, model);
}
