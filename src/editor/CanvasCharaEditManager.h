// The studio: somebody gets poses, a face, things to hold and props around them, and is
// photographed. The player goes on walking and looking around beside the panels.
#pragma once

#include "core/canvas/CanvasOf.h"

class CharacterStatus;

class CanvasCharaEditManager : public CanvasOf<CanvasCharaEditManager> {
public:
    enum class Tab { Look, Poses, Items, Camera };

    static CanvasCharaEditManager& AddTo(Object& parent); // closed, with all that the tabs need

    // Whom it is about: who is played, or who they talk to.
    Ref<Object> EditChara;
    Ref<CharacterStatus> EditCharaStatus;
    bool NowPlayer = true;

    void Show(bool isPlayer);
    void Hide();
    void Open(Tab tab);
    Tab OpenTab() const { return tab_; }

    // Time stands still while the player wants it to.
    void Freeze(bool on);
    bool IsFrozen() const;
    void TimePlayInstant(); // lets it run for a second, so that a change is seen

private:
    void Build(ui::Canvas& canvas) override;
    void ShowPlayer() { Show(true); }
    void TimeScaleToZeroInvoke();

    Tab tab_ = Tab::Look;
};
