// A canvas that belongs to an object: there while the object is active, and gone with it.
//   hud.Add<Screen>([](Screen& screen) { screen.Build = BuildHud; });
#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Widget.h"

class Screen : public ComponentOf<Screen> {
public:
    enum class With { AnyDevice, Touch, NoTouch }; // the device used last

    // Fills the canvas. Every copy of the object builds its own.
    std::function<void(Screen&)> Build;
    With Device = With::AnyDevice;
    ui::Canvas& Canvas(); // built when it is first asked for
    void Rebuild();       // the focus stays on the widget of the same name
    bool IsHeld() const;  // a finger is on one of its widgets

    // The object switches the canvas: Close() is what a window does on Esc.
    void Close();
    void Enabled() override { ++Canvas().showings, Frame(); }
    void Frame() override { Canvas().active = Fits(); }
    void Disabled() override { Canvas().active = false; }

private:
    bool Fits() const;

    struct Owned {
        Owned() = default;
        Owned(const Owned&) {} // a copy has none yet
        ~Owned() {
            if (canvas) canvas->Remove();
        }
        Ref<ui::Canvas> canvas;
    } own_;
};
