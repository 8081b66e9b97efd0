// Darkens the screen, changes the scene, and brightens it again. Meanwhile the player's input goes
// nowhere.
#pragma once

#include "core/canvas/CanvasOf.h"

class FadeManager : public CanvasOf<FadeManager> {
public:
    // Each half takes so many seconds. While the screen darkens, the first request holds; once it
    // brightens, the new scene may send the player on.
    void LoadScene(const std::string& scene, float interval);

    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;
    void Darken(float step);
    void Brighten(float step);

    std::string NowScene; // where it leads
    float fadeAlpha = 0;
    float interval_ = 1;
    bool isDarkening_ = false;
};
