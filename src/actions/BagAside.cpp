#include "actions/BagAside.h"

#include "characters/CharacterMarkers.h"

void BagAside::Lay(const Object& wearer) {
    const auto* bag = wearer.GetBelow<Kaban>();
    if (!bag) return;
    bag_ = bag->object;
    bag_->SetActive(false);
}

void BagAside::TakeBack() {
    if (bag_) bag_->SetActive(true);
    bag_ = nullptr;
}
