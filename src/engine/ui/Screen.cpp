/*
 * Ties a canvas in the game's layers to an object: it is built on first use, and afterwards
 * switched on and off, or cleared and filled again.
 */
#include "engine/ui/Screen.h"

#include "engine/Game.h"
#include "engine/objects/Object.h"
#include "engine/ui/Layers.h"

ui::Canvas& Screen::Canvas() {
    if (!own_.canvas) {
        own_.canvas = Game::Instance().layers.Add<ui::Canvas>();
        own_.canvas->active = false;
        // own_.canvas is set by now, so Build can call Canvas() without starting over.
        if (Build) Build(*this);
    }
    return *own_.canvas;
}

void Screen::Rebuild() {
    if (!own_.canvas || !Build) return;
    ui::Canvas& canvas = *own_.canvas;
    // A copy of the name, since Clear takes the widgets away.
    const std::string focus = canvas.focus ? canvas.focus->name : "";
    canvas.Clear();
    Build(*this);
    if (ui::Widget* same = focus.empty() ? nullptr : canvas.Find(focus)) canvas.focus = *same;
}

bool Screen::IsHeld() const {
    bool isHeld = false;
    if (own_.canvas && own_.canvas->active) // not what was held before it closed
        own_.canvas->ForEach([&](const ui::Widget& w) { isHeld |= w.isHeld; });
    return isHeld;
}

bool Screen::Fits() const {
    const bool isTouch = Game::Instance().layers.device == ui::Device::Touch;
    return Device == With::AnyDevice || isTouch == (Device == With::Touch);
}

void Screen::Close() { object->SetActive(false); }
