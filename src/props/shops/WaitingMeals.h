// What has been paid for and stands untouched on the tables: a save keeps it there.
#pragma once

#include "engine/objects/Object.h"
#include "persistence/saves/SaveKeeper.h"

#include <string>
#include <vector>

class WaitingMeals : public ComponentOf<WaitingMeals>, public SaveKeeper {
public:
    static constexpr int kOrder = 1; // once the props are there, which may be chairs

    struct Order {
        std::string item; // as data know it
        Vec3 seat;        // where that is
    };

    void Started() override;
    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;

private:
    std::vector<Order> loaded_;
};
