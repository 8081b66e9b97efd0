// The two ways to run the game. Both answer the program's exit status.
#pragma once

struct Options;

int PlayInWindow(const Options& options);
int LiveWithoutWindow(const Options& options);
