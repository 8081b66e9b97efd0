// What goes wrong, told to whoever runs the game. Errors are faults of the program or of its data;
// warnings tell of missing content.
#pragma once

#include <string>
#include <string_view>

void LogInfo(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);
// Only the first of all texts with the same key is told and counted.
void LogWarningOnce(const std::string& key, std::string_view text);
void LogErrorOnce(const std::string& key, std::string_view text);

struct LogCounts {
    int errors = 0, warnings = 0;
};
LogCounts LogTotal();
void ForgetLog(); // counts and keys: a test begins anew
