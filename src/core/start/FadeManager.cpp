#include "core/start/FadeManager.h"

#include "core/canvas/Windows.h"
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "persistence/texts/Localize.h"

namespace {
constexpr ui::Color fadeColor = ui::Rgb(0x000000);
}

void FadeManager::LoadScene(const std::string& scene, float interval) {
    if (isDarkening_ || scene == NowScene) return;
    NowScene = scene;
    interval_ = interval;
    isDarkening_ = true;
    Open();
}

void FadeManager::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Fade;
    canvas.isModal = true;
    canvas.dim = ui::Faded(fadeColor, fadeAlpha);
    canvas.Clear();
    canvas.Add<ui::Text>(ui::Place{ui::kCenter}, Localize::FindKey("  加载中..."),
                         ui::Ink{ui::theme.body, ui::Faded(ui::theme.white, fadeAlpha)});
}

// In real seconds: a pause must not leave the player in the dark.
void FadeManager::Frame() {
    const float step = interval_ > 0 ? Game::Instance().time.RealDelta / interval_ : 1;
    if (isDarkening_)
        Darken(step);
    else
        Brighten(step);
    Build(Canvas());
}

// The dark is on the screen for a frame before the scene is built, which takes its time.
void FadeManager::Darken(float step) {
    if (fadeAlpha == 1) {
        Game::Instance().scenes.Load(NowScene);
        isDarkening_ = false;
    }
    fadeAlpha = std::min(fadeAlpha + step, 1.f);
}

void FadeManager::Brighten(float step) {
    fadeAlpha = std::max(fadeAlpha - step, 0.f);
    if (fadeAlpha > 0) return;
    NowScene.clear();
    Close();
}
