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
    bool CameraDistanceSpdDown = false; // the lens moves in small steps

    void Show(bool isPlayer);
    void Hide();
    void Open(Tab tab);
    Tab OpenTab() const { return tab_; }
    using CanvasOf::Refresh; // after what the panels consist of has changed

    // Time stands still while the player wants it to, whatever windows open meanwhile.
    void Freeze(bool on);
    bool IsFrozen() const { return isFrozen_; }
    void TimePlayInstant(float seconds = 1); // real ones, in which a change is seen

    void Enabled() override;
    void Frame() override;
    void Disabled() override;

private:
    void Build(ui::Canvas& canvas) override;
    void ShowPlayer();
    void FaceTheLens() const;
    void AnimalHumanoid() const;
    void LetRun(bool on);
    void TimeScaleToZeroInvoke() { LetRun(false); }

    Tab tab_ = Tab::Look;
    bool isFrozen_ = false, isRunning_ = false; // for a moment
    bool isFree_ = true;                        // on foot
};
