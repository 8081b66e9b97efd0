// Hours that are skipped hold meals, too.
#pragma once

// Everybody gets as hungry in them as if they lived them, and has eaten what their day serves: of
// the player's own, too. Seconds of the clock, which has yet to jump.
void EatMeanwhile(double seconds);
