// What all windows of the game have in common. Widgets are named, so that tests can press them.
#pragma once

#include "engine/ui/Controls.h"
#include "engine/ui/Panels.h"

// From back to front.
namespace CanvasOrder {
enum : int {
    Bubbles,
    Hud,
    Touch,
    Menu = 10,
    BesidePanels, // what fingers have between those of the studio
    Window,
    Notice,
    Question,
    Message = 20,
    Fade = 100
};
}

using Action = std::function<void()>;

// Makes the canvas modal, and answers the column for the window's content. Its button "close", Esc
// and B call onClose.
ui::Stack& AddWindow(ui::Canvas& canvas, int order, ui::Place place, const std::string& title,
                     ui::Icon icon, const Action& onClose, const ui::Paint& paint = ui::theme.pink);
inline constexpr float kKeysFromRight = -24;
void AddKeysOfWindows(ui::Canvas& canvas, const char* back = "back", // where Esc and B lead
                      float right = kKeysFromRight);
// A large button with its icon above the text of that key, which is also its name.
ui::Button& AddTile(ui::Widget& to, const char* key, ui::Icon icon, const ui::Paint& accent,
                    const Action& onPress);
template <class W> W& Named(const char* name, W& widget) {
    widget.name = name;
    return widget;
}
std::string InYen(int money); // with its sign
void AddHint(ui::Widget& to); // a line that explains what the player looks at
void AddMissionOrders(ui::Widget& to, ui::Ink ink = {}); // what a mission wants, while one runs

// Asks for its words in every frame, and names the keys in them.
struct LiveText : ui::Text {
    LiveText(ui::Place place, std::function<std::string()> words, ui::Ink ink = {}, float align = 0)
        : Text(place, {}, ink, align), words(std::move(words)) {}
    void Update(float seconds) override;

    std::function<std::string()> words;
};

void PlayButtonSound();
void PlayButtonSoundEnter(); // of what confirms
void PlayButtonSoundBu();    // of what refuses
