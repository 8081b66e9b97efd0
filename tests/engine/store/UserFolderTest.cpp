/*
 * Sets the variables that desktops use for folders and checks what UserFolder() and
 * PicturesFolder() make of them. The variables outlast a test, so each test first sets or clears
 * those it relies on.
 */
#include "engine/store/UserFolder.h"

#include <gtest/gtest.h>

#include <fstream>

TEST(UserFolder, FollowsTheRulesOfTheDesktop) {
    setenv("HOME", "/home/aoi", 1);
    unsetenv("XDG_DATA_HOME");
    EXPECT_EQ(UserFolder("town"), "/home/aoi/.local/share/town");
    setenv("XDG_DATA_HOME", "/data", 1);
    EXPECT_EQ(UserFolder("town"), "/data/town");
    setenv("XDG_DATA_HOME", "here", 1);
    EXPECT_EQ(UserFolder("town"), "/home/aoi/.local/share/town") << "only full paths count";
}

TEST(UserFolder, PicturesAreWhereTheDesktopShowsThem) {
    std::string name = std::filesystem::temp_directory_path() / "desktop-XXXXXX";
    const std::filesystem::path folder = mkdtemp(name.data());
    setenv("HOME", "/home/aoi", 1);
    setenv("XDG_CONFIG_HOME", folder.c_str(), 1);
    EXPECT_EQ(PicturesFolder(), "/home/aoi/Pictures");
    // The line for music has to be passed over, and $HOME has to be replaced by its value. Before
    // this file exists, the answer is Pictures in the home folder.
    std::ofstream(folder / "user-dirs.dirs") << "XDG_MUSIC_DIR=\"$HOME/Music\"\n"
                                             << "XDG_PICTURES_DIR=\"$HOME/画像\"\n";
    EXPECT_EQ(PicturesFolder(), "/home/aoi/画像");
    std::ofstream(folder / "user-dirs.dirs") << "XDG_PICTURES_DIR=\"/media/photos\"\n";
    EXPECT_EQ(PicturesFolder(), "/media/photos");
    std::filesystem::remove_all(folder);
}
