// What the tests of the art share.
#pragma once

#include <string>

std::string ReadList(const std::string& name); // of what the game needs, beside the tests

// A table in the data folder that is made from the rest. RENEW_TABLES=1 writes it.
void ExpectTable(const std::string& name, const std::string& wanted);
