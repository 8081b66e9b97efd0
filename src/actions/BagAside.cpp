#include "actions/BagAside.h"

#include "characters/CharacterMarkers.h"
#include "kit/characters/OwnParts.h"

void BagAside::Lay(const Object& wearer) {
    const auto* bag = OwnPart<Kaban>(wearer, Among::Active);
    if (!bag) return;
    bag_ = bag->object;
    bag_->Add<OutOfTheWay>();
    bag_->SetActive(false);
}

void BagAside::TakeBack() {
    if (bag_) {
        if (auto* mark = bag_->Get<OutOfTheWay>()) mark->Destroy();
        bag_->SetActive(true);
    }
    bag_ = nullptr;
}
