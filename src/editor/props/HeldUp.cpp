#include "editor/props/HeldUp.h"

#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "editor/props/ItemEquip.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/ik/CharacterIK.h"
#include "kit/vehicles/VehicleController.h"

void HeldUp::Begin(Object& who, Object& thing, std::string_view pose) {
    auto* held = who.Get<HeldUp>();
    if (!held) held = &who.Add<HeldUp>();
    held->thing_ = thing;
    held->isUp_ = true;
    held->pose_ = pose;
}

std::string_view HeldUp::StateFor(AnimationLayer layer) {
    return layer == AnimationLayer::RightArm && thing_ && isUp_ ? pose_ : std::string_view();
}

// Nor before a headboard, or with a handlebar, a swing's chain or a friend in that hand.
bool HeldUp::HasRoom() const {
    const auto* sleep = object->Get<Sleep>();
    const auto* limbs = object->Get<CharacterIK>();
    const bool isInWay =
        (sleep && sleep->SatOnFlag) || (limbs && limbs->WeightOf(Limb::RightHand) > 0);
    return System().controls->inStudio || (!isInWay && PutAside::HasRoom(*object));
}

void HeldUp::Frame() {
    if (!thing_) return Destroy();
    if (isUp_ == HasRoom()) return;
    isUp_ = !isUp_;
    thing_->SetActive(isUp_);
    ChooseStates();
}

void HeldUp::Destroyed() {
    if (!object->IsEnding()) ChooseStates();
}

void HeldUp::ChooseStates() {
    if (auto* body = object->Get<AnimatorMonitor>()) body->DetermineStates();
}

void PutAside::Begin(Object& who) {
    if (!who.Get<PutAside>()) who.Add<PutAside>();
}

bool PutAside::HasRoom(const Object& who) {
    return System().controls->inStudio || !who.GetAbove<VehicleController>();
}

void PutAside::Frame() {
    if (isAside_ != HasRoom(*object)) return;
    isAside_ = !isAside_;
    const auto& body = *object->Get<CharacterStatus>();
    for (const Ref<Object>& hand : {body.HandLtrm, body.HandRtrm})
        if (hand)
            for (const auto* held : hand->GetAllBelow<ItemEquipPosemode>(Among::All))
                held->object->SetActive(!isAside_);
}
