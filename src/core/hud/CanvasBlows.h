// Where a blow has come from, if one cannot see who struck: an arrow around the player, which
// follows them.
#pragma once

#include "core/hud/HudCanvas.h"

#include <array>

class CanvasBlows : public HudCanvas<CanvasBlows> {
public:
    void Destroyed() override { Watch(nullptr); }

private:
    struct Blow {
        Ref<Object> by;
        float left = 0; // seconds that it shows
        Ref<ui::Text> arrow;
    };

    void Lay(ui::Widget& sheet) override;
    void Fill() override;
    void Watch(Object* player);
    void TookDamage(float amount, Vec3 position, Vec3 force, Object* attacker);

    Ref<Object> watched_; // who is played
    std::array<Blow, 3> blows_;
};
