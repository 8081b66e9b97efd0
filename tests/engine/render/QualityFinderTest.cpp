/*
 * Feeds frame times to the quality finder and checks which quality it settles on, how soon it
 * gives way to slow frames and how slowly it takes quality back. Each test uses its finder in
 * sequence, since what was noted before decides what comes next.
 */
#include "engine/render/Cards.h"

namespace {

constexpr float kThirty = 1 / 30.f;

// Of a computer that needs as long for every quality.
std::string After(float seconds, float cost, QualityFinder& finder) {
    // Notes stand at least half a second apart: four seconds at 1 / 21 are 8 notes, while one
    // second at a cost of 1 is a single note.
    for (float past = 0; past < seconds; past += std::max(cost, 0.5f)) finder.Note(cost, kThirty);
    return NameOf(finder.Quality());
}

} // namespace

TEST(QualityFinder, FindsForEachCardWhatIsFluentAndHardlyEverChangesIt) {
    constexpr struct {
        float milliseconds;
        std::string_view atFirst, atLast;
    } kCards[] = {{10, "finest", "finest"},
                  {26, "finest", "plain"},
                  {40, "plain", "coarse"},
                  {60, "coarse", "simple"},
                  {700, "coarsest", "coarsest"}};
    for (const auto& [milliseconds, atFirst, atLast] : kCards) {
        const Hour hour = PlayAnHour({"", milliseconds});
        EXPECT_EQ(hour.found.front(), atFirst) << milliseconds;
        EXPECT_EQ(hour.found.back(), atLast) << milliseconds;
        EXPECT_LE(hour.rises, 3) << milliseconds;
    }
}

TEST(QualityFinder, LowersTheQualityWithinSecondsAndOnlyWhereItStaysSlow) {
    QualityFinder finder;
    EXPECT_EQ(After(60, 0.02f, finder), "finest");
    EXPECT_EQ(After(1, 1, finder), "finest"); // the disk is busy
    EXPECT_EQ(After(60, 0.02f, finder), "finest");
    EXPECT_EQ(After(4, 1 / 21.f, finder), "fine");
}

TEST(QualityFinder, GivesBackWhatABusyMinuteHasTaken) {
    QualityFinder finder;
    EXPECT_EQ(After(60, 0.2f, finder), "coarsest");
    // Half a minute of fast frames is not enough to rise; the next 300 seconds are.
    EXPECT_EQ(After(30, 0.01f, finder), "coarsest");
    EXPECT_EQ(After(300, 0.01f, finder), "finest");
}
