// 21 stores for what the player has built. They belong to the computer, so every slot sees them. A
// store is read and checked before anything is taken away, and its props come back over some
// frames, while time stands still.
#pragma once

#include "core/Manager.h"
#include "editor/stores/StoredProp.h"

#include <vector>

class PropsStores : public ManagerOf<PropsStores> {
public:
    static constexpr int kCount = 21;

    int SaveSlotNum = 0;
    void ItemPropsSaveSlotChange(bool bl); // the next one, or the one before

    void ItemPropsSaveLoad(bool saveflag); // tells the player how it went
    bool Save() const;
    bool Load(); // false: it cannot be read, and all props stay
    bool IsLoading() const { return !waiting_.empty(); }

    void Frame() override;

private:
    struct Waiting {
        StoredPlace place;
        StoredItem item;
        StoredColor color;
    };
    std::optional<std::vector<Waiting>> ReadStore() const; // none: damaged
    void Begin(std::vector<Waiting> props);
    void Make(const Waiting& stored);
    void End();
    void GoOn() const;

    std::vector<Waiting> waiting_;
    size_t next_ = 0;
    std::vector<Ref<Object>> falling_; // once all are there: what they stand on may come last
    float scale_ = 1;                  // of time, as it was before
};
