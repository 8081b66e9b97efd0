// What lies around the player, seen from above, while a game of catch needs it: with those who are
// after them. Time goes on meanwhile.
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
    void ShowFoes();

    std::shared_ptr<TextureData> picture_;
    Ref<Object> eye_;
    Ref<ui::Image> map_;
    Ref<ui::Text> you_;
    std::vector<Ref<ui::Text>> foes_;
};
