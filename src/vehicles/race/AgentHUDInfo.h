// What one sees of a race: the countdown, lap and place, who leads, names above the cars, and
// whether one drives the wrong way. The speed is on the dial that all drivers have.
#pragma once

#include "core/hud/HudCanvas.h"

class AgentRaceManager;

class AgentHUDInfo : public HudCanvas<AgentHUDInfo> {
public:
    float minFadeDist = 15, maxfadeDist = 45; // metres, to the names

    // In the window at the end, too.
    static void AddLeaderboard(ui::Widget& to, ui::Place place);

private:
    void Lay(ui::Widget& sheet) override;
    void Fill() override;
    void ShowCount();
    void ShowNames(const AgentRaceManager& race);

    Ref<ui::Text> count_, lapDisplay_, positionDisplay_, wrongWay_;
    Ref<ui::Widget> board_, tags_;
    std::string counted_;
    float since_ = 0; // seconds, from the last count
};
