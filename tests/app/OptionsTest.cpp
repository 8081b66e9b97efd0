/*
 * Checks how the words of a command line become Options: values, refusals, the scene chosen by
 * default and what is not allowed in a window. All tests go through Read, which supplies the
 * program's name and hands the words to ReadOptions; a refusal shows as a WrongOption thrown.
 */
#include "app/Options.h"

#include <gtest/gtest.h>
#include <vector>

namespace {

Options Read(std::vector<const char*> words) {
    // ReadOptions takes the words as main gets them, with the program's name first.
    words.insert(words.begin(), "game");
    return ReadOptions(int(words.size()), words.data());
}

TEST(Options, ReadsWhatIsAskedFor) {
    const Options o = Read({"--headless", "--run", "90m", "--seed", "7", "--at", "Tue 23:59",
                            "--look", "1,-2,3.5,90,-10", "--picture", "a.png"});
    EXPECT_TRUE(o.headless);
    // Kept in seconds: 90 * 60.
    EXPECT_EQ(o.run, 5400);
    EXPECT_EQ(o.seed, 7u);
    EXPECT_EQ(o.at, "Tue 23:59");
    EXPECT_EQ(o.look->eye, (Vec3{1, -2, 3.5f}));
    EXPECT_EQ(o.look->pitch, -10);
}

TEST(Options, RefusesNonsense) {
    const std::vector<const char*> cases[] = {{"--fly"},
                                              {"--run"},
                                              {"--run", "long"},
                                              {"--seed", "x"},
                                              {"--at", "Mon"},
                                              {"--look", "1,2,3"},
                                              {"--look", "1,2,3,4,5,6"},
                                              {"--look", "a,2,3,4,5"},
                                              {"--seed", "-1"},
                                              {"--look", "nan,2,3,4,5"}};
    for (auto words : cases) {
        // Without it some of these, such as --run, would be refused for being used in a window,
        // whatever their value. It also moves the option in question to words[1].
        words.insert(words.begin(), "--headless");
        EXPECT_THROW(Read(words), WrongOption) << words[1];
    }
}

// Only the empty command line leads to the title. A time, a run without a window or a picture goes
// to the town, and --scene goes before all that.
TEST(Options, LivesInTheTownUnlessToldWhere) {
    const std::pair<std::vector<const char*>, const char*> cases[] = {
        {{}, "Title"},
        {{"--at", "Fri 18:00"}, "velmaren"},
        {{"--headless", "--run", "1d"}, "velmaren"},
        {{"--picture", "a.png", "--look", "1,2,3,4,5"}, "velmaren"},
        {{"--at", "Fri 18:00", "--scene", "race"}, "race"}};
    for (const auto& [words, scene] : cases) EXPECT_EQ(Read(words).scene, scene);
}

// Neither --headless nor --picture is given here, so each would open a window. The same --look is
// accepted above together with --picture.
TEST(Options, RefusesInAWindowWhatItWouldNotDo) {
    const std::vector<const char*> cases[] = {
        {"--run", "1d"}, {"--report", "bells"}, {"--fights"}, {"--look", "1,2,3,4,5"}};
    for (const auto& words : cases) EXPECT_THROW(Read(words), WrongOption) << words[0];
}

} // namespace
