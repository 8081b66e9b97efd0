/*
 * Lists key prompts in the bottom right corner and keeps them fitting to the moment. Build makes
 * one prompt for each row of kHints and names it after the row. Frame walks the same table, finds
 * the prompts by name, and sets whether they show and which wording they want.
 */
#include "scenes/proving/KeyHints.h"

#include "actions/Sit.h"
#include "actions/Sleep.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Panels.h"
#include "engine/ui/Screen.h"

using namespace ui;

namespace {

enum class When { OnFoot, AtRest, Always };

// Rows that spell out real keys carry a second wording for the gamepad; rows that name an action
// in braces do without. Names must differ, as Frame looks prompts up by them.
constexpr struct {
    const char *name, *words, *withPad; // none: the same
    When when;
} kHints[] = {{"walk", "Walk  \1W A S D\2", "Walk  \1Left stick\2", When::OnFoot},
              {"run", "Run  {Boost}", nullptr, When::OnFoot},
              {"jump", "Jump, climb  {Jump}", nullptr, When::OnFoot},
              {"crouch", "Crouch  {Crouch}", nullptr, When::OnFoot},
              {"use", "Hit, throw  {Fire}", nullptr, When::OnFoot},
              {"get up", "Get up  \1S\2", "Get up  \1Left stick\2", When::AtRest},
              {"change", "Change  {ChangeCharacter}", nullptr, When::Always}};

void Build(Screen& screen) {
    Stack& keys = screen.Canvas().Add<Stack>(Place{kBottomRight, {-24, 20}, {460, kFit}}, 1, 4);
    for (const auto& hint : kHints) {
        Prompt& prompt =
            keys.Add<Prompt>(Game::Instance().layers, Place{.anchor = kRight, .size = {0, kFit}},
                             hint.words, Outlined(theme.body));
        prompt.name = hint.name;
        prompt.align = 1;
    }
}

bool IsAtRest() {
    const auto* system = SystemManager::Instance();
    const Object* player = system ? system->m_Character.Get() : nullptr;
    const auto* sit = player ? player->Get<Sit>() : nullptr;
    const auto* sleep = player ? player->Get<Sleep>() : nullptr;
    return (sit && sit->m_Active) || (sleep && sleep->m_Active);
}

} // namespace

void KeyHints::Created() {
    object->Add<Screen>([](Screen& screen) {
        screen.Device = Screen::With::NoTouch;
        screen.Build = Build;
    });
}

void KeyHints::Frame() {
    const bool hasPad = Game::Instance().layers.device == Device::Gamepad;
    // Picks the one group to hide, not the one to show, so Always stays in either case: at rest
    // "walk" goes while "get up" and "change" stay.
    const When unfit = IsAtRest() ? When::OnFoot : When::AtRest;
    Canvas& canvas = object->Get<Screen>()->Canvas();
    for (const auto& hint : kHints) {
        auto* prompt = canvas.Find<Prompt>(hint.name);
        prompt->active = hint.when != unfit;
        prompt->wanted = hasPad && hint.withPad ? hint.withPad : hint.words;
    }
}
