/*
 * Works out the frame rate from what Note is told of each turn, shows it on request, and shortens
 * a distance while drawing is slow.
 */
#include "persistence/settings/UniFPSCounter.h"

#include "core/canvas/Windows.h"
#include "persistence/settings/SettingManager.h"

using namespace ui;

void UniFPSCounter::Note(float realSeconds, bool isDrawn) {
    const Settings& chosen = SettingManager::Chosen();
    // Counting goes on while the number is hidden, since Relieve needs the rate.
    object->SetActive(chosen.FPS_Visible && !chosen.HideUIFlag);
    frameCount_ += isDrawn;
    elapsedTime_ += realSeconds;
    if (isDrawn) Relieve();
    if (elapsedTime_ <= 0.5f) return;
    // Both counts begin anew: 31 pictures in 0.52 seconds give 59.615, kept as 59.6.
    const float rate = float(std::exchange(frameCount_, 0)) / std::exchange(elapsedTime_, 0);
    frameRate = std::round(rate * 10) / 10.0;
}

// Little by little, and back again.
void UniFPSCounter::Relieve() {
    // From 10 up to 11 nothing moves, so a rate near the border does not make the distance swing.
    constexpr double kSlow = 10, kFluent = 11;
    constexpr int kLeast = -20;
    if (frameRate > 0 && frameRate < kSlow)
        FpsMinusDistance = std::max(FpsMinusDistance - 1, kLeast);
    else if (frameRate >= kFluent)
        FpsMinusDistance = std::min(FpsMinusDistance + 1, 0);
}

void UniFPSCounter::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Message;
    const auto words = [this] { return " " + std::to_string(int(frameRate)); };
    canvas.Add<LiveText>(Place{kTopLeft, {2, 0}}, words, Outlined(theme.small)).name = "frame rate";
}
