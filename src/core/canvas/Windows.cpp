/*
 * Builds what windows share: the frame with its cross, the line of key names, tiles, hints and
 * button sounds. AddWindow makes one closing action, the sound first, and gives it to the canvas
 * and to the cross, so both ways out end alike. Texts that depend on the device, the focus or a
 * mission are LiveText, which runs its function in every update. Some of these functions hold a
 * reference to their canvas and must not outlive it.
 */
#include "core/canvas/Windows.h"

#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/ui/Handler.h"
#include "engine/ui/Layers.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

using namespace ui;

namespace {

// A window in the keys' corner has them beside it.
float RightOfKeys(const Place& window) {
    const bool isInCorner = window.anchor.x == 1 && window.anchor.y == 0;
    // With offset -20 and width 600 the keys end at -636, which is 16 units left of the window's
    // edge at -620.
    return isInCorner ? window.offset.x - window.size.x - 16 : kKeysFromRight;
}

std::string KeysOfWindows(const Canvas& canvas, const char* back) {
    const Device device = Game::Instance().layers.device;
    // Relies on the order of Device: whatever stands before Keyboard has no keys to name.
    if (device < Device::Keyboard) return {};
    const bool isGamepad = device == Device::Gamepad,
               hasOk = canvas.focus && canvas.focus->TakesPress();
    // OK is named only while the focused widget takes a press; the way back is named in either
    // case.
    const std::string ok = (isGamepad ? "\1A\2 " : "\1Enter\2 ") + Localize::FindKey("OK") + "    ";
    return (hasOk ? ok : "") + (isGamepad ? "\1B\2 " : "\1Esc\2 ") + Localize::FindKey(back);
}

Action After(void (*sound)(), Action action) {
    return [sound, action = std::move(action)] { sound(), action(); };
}

} // namespace

Stack& AddWindow(Canvas& canvas, int order, Place place, const std::string& title, Icon icon,
                 const Action& onClose, const Paint& paint) {
    canvas.order = order;
    canvas.isModal = true;
    canvas.onBack = After(PlayButtonSound, onClose);
    AddKeysOfWindows(canvas, "back", RightOfKeys(place));
    Panel& panel = canvas.Add<Panel>(place, title, icon, paint);
    Stack& content = panel.Add<Stack>(Place{.size = {0, place.size.y == kFit ? kFit : 0}});
    const Place corner = {kTopRight, {12, 14}, {50, 50}, kSame, true};
    // Takes a copy of onBack, so a canvas that gets another onBack later must have its cross
    // changed too.
    const auto close = [&canvas, back = canvas.onBack] {
        canvas.focus = {}; // it does not open again on what closes it
        back();
    };
    panel.Add<Button>(corner, "", Icon::Close, close).name = "close";
    return content;
}

void AddKeysOfWindows(Canvas& canvas, const char* back, float right) {
    canvas.Add<LiveText>(
        Place{kBottomRight, {right, 12}}, [&canvas, back] { return KeysOfWindows(canvas, back); },
        Outlined(theme.small));
}

Button& AddTile(Widget& to, const char* key, Icon icon, const Paint& accent,
                const Action& onPress) {
    Button& tile = to.Add<Button>(Place{.size = {0, 108}}, Localize::FindKey(key), icon,
                                  After(PlayButtonSound, onPress));
    tile.isTile = true;
    tile.accent = accent;
    // The key and not the translated text, so the name is the same in every language.
    tile.name = key;
    return tile;
}

std::string InYen(int money) { return "￥" + std::to_string(money); }

void AddHint(Widget& to) {
    to.Add<LiveText>(
        Place{.size = {0, 26}}, [] { return Game::Instance().layers.hint; },
        Ink{theme.small, theme.softInk}, 0.5f);
}

// A mission that ends with the hours that one skips here tells how at once.
void AddMissionOrders(Widget& to, Ink ink) {
    // Orders come first; once they are gone, what is held back takes over the line, and with
    // neither it is empty.
    const auto news = [] {
        const Messages& messages = *System().messages;
        const std::string orders = messages.Orders(),
                          &its = orders.empty() ? messages.HeldBack() : orders;
        return its.empty() ? "" : AsText(Icon::Mission) + " " + its;
    };
    // Decided once, while the menu is built: a mission that begins later gets no line here.
    if (!System().messages->Orders().empty())
        Named("menu.orders", to.Add<LiveText>(Place{}, news, ink));
}

void LiveText::Update(float) {
    // Replaces the text each time, so one that is set from outside does not last.
    Call(Action([this] { text = Game::Instance().layers.WithKeys(words()); }));
}

void PlayButtonSound() { SoundManager::PlaySe("itemmodesem"); }
void PlayButtonSoundEnter() { SoundManager::PlaySe("se_button_enter"); }
void PlayButtonSoundBu() { SoundManager::PlaySe("buis"); }
