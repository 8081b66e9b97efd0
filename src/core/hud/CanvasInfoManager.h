// The upper corners: how the player fares on the left; day, time and money on the right.
#pragma once

#include "core/hud/HudCanvas.h"

class CharacterStatus;

class CanvasInfoManager : public HudCanvas<CanvasInfoManager> {
public:
    static constexpr bool kStaysBehindMenus = true; // one of them moves the clock

    void MessageProcessingShow(bool bl); // for three seconds

private:
    void Lay(ui::Widget& sheet) override;
    void LayPlayer(ui::Widget& sheet);
    void LayClock(ui::Widget& sheet);
    void Fill() override;
    void FillPlayer(const CharacterStatus& player);
    void FillClock();

    Ref<ui::Widget> corner_, processing_;
    Ref<ui::Image> face_;
    Ref<ui::Bar> life_, shield_;
    Ref<ui::Text> friends_, sky_, day_, time_, money_;
};
