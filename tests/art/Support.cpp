/*
 * Reads the lists kept beside the tests, and compares a generated table with its copy in the data
 * folder or writes it there.
 */
#include "art/Support.h"

#include "engine/Data.h"

#include <cstdlib>
#include <fstream>

std::string ReadList(const std::string& name) { return ReadData("../tests/art/" + name); }

void ExpectTable(const std::string& name, const std::string& wanted) {
    // Any value counts as set, even 0.
    if (std::getenv("RENEW_TABLES"))
        std::ofstream(DataPath(name)) << wanted;
    else
        EXPECT_TRUE(ReadData(name) == wanted)
            << "data/" << name << " is out of date. Renew it from the project's folder with\n"
            << "  RENEW_TABLES=1 build/release/tests/test-art --gtest_filter='*Table*'";
}
