// A button that works on other objects. What they are goes by its kind:
//   lasers          the lasers, the button, then what is shown while they are off
//   SwingSpeed      the swing
//   BoundBombMake   the ball to copy, then where copies drop from
//   BoundBallONOFF  the balls
#pragma once

#include "world/switches/WorldSwitch.h"

struct Loading;

class SwitchSelectTrigger : public ComponentOf<SwitchSelectTrigger, WorldSwitch> {
public:
    static constexpr size_t kMostBalls = 24; // then the oldest one goes

    ActionSwitchType Atype = ActionSwitchType::Danro;
    bool ON = false;
    std::vector<Ref<Object>> gobj;
    std::vector<std::string> AddScenes; // the first comes and goes with the palace's dinner

    void ChangeSwitch(bool on); // leaves ON as it is

    void Enabled() override;
    bool CanAct(const Object& player) const override;
    void Act(Object& player) override;
    void Strike() override;

private:
    struct SwingSpeed;
    static const SwingSpeed kSwingSpeeds[];

    ActionSwitchType Kind() const override { return Atype; }
    bool IsLaser() const;
    bool IsLoading() const;
    void FlipLasers();
    void TellWhatIsFree() const;
    void DropBalls();
    void FlipScene();
    void AskForSpeed();
    void SetSwingSpeed(const SwingSpeed& chosen);
    size_t swingSpeed_ = 0;
    bool isBroken_ = false;

    std::shared_ptr<Loading> async;
    std::vector<Ref<Object>> dropped_;
};
