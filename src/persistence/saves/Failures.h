// The keepers that could not save or load, by their names, and why.
#pragma once

#include <map>
#include <string>

using Failures = std::map<std::string, std::string>;
