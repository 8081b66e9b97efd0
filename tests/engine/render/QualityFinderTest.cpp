#include "engine/render/QualityFinder.h"

namespace {

// How a player sees it after ten seconds, if pictures take so long in high and medium quality.
std::string Found(float high, float medium) {
    QualityFinder finder;
    const auto name = [&] {
        const PictureQuality& now = finder.Quality();
        return now.hasOcclusion ? "high" : now.hasShadows ? "medium" : "low";
    };
    finder.Note(0.9f, true); // the first picture always takes long
    for (float past = 0; past < 10;) {
        const float taken = name() == std::string("high") ? high : medium;
        finder.Note(taken, true);
        past += taken;
    }
    return name();
}

} // namespace

TEST(QualityFinder, TakesTheBestThatIsFluent) {
    EXPECT_EQ(Found(0.016f, 0.01f), "high");
    EXPECT_EQ(Found(0.1f, 0.03f), "medium");
    EXPECT_EQ(Found(1.2f, 0.4f), "low");
}

TEST(QualityFinder, KnowsACardThatLeavesPicturesOut) {
    QualityFinder finder;
    for (int turn = 0; turn < 3000; ++turn) finder.Note(0.001f, turn % 500 == 0);
    EXPECT_FALSE(finder.Quality().hasOcclusion);
}

TEST(QualityFinder, StaysWithWhatItHasFound) {
    QualityFinder finder;
    for (int turn = 0; turn < 200; ++turn) finder.Note(0.016f, true);
    for (int turn = 0; turn < 10; ++turn) EXPECT_FALSE(finder.Note(1, true)); // the disk is busy
    EXPECT_TRUE(finder.Quality().hasOcclusion);
}
