// A copy of this process does something, and may crash or hang over it.
#pragma once

#include <functional>
#include <string>

constexpr const char* kFault = "error: "; // before each that it tells of, as in the log

std::string InCopy(const std::function<void()>& run); // all that it has told
void Tell(const std::string& fault);                  // of a fault
std::string FaultsIn(const std::string& told);        // in one line; "": none
std::string Marked(const std::string& told, const std::string& mark, const char* between);
// In a copy for each number, so many of them at the same time.
void SideBySide(size_t count, int cores, const std::function<void(size_t)>& run);
void WaitForHelpers(const std::function<void()>& wait); // threads are not copied
