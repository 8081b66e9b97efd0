// What the player carries: a button for each thing, to use it or to give it away.
#pragma once

#include "core/choices/QuestionOf.h"

class CharacterStatus;
struct ItemSub;

class ItemListManager : public QuestionOf<ItemListManager> {
public:
    enum class ItemAction { Use, Give };

    Ref<CharacterStatus> m_CharacterStatus;        // whose they are
    std::vector<std::shared_ptr<ItemSub>> itemsub; // as they were when the list opened
    ItemAction itemAction = ItemAction::Use;

    void ShowCharacterItem(ItemAction action, const BoundCall<>& ifClosed = {});
    void ShowToUse() { ShowCharacterItem(ItemAction::Use); }

private:
    void Build(ui::Canvas& canvas) override;
    void Take(const std::shared_ptr<ItemSub>& item);
};
