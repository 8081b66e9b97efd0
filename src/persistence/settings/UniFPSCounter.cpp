#include "persistence/settings/UniFPSCounter.h"

#include "core/canvas/Windows.h"
#include "persistence/settings/SettingManager.h"

using namespace ui;

void UniFPSCounter::Note(float realSeconds, bool isDrawn) {
    const Settings& chosen = SettingManager::Chosen();
    object->SetActive(chosen.FPS_Visible && !chosen.HideUIFlag);
    frameCount_ += isDrawn;
    elapsedTime_ += realSeconds;
    if (elapsedTime_ <= 0.5f) return;
    const float rate = float(std::exchange(frameCount_, 0)) / std::exchange(elapsedTime_, 0);
    frameRate = std::round(rate * 10) / 10.0;
}

void UniFPSCounter::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Message;
    const auto words = [this] { return " " + std::to_string(int(frameRate)); };
    canvas.Add<LiveText>(Place{kTopLeft, {2, 0}}, words, Outlined(theme.small)).name = "frame rate";
}
