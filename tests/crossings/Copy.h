// A copy of this process does something, and may crash or hang over it.
#pragma once

#include <functional>
#include <string>

constexpr const char* kFault = "error: "; // before each that it tells of, as in the log

std::string InCopy(const std::function<void()>& run);   // all that it has told
void WaitForHelpers(const std::function<void()>& wait); // threads are not copied
