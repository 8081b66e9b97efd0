// What people have put on the town's own tables. It belongs to the saved game, and stands before
// the same seats again.
#pragma once

#include "editor/stores/StoredProp.h"
#include "engine/objects/Object.h"
#include "persistence/saves/SaveKeeper.h"

class TownTables : public ComponentOf<TownTables>, public SaveKeeper {
public:
    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;
    void Started() override;

private:
    struct Served {
        Vec3 seat;        // where it is
        StoredProp thing; // with its place in the world: the sitter may have turned the chair
    };
    friend auto SavedFields(Served& served) { return std::tie(served.seat, served.thing); }

    std::vector<Served> coming_;
};
