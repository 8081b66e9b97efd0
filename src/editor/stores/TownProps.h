// What stands in the town, as records and back. It belongs to the saved game. While one plays,
// others take its place over some frames, in which time stands still.
#pragma once

#include "core/Manager.h"
#include "editor/stores/StoredProp.h"
#include "persistence/saves/SaveKeeper.h"

class TownProps : public ManagerOf<TownProps>, public SaveKeeper {
public:
    StoredProps All() const;
    void Replace(StoredProps by);
    bool AreComing() const { return !coming_.empty(); }

    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;
    void Started() override; // those of the saved game are there before anybody looks
    void Frame() override;

private:
    void MakeNext();
    void End();

    StoredProps coming_;
    size_t next_ = 0;
    std::vector<Ref<Object>> falling_; // once all are there: what they stand on may come last
};
