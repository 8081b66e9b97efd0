// The phone: who is with the player and who is a friend, each with a button that calls them.
#pragma once

#include "core/menus/MenuWindowOf.h"
#include "engine/ui/Lists.h"

class CharacterStatus;

class CanvasCallFriendManager : public MenuWindowOf<CanvasCallFriendManager> {
public:
    enum class CallCharaType { Followers, Friends };
    CallCharaType callCharaType = CallCharaType::Friends;

    void Show(Action onBack);
    void Frame() override;

private:
    using People = std::vector<Ref<CharacterStatus>>;
    static People PeopleOf(CallCharaType type);

    void Build(ui::Canvas& canvas) override;
    void AddTabs(ui::Canvas& canvas, ui::Widget& to);
    void AddButton(ui::Widget& rows);
    void FillButton(ui::Widget& row, int item);
    void RefreshList();
    void Call(CharacterStatus& who);
    void SetText(const std::string& txt, ui::Color color);

    People people_; // in the list
    ui::List* list_ = nullptr;
    ui::Text* callText_ = nullptr;
};
