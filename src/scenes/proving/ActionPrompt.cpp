/*
 * Keeps a prompt on the screen over a point in the world. The screen is built once with the words,
 * and every late frame projects the point through the main camera and moves the prompt there.
 */
#include "scenes/proving/ActionPrompt.h"

#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Panels.h"
#include "engine/ui/Screen.h"

using namespace ui;

void ActionPrompt::Created() {
    object->Add<Screen>([this](Screen& screen) {
        // Holds a copy of Words from the time Created runs, so a later change does not reach the
        // prompt.
        screen.Build = [words = Words](Screen& made) {
            made.Canvas()
                .Add<Prompt>(Game::Instance().layers,
                             Place{kBottomLeft, {}, {kFit, kFit}, {0.5f, 0}}, words, Outlined(26))
                .name = "prompt";
        };
    });
}

void ActionPrompt::LateFrame() {
    const Visibility& visibility = Game::Instance().visibility;
    const Camera* eye = visibility.Main();
    auto* prompt = object->Get<Screen>()->Canvas().Find<Prompt>("prompt");
    if (!eye || !prompt) return;
    const Vec3 at = eye->ScreenPoint(object->Position() + Vec3{0, Height, 0});
    // A point behind the eye would still be projected somewhere, so it is hidden by its depth.
    prompt->opacity = at.z > 0 ? 1 : 0;
    const Vec2 pixels = visibility.pixels;
    prompt->place.offset = Vec2{at.x, pixels.y - at.y} / PixelsPerUnit(pixels);
}

Object& AddPrompt(Object& to, const char* words, Vec3 at) {
    Object& prompt = to.AddChild(words, at);
    prompt.SetActive(false);
    prompt.Add<ActionPrompt>().Words = words;
    return prompt;
}
