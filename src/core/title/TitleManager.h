// The title: three slots, and the roads into the town, to the creator, to the settings and out of
// the game.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "persistence/saves/SlotPreview.h"
#include "persistence/settings/Settings.h"

namespace ui {
struct Button;
}

class TitleManager : public CanvasOf<TitleManager> {
public:
    static TitleManager& AddTo(Object& parent); // open, and with the windows that it opens

    void Started() override;

private:
    void Build(ui::Canvas& canvas) override;
    void AddButtons(ui::Widget& row);
    void ShowButtonsOfSlot();

    void SelectSlot(int num);
    void ButtonCharaMake();
    void ButtonLoad1GameOnTitle();
    void ShowSystemSetting();
    void AskToQuit();
    void Quit();

    SlotPreview::State ChosenSlot() const;

    Ref<ui::Button> NewButton, LoadButton;
    std::array<SlotPreview::State, Settings::kSlots> slots_{};
};
