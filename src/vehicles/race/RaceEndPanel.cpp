/*
 * Shows the player's place above the leaderboard and offers another race, one with mixed cars, or
 * driving on.
 */
#include "vehicles/race/RaceEndPanel.h"

#include "core/canvas/Windows.h"
#include "persistence/texts/Localize.h"
#include "vehicles/race/AgentHUDInfo.h"
#include "vehicles/race/AgentRaceManager.h"
#include "vehicles/race/AgentRaceStarter.h"

using namespace ui;

namespace {

std::string Result() {
    const auto* race = AgentRaceManager::Instance();
    // Without a race manager the place falls back to 1, which reads as a win.
    const int place = race ? race->PlayersPlace() : 1;
    return place == 1 ? Localize::FindKey("race.won")
                      : Localize::FindKey("race.place", std::to_string(place));
}

} // namespace

void RaceEndPanel::Build(ui::Canvas& canvas) {
    // Shared by the window and the last tile, so both give the player back the car that the
    // computer took over at the finish of a circuit.
    const auto stay = [this] {
        AgentRaceStarter::Instance()->GoOnDriving();
        Close();
    };
    Stack& content = AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {620, kFit}}, Result(),
                               Icon::Trophy, stay);
    AgentHUDInfo::AddLeaderboard(content, {.size = {0, 0}});
    Stack& tiles = content.Add<Stack>(Place{.size = {0, kFit}}, 3, 12);
    AddTile(tiles, "race.again", Icon::Car, theme.pink,
            [] { AgentRaceStarter::Instance()->RaceAgain(); });
    // The type -1 lets SpawnCar draw one for each computer car, while the player's type keeps its
    // default.
    AddTile(tiles, "race.mixed", Icon::Sparkle, theme.orange,
            [] { AgentRaceStarter::Instance()->RaceAgain(AgentRaceStarter::kAnyType); });
    AddTile(tiles, "race.stay", Icon::Pin, theme.green, stay);
}
