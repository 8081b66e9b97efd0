// What lies around the player, seen from above, while a game of catch needs it: with those who are
// after them, and the last things to be found. Time goes on meanwhile.
#pragma once

#include "core/hud/HudCanvas.h"

class MapCameraEvent : public HudCanvas<MapCameraEvent> {
public:
    void Show(bool open) { object->SetActive(open); }

    void Disabled() override;

private:
    void Lay(ui::Widget& sheet) override;
    void Fill() override;
    void Film(bool isOn);
    struct Signs {
        ui::Icon icon;
        const ui::Paint& paint;
        std::vector<Ref<ui::Text>> all = {};
    };
    void Show(Signs& signs, const std::vector<Object*>& what);

    std::shared_ptr<TextureData> picture_;
    Ref<Object> eye_;
    Ref<ui::Image> map_;
    Ref<ui::Text> you_;
    Signs foes_{ui::Icon::Enemy, ui::theme.red}, treasures_{ui::Icon::Star, ui::theme.yellow};
};
