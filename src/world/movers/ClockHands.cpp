/*
 * Moves the hands only when the minute has changed.
 */
#include "world/movers/ClockHands.h"

#include "engine/Game.h"

#include <utility>

void ClockHands::Frame() {
    const int now = int(Game::Instance().clock.Seconds / 60);
    if (std::exchange(shown_, now) == now) return;
    // At 15:20 now is 920: this hand gets 460 degrees, a full turn and 100, and the other gets
    // 120.
    Hour->SetLocalAngles({0, 0, float(now) / 2});
    Minute->SetLocalAngles({0, 0, float(now % 60) * 6});
}
