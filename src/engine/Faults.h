// Exceptions that were caught, for whoever tells the player. They are logged as well.
#pragma once

#include <optional>
#include <string>

struct Fault {
    std::string where, what;
};
void NoteFault(const std::string& key, const Fault& fault); // the first of each key waits
std::optional<Fault> TakeFault();                           // the one that has waited longest
void ForgetFaults();                                        // and their keys: a test begins anew
