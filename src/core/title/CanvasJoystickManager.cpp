/*
 * Offers two tiles, dragging or a joystick, and stores the choice in the settings. Both tiles lead
 * to Choose, whereas the window's own close button changes no setting.
 */
#include "core/title/CanvasJoystickManager.h"

#include "core/canvas/Windows.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

using namespace ui;

void CanvasJoystickManager::Build(ui::Canvas& canvas) {
    Stack& content = AddWindow(canvas, CanvasOrder::Question, {kCenter, {}, {560, kFit}},
                               Localize::FindKey("lookChoice"), Icon::Eye, [this] { Close(); });
    Stack& ways = content.Add<Stack>(Place{.size = {0, kFit}}, 2);
    const auto add = [&](const char* name, Icon icon, bool joystick) {
        Button& way = ways.Add<Button>(Place{.size = {0, 150}}, Localize::FindKey(name), icon,
                                       [this, joystick] { Choose(joystick); });
        way.name = name;
        way.isTile = true;
    };
    add("lookChoice.drag", Icon::Action, false);
    add("lookChoice.joystick", Icon::Gamepad, true);
}

// The setting is stored and the window closed before onChosen runs, so the listener finds both
// done. onChosen must be set by then, since calling an empty std::function throws.
void CanvasJoystickManager::Choose(bool joystick) {
    SettingManager::Instance()->Touch_LookJoyStickON = joystick;
    Close();
    onChosen();
}
