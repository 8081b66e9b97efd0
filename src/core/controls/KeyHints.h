// With keys or a gamepad there are no buttons on the screen, only what can be done just now. It
// turns faint while one walks on without news. While one poses, it leaves the view to whoever is in
// the picture.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "engine/ui/Panels.h"

#include <vector>

// What a control does for the player just now, on whatever device.
std::string WordsOf(std::string_view control, const Object& player);
// Some that are there on foot do nothing on a seat, in a bed or on a horse.
bool HasUse(std::string_view control, const Object& player);

class KeyHints : public CanvasOf<KeyHints> {
public:
    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;
    bool StepsBack(std::vector<bool> wanted);

    Ref<ui::Stack> list_;
    std::vector<bool> wanted_;
    Vec3 stoodAt_;
    float since_ = 0;             // seconds since the last glance
    float quiet_ = 0, still_ = 0; // seconds since the last news, and since the last step
};
