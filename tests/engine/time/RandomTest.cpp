/*
 * Checks the bounds and spread of Range() and that equal seeds give equal numbers.
 */
#include "engine/time/Random.h"

TEST(Random, WholeNumbersLeaveOutTheUpperBound) {
    Random random;
    int counts[3] = {};
    // Adding 1 turns the results -1, 0 and 1 into places in counts.
    for (int i = 0; i < 3000; ++i) ++counts[random.Range(-1, 2) + 1];
    for (const int count : counts) EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(random.Range(5, 5), 5);
    EXPECT_EQ(random.Range(5, 6), 5);
}

TEST(Random, GoesByItsSeed) {
    Random first(7), same(7), other(8);
    const float number = first.Unit();
    EXPECT_EQ(same.Unit(), number);
    EXPECT_NE(other.Unit(), number);
}
