/*
 * Each act flips the wanted state, and a single routine stretches the halves towards it frame by
 * frame. It reads the state anew each time, so an act halfway turns the curtain round.
 */
#include "world/switches/CurtainOpen.h"

#include "engine/Game.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

void CurtainOpen::Act(Object&) {
    Open = !Open;
    SoundManager::PlaySe(Open ? "SlideOpen" : "SlideClose");
    if (!std::exchange(isMoving_, true)) Start(Draw());
}

Routine CurtainOpen::Draw() {
    while (stretch_ != (Open ? 1 : Max)) {
        co_await NextFrame();
        const float step = spd * 60 * Game::Instance().time.Delta;
        // The clamp lands exactly on 1 or Max, which the loop's comparison needs to end.
        stretch_ = std::clamp(stretch_ + (Open ? -step : step), 1.f, Max);
        Vec3 scale{1};
        scale[int(jikuType)] = stretch_;
        for (const Ref<Object>& half : ChangeTrm) half->SetLocalScale(scale);
    }
    isMoving_ = false;
}
