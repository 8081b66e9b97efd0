// After a knock-out: the player gets up again, is somebody else from now on, or leaves the town.
// Time goes on, and a friend may be quicker with a remedy.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasPlayVideoAd : public CanvasOf<CanvasPlayVideoAd> {
public:
    void Watch(); // from now on it looks by itself
    void Look();  // opens it when somebody has lain for a while, and nothing else is open

    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;
    bool IsWanted() const;
    void ButtonPlayMovieAndRespawn();
    void AskWho();
    void ChangeCharacter(int index);

    std::vector<int> others_; // who are on their feet
    Ref<Object> fallen_;
    double since_ = 0;
};
