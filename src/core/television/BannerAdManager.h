// The town's television, small: below the menu and in the creator.
#pragma once

#include "core/Manager.h"
#include "engine/ui/Widget.h"

class BannerAdManager : public ManagerOf<BannerAdManager> {
public:
    int ClickCount = 0; // how often the player has switched it off: twice is for good

    void RequestBanner(ui::Widget& to, ui::Place place);

private:
    void OnClosedAd(ui::Widget& banner);
};
