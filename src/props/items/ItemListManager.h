// What the player carries: a button for each thing, to use it or to give it away.
#pragma once

#include "core/canvas/CanvasOf.h"

class CharacterStatus;
struct ItemSub;

class ItemListManager : public CanvasOf<ItemListManager> {
public:
    enum class ItemAction { Use, Give };

    Ref<CharacterStatus> m_CharacterStatus;        // whose they are
    std::vector<std::shared_ptr<ItemSub>> itemsub; // as they were when the list opened
    ItemAction itemAction = ItemAction::Use;

    void ShowCharacterItem(ItemAction action);
    void ShowToUse() { ShowCharacterItem(ItemAction::Use); }

    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;
};
