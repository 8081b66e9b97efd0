// The window of all settings, on the title and in the town.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "persistence/settings/Option.h"

class SystemSettingManager : public CanvasOf<SystemSettingManager> {
public:
    // It keeps what was chosen as the player closes it, and then tells whoever has opened it.
    void Show(std::function<void()> onClosed = {});

private:
    void Build(ui::Canvas& canvas) override;
    void AddTabs(ui::Canvas& canvas, ui::Widget& to);
    void ShowPage(ui::Canvas& canvas, Option::Page page);
    void AddRows(ui::Widget& to);
    void ShowCredit();
    void Leave();

    Option::Page page_ = Option::Page::General;
    Ref<ui::Widget> sheet_; // that holds the page
    std::function<void()> onClosed_;
};
