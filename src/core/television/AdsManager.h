// Television for whoever minds a shop: some looks at the town, which goes on meanwhile.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "engine/objects/BoundCall.h"

class AdsManager : public CanvasOf<AdsManager> {
public:
    void PlayMovieReward(BoundCall<bool> onEnd); // told whether the player has stayed to the end

    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;
    void End(bool isComplete);

    BoundCall<bool> onEnd_;
    float seconds_ = 0;
};
