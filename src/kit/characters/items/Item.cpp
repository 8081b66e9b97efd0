#include "kit/characters/items/Item.h"

#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/items/Inventory.h"

void Item::Created() {
    owner_ = object->GetAbove<Inventory>(Among::All);
    if (IsBareHands()) SetFistZoomONOFF();
}

std::string_view Item::ItemName() const {
    return m_ItemType ? std::string_view(m_ItemType->name) : std::string_view();
}

void Item::SetFistZoomONOFF() {
    const Object* wielder = Wielder();
    if (IsBareHands() && wielder) m_CanAim = wielder->tag != "Player";
}

Inventory* Item::Owner() const { return owner_.Get(); }

void Item::SetActive(bool active) { object->SetActive(active); }

Object* Item::Wielder() const { return owner_ ? owner_->object.Get() : nullptr; }

std::string_view Item::StateFor(AnimationLayer layer) {
    return layer == AnimationLayer::RightArm ? std::string_view(HoldState) : std::string_view();
}

void Item::ShowState() {
    Object* wielder = Wielder();
    auto* monitor = wielder ? wielder->Get<AnimatorMonitor>() : nullptr;
    if (monitor) monitor->DetermineStates();
}
