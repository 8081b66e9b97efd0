// What lies about in the town, and what the player has put down there: a save keeps both.
#pragma once

#include "core/Manager.h"
#include "math/Rotation.h"
#include "persistence/saves/SaveKeeper.h"

#include <map>
#include <string>

struct ItemSub;

class PickupItemActiveManager : public ManagerOf<PickupItemActiveManager>, public SaveKeeper {
public:
    // By names that stay: what is there from the beginning, and what has to be found out first.
    std::map<std::string, Ref<Object>> Items, Hidden;

    Object* Hide(const std::string& name); // one of the items; none: there is no such thing

    // It can be taken up again. None if nothing shows such an item.
    Object* PutDown(const ItemSub& item, Vec3 at, Quat turn);

    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;

private:
    std::vector<Ref<Object>> putDown_; // lifts and stages take along what lies on them
};
