#include "core/menus/CanvasMyCars.h"

#include "persistence/texts/Localize.h"
#include "vehicles/fleet/CarManager.h"

using namespace ui;

namespace {

constexpr std::pair<std::string_view, const char*> kTexts[] = {{"Compact", "set.car.CompactMyCar"},
                                                               {"Sports", "set.car.SportsMyCar"},
                                                               {"SUV", "set.car.SUVMyCar"}};

const char* TextOf(const Object& car) {
    const auto found = std::ranges::find_if(
        kTexts, [&](const auto& row) { return car.name.find(row.first) != std::string::npos; });
    return found == std::end(kTexts) ? "" : found->second;
}

void SendFor(size_t num, Button& tile) {
    PlayButtonSound();
    CarManager::Instance()->ResetMyCars(num);
    tile.icon = Icon::Home;
    tile.label = Localize::FindKey("menu.cars.sent");
}

} // namespace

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
        if (!cars[num]) continue;
        Button& tile = AddTile(tiles, TextOf(*cars[num]), Icon::Car, theme.red, {});
        tile.onPress = [&tile, num] { SendFor(num, tile); };
    }
}
