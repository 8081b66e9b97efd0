/*
 * Hides what somebody holds while that hand has no room for it, and shows it again afterwards.
 * Begin attaches the component to a character; from then on Frame looks at both hands, each with
 * its own flag, so one can be put aside while the other stays.
 */
#include "editor/props/PutAside.h"

#include "actions/Carry.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "editor/props/ItemEquip.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/actions/HandWork.h"
#include "props/items/FullHand.h"

namespace {

// A weapon fills one hand only: a left-handed one says yes for the left and no for the right.
bool HasWeapon(const Object& who, Limb hand) {
    const auto* items = who.Get<Inventory>();
    const Item* weapon = items && !items->IsEmptyHanded() ? items->GetCurrentItem() : nullptr;
    return weapon && weapon->IsLeftHanded == (hand == Limb::LeftHand);
}

} // namespace

void PutAside::Begin(Object& who) {
    // May be called for every item given, as a second component is never added.
    if (!who.Get<PutAside>()) who.Add<PutAside>();
}

// Below a roof, before a headboard, in somebody's arms, or with a wheel, a swing's chain, a friend,
// a weapon or a present in that hand.
bool PutAside::HasRoom(Limb hand) const {
    const auto* sleep = object->Get<Sleep>();
    const auto* limbs = object->Get<CharacterIK>();
    const bool isInWay = object->GetAbove<VehicleController>() || (sleep && sleep->SatOnFlag) ||
                         ArmsAround(*object) || (limbs && limbs->WeightOf(hand) > 0) ||
                         HasWeapon(*object, hand) ||
                         (hand == Limb::RightHand && FullHand::IsFull(*object));
    return System().controls->inStudio || !isInWay;
}

void PutAside::Frame() {
    const auto& body = *object->Get<CharacterStatus>();
    Look(Limb::LeftHand, body.HandLtrm.Get(), isLeftAside_);
    Look(Limb::RightHand, body.HandRtrm.Get(), isRightAside_);
}

void PutAside::Look(Limb limb, const Object* hand, bool& isAside) {
    if (!hand) return;
    const auto things = hand->GetAllBelow<ItemEquipPosemode>(Among::All);
    // Equal flags mean the state is out of date. Not aside (false) and no room (false) turns to
    // aside, and the things are switched off. Otherwise they are not touched.
    if (isAside == HasRoom(limb)) {
        isAside = !isAside;
        for (const auto* held : things) held->object->SetActive(!isAside);
    }
    if (isAside) return;
    for (Object* tool : ToolsIn(hand, *object)) tool->SetActive(things.empty());
}
