/*
 * Shows a dial with the gear, revs and boost of the bike that the player sits on. Build creates it
 * hidden; Frame looks up the player, the vehicle and its BikeControl anew each time and copies the
 * values over, so no bike is held on to between frames.
 */
#include "vehicles/bikes/BikeUI.h"

#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "core/controls/Dial.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/fleet/CarManager.h"

using namespace ui;

namespace {

// The dial spans 265 degrees at 20 revs each, so it is full at 5300.
constexpr float kLowest = -175, kHighest = 90, kRevsPerDegree = 20;
constexpr float kBoostWide = 56, kBoostHigh = 8;

struct Tachometer : Dial {
    using Dial::Dial;
    void Draw(Painter& p) override {
        Dial::Draw(p);
        const Vec2 corner = Below(0.72f).Center() - Vec2{kBoostWide, kBoostHigh} / 2;
        const auto bar = [&](float share, Color color) {
            p.Box({corner, corner + Vec2{kBoostWide * share, kBoostHigh}}, kBoostHigh / 2, color);
        };
        bar(1, theme.dark.bottom);
        // At a tenth or less only the dark bar is drawn, so the boost looks empty slightly before
        // it is.
        if (boost > 0.1f) bar(boost, theme.orange.top);
    }

    float boost = 1;
};

// Where nobody shifts by hand, standing counts as neutral.
void ShowGear(Dial& dial, const BikeControl& bike) {
    const int gear = bike.engine.currentGear;
    // An automatic bike shows N at 1 km/h or less, whatever gear it is in.
    const bool isNeutral = bike.engine.automaticGear ? bike.speed <= 1 : bike.engine.NeutralGear;
    dial.value = isNeutral ? "N" : gear > 0 ? std::to_string(gear) : "R";
    dial.ink = isNeutral ? theme.white : gear > 0 ? theme.green.top : theme.red.top;
}

} // namespace

void BikeUI::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Hud;
    auto& dial = canvas.Add<Tachometer>(Place{kBottomLeft, {}, {Dial::kSize, Dial::kSize}});
    dial.name = "tachometer";
    dial.from = kLowest;
    dial.to = kHighest;
    dial.active = false;
    tachometer_ = dial;
}

void BikeUI::Frame() {
    const Object* player = System().m_Character.Get();
    const Object* vehicle = player ? VehicleOf(*player) : nullptr;
    const auto* bike = vehicle ? vehicle->Get<BikeControl>() : nullptr;
    // The cast holds because Build stores nothing but a Tachometer here.
    auto& dial = static_cast<Tachometer&>(*tachometer_);
    // Set before the return below, so that the dial also vanishes when the player gets off.
    dial.active = bike && !System().controls->IsViewFree();
    if (!bike) return;
    const bool hasWheel = Game::Instance().layers.device == Device::Touch;
    // On a touch device the dial moves 280 further to the right.
    dial.place.offset = {(hasWheel ? 305.f : 25.f) + Dial::kSize + 10, 20};
    dial.share = bike->engine.motorRPM / (kRevsPerDegree * (kHighest - kLowest));
    dial.boost = bike->engine.powerShift / 100;
    ShowGear(dial, *bike);
}
