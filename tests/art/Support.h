// What the tests of the art share.
#pragma once

#include <string>

// Of this thread's own work: the machine does other things, too. Memory checks slow it down, so
// budgets are multiplied by the slack.
double CpuMilliseconds();
#ifdef __SANITIZE_ADDRESS__
constexpr double kSlack = 30;
#else
constexpr double kSlack = 1;
#endif

std::string ReadList(const std::string& name); // of what the game needs, beside the tests

// A table in the data folder that is made from the rest. RENEW_TABLES=1 writes it.
void ExpectTable(const std::string& name, const std::string& wanted);
