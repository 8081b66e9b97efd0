// A canvas over the picture of the town. It takes no input, and shows the game as it is at the end
// of each frame.
#pragma once

#include "core/SystemManager.h"
#include "core/canvas/CanvasOf.h"
#include "core/canvas/Windows.h"
#include "core/controls/Controls.h"
#include "core/menus/Menus.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "persistence/settings/SettingManager.h"

// Shrinks where it would need a second line.
struct OneLine : ui::Text {
    using Text::Text;
    Vec2 Wanted(float width) const override { return {width, ink.size * ui::theme.lineHeight}; }
    void Draw(ui::Painter& p) override { p.Label(text, area_, ink, align); }
};

template <class T> class HudCanvas : public CanvasOf<T> {
public:
    static constexpr int kOrder = 1000; // after the cameras have moved
    static constexpr bool kStaysBehindMenus = false, kStaysInStudio = false;

    void LateFrame() override {
        const Controls& controls = *System().controls;
        const bool givesWay = !T::kStaysBehindMenus && System().menus->IsOpen();
        const bool isHidden = T::kStaysInStudio && controls.inStudio
                                  ? SettingManager::Chosen().HideUIFlag
                                  : controls.IsViewFree();
        sheet_->active = !isHidden && !givesWay;
        Fill();
    }

protected:
    virtual void Lay(ui::Widget& sheet) = 0; // adds the widgets
    virtual void Fill() = 0;

    static bool IsTouch() { return Game::Instance().layers.device == ui::Device::Touch; }

private:
    void Build(ui::Canvas& canvas) override {
        canvas.order = CanvasOrder::Hud;
        sheet_ = canvas.Add<ui::Widget>(ui::Place{.size = {0, 0}});
        Lay(*sheet_);
    }

    Ref<ui::Widget> sheet_;
};
