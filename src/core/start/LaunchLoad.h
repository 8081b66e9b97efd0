// The loading screen: a bar and a tip while the town is built behind it.
#pragma once

#include "core/canvas/CanvasOf.h"

struct Loading;
namespace ui {
struct Bar;
struct Panel;
} // namespace ui

class LaunchLoad : public CanvasOf<LaunchLoad> {
public:
    void Started() override { Start(Load()); }

private:
    void Build(ui::Canvas& canvas) override;
    Routine Load();
    void GiveUp(const std::string& fault);

    Ref<ui::Panel> loadUI;
    Ref<ui::Bar> slider;
};
