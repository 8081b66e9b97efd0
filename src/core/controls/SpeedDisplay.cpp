#include "core/controls/SpeedDisplay.h"

#include "actions/Situation.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

struct Dial : Widget {
    static constexpr float kTopSpeed = 240;
    static constexpr int kMarks = 12;

    using Widget::Widget;
    void Draw(Painter& p) override;
    // Between two distances from the middle, at a share of the scale.
    void DrawLine(Painter& p, float share, float from, float to, float width, Color color) const;

    int speed = 0;
};

void Dial::DrawLine(Painter& p, float share, float from, float to, float width, Color color) const {
    const Vec2 middle = area_.Center();
    const int since = p.Mark();
    p.Box({middle - Vec2{width / 2, to}, middle - Vec2{-width / 2, from}}, 2, color);
    p.Change(since, middle, 1, -130 + 260 * std::clamp(share, 0.f, 1.f), 1);
}

void Dial::Draw(Painter& p) {
    const float radius = area_.Size().x / 2;
    const Vec2 middle = area_.Center();
    p.Shadow(area_, radius, 12);
    p.Box(area_, radius, theme.white);
    p.Box(area_.Grown(-5, -5), radius, theme.dark.top, theme.dark.edge);
    for (int i = 0; i <= kMarks; ++i)
        DrawLine(p, float(i) / kMarks, radius - (i % 2 ? 17 : 24), radius - 10, 3,
                 i > 9 ? theme.red.top : theme.white);
    DrawLine(p, float(speed) / kTopSpeed, 0, radius - 16, 5, theme.pink.top);
    p.Box(Around(middle, 8), 8, theme.pink.bottom);
    p.Label(std::to_string(speed), Around(middle + Vec2{0, radius * 0.42f}, 40), {30, theme.white});
    p.Label(Localize::FindKey("KM/h"), Around(middle + Vec2{0, radius * 0.72f}, 40),
            {12, theme.white});
}

} // namespace

void SpeedDisplay::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Hud;
    dial_ = canvas.Add<Dial>(Place{kBottomLeft, {}, {170, 170}});
    dial_->name = "speed";
    dial_->active = false;
}

void SpeedDisplay::Frame() {
    const bool hasWheel = Game::Instance().layers.device == Device::Touch;
    dial_->place.offset = {hasWheel ? 305.f : 25.f, 20};
    const Object* player = System().m_Character.Get();
    const auto speed = player ? AnswerOf(*player, &Situation::CarSpeedInt) : std::nullopt;
    dial_->active = speed && !SettingManager::Chosen().HideUIFlag;
    static_cast<Dial&>(*dial_).speed = speed.value_or(0);
}
