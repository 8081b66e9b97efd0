/*
 * Shows the player's speed on a dial that Build adds once and Frame places, fills, and shows or
 * hides. Without a speed to show it is set to 0 and hidden.
 */
#include "core/controls/SpeedDisplay.h"

#include "actions/Situation.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/controls/Controls.h"
#include "core/controls/Dial.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr float kTopSpeed = 240;

struct Speedometer : Dial {
    using Dial::Dial;
    void Draw(Painter& p) override {
        Dial::Draw(p);
        p.Label(Localize::FindKey("KM/h"), Below(0.72f), {12, theme.white});
    }
};

} // namespace

void SpeedDisplay::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Hud;
    dial_ = canvas.Add<Speedometer>(Place{kBottomLeft, {}, {Dial::kSize, Dial::kSize}});
    dial_->name = "speed";
    dial_->active = false;
}

void SpeedDisplay::Frame() {
    // On a touch screen the steering wheel has the left corner, so the dial moves from 25 to 305.
    const bool hasWheel = Game::Instance().layers.device == Device::Touch;
    dial_->place.offset = {hasWheel ? 305.f : 25.f, 20};
    const Object* player = System().m_Character.Get();
    const auto speed = player ? AnswerOf(*player, &Situation::CarSpeedInt) : std::nullopt;
    dial_->active = speed && !System().controls->IsViewFree();
    // The cast holds because Build put a Speedometer there.
    auto& dial = static_cast<Dial&>(*dial_);
    const int shown = speed ? *speed : 0;
    // At 120 the share is 0.5 and the needle points straight up. Beyond 240 it stops at the end,
    // while the figures go on.
    dial.share = float(shown) / kTopSpeed;
    dial.value = std::to_string(shown);
}
