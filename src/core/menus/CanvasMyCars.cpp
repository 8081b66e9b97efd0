/*
 * Lists the player's cars as tiles, and a press has CarManager reset that car.
 */
#include "core/menus/CanvasMyCars.h"

#include "persistence/texts/Localize.h"
#include "vehicles/fleet/CarManager.h"

using namespace ui;

namespace {

const char* TitleOf(const Object& car) {
    const ParkedVehicle* known = FindParked(car.name);
    return known ? known->title : "";
}

// The tile itself tells that the car was sent for; the window is not rebuilt. num is the index in
// MyCars.
void SendFor(size_t num, Button& tile) {
    PlayButtonSound();
    CarManager::Instance()->ResetMyCars(num);
    tile.icon = Icon::Home;
    tile.label = Localize::FindKey("menu.cars.sent");
}

} // namespace

// The menu asks this before offering the window, as Build() uses the CarManager unchecked.
bool CanvasMyCars::HasCars() {
    return CarManager::Instance() && !CarManager::Instance()->MyCars.empty();
}

void CanvasMyCars::Build(ui::Canvas& canvas) {
    Stack& content = AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {640, kFit}},
                               Localize::FindKey("menu.cars"), Icon::Car, GoBack(), theme.red);
    content.Add<Text>(Place{}, Localize::FindKey("menu.cars.info"),
                      Ink{theme.small, theme.softInk});
    Stack& tiles = content.Add<Stack>(Place{.size = {0, kFit}}, 3, 12);
    const auto& cars = CarManager::Instance()->MyCars;
    for (size_t num = 0; num < cars.size(); ++num) {
        // Empty places get no tile, yet num counts them, so it still fits MyCars.
        if (!cars[num]) continue;
        Button& tile = AddTile(tiles, TitleOf(*cars[num]), Icon::Car, theme.red, {});
        // Set afterwards, because the action needs the finished tile.
        tile.onPress = [&tile, num] { SendFor(num, tile); };
    }
}
