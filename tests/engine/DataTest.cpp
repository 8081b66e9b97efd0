/*
 * Tests that ReadData finds its folder from any working directory, takes another from
 * TSUBAME_DATA, and names the full path of a missing file.
 */
#include "engine/Data.h"

#include <cstdlib>
#include <fstream>

namespace {

class DataFolder : public testing::Test {
protected:
    // Runs after failed tests too; the variable would otherwise last for the whole process.
    void TearDown() override { unsetenv("TSUBAME_DATA"); }
};

// Empty if the file could be read.
std::string FaultOf(const std::string& name) {
    try {
        ReadData(name);
    } catch (const std::exception& fault) {
        return fault.what();
    }
    return {};
}

} // namespace

TEST_F(DataFolder, IsFoundFromTheProgramWhereverItIsStarted) {
    const auto here = std::filesystem::current_path();
    std::filesystem::current_path("/");
    EXPECT_NE(ReadData("props.txt").find("Obj/"), std::string::npos);
    std::filesystem::current_path(here);
}

TEST_F(DataFolder, CanBeChosenAndNamesWhatIsMissing) {
    const auto folder = std::filesystem::path(testing::TempDir()) / "chosen-data";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "greeting.txt") << "hello";
    setenv("TSUBAME_DATA", folder.c_str(), 1);
    EXPECT_EQ(ReadData("greeting.txt"), "hello");
    EXPECT_NE(FaultOf("props.txt").find((folder / "props.txt").string()), std::string::npos);
}
