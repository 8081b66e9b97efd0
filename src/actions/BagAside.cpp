/*
 * Switches a bag off and later restores it, with a mark on the bag that remembers its state.
 */
#include "actions/BagAside.h"

#include "characters/CharacterMarkers.h"
#include "kit/characters/OwnParts.h"

void BagAside::Lay(const Object& wearer) {
    const auto* bag = OwnPart<Kaban>(wearer);
    // A second mark would record the bag as not worn.
    if (!bag || bag->object->Get<OutOfTheWay>()) return;
    bag_ = bag->object;
    bag_->Add<OutOfTheWay>().isWorn = bag_->IsOwnActive();
    bag_->SetActive(false);
}

void BagAside::TakeBack() {
    if (auto* mark = bag_ ? bag_->Get<OutOfTheWay>() : nullptr) mark->End();
    bag_ = nullptr;
}

void OutOfTheWay::End() {
    object->SetActive(isWorn);
    Destroy();
}
