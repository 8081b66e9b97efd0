#include "engine/store/UserFolder.h"

#include <gtest/gtest.h>

TEST(UserFolder, FollowsTheRulesOfTheDesktop) {
    setenv("HOME", "/home/aoi", 1);
    unsetenv("XDG_DATA_HOME");
    EXPECT_EQ(UserFolder("town"), "/home/aoi/.local/share/town");
    setenv("XDG_DATA_HOME", "/data", 1);
    EXPECT_EQ(UserFolder("town"), "/data/town");
    setenv("XDG_DATA_HOME", "here", 1);
    EXPECT_EQ(UserFolder("town"), "/home/aoi/.local/share/town") << "only full paths count";
}
