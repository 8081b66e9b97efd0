// 21 stores for what the player has built. They belong to the computer, so every slot sees them. A
// store is read and checked before anything is taken away.
#pragma once

#include "core/Manager.h"
#include "editor/stores/StoredProp.h"

#include <optional>

class PropsStores : public ManagerOf<PropsStores> {
public:
    static constexpr int kCount = 21;

    int SaveSlotNum = 0;
    void ItemPropsSaveSlotChange(bool bl); // the next one, or the one before

    // Asks first if props would go that no store keeps, and tells how it went.
    void ItemPropsSaveLoad(bool saveflag);
    bool Save() const;
    bool Load(); // false: it cannot be read, and all props stay

private:
    std::optional<StoredProps> Read(int number) const; // none: damaged
    bool HasInAnother(const StoredProps& props) const; // than the chosen one
    const char* QuestionBeforeSaving() const;          // none: nothing would be lost
    const char* QuestionBeforeLoading() const;
    void SaveLoadNow(bool saveflag);
};
