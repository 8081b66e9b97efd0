// The two ways to run the game.
#pragma once

struct Options;

void PlayInWindow(const Options& options);
void LiveWithoutWindow(const Options& options);
