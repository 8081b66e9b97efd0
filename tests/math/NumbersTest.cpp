/*
 * Checks how numbers become text, are rounded and are read back. TextOf writes plain decimals,
 * without exponent, float noise or a sign on zero, and the rounding cases are compared through it
 * as well.
 */
#include "math/Numbers.h"

TEST(Numbers, AreShownAsPlayersWriteThem) {
    const std::pair<float, const char*> cases[] = {
        {3, "3"},           {2.5f, "2.5"},          {0.1f + 0.2f, "0.3"},    {-0.f, "0"},
        {999999, "999999"}, {15000000, "15000000"}, {-0.00002f, "-0.00002"},
    };
    for (const auto& [number, text] : cases) EXPECT_EQ(TextOf(number), text);
}

TEST(Numbers, HalvesAreRoundedToTheEvenNeighbour) {
    // The first four are exact in binary and so true halves: 0.125 lies midway between 0.12 and
    // 0.13 and goes to the even 0.12, while 0.375 goes up to 0.38.
    const struct {
        float number;
        int decimals;
        const char* rounded;
    } cases[] = {{0.125f, 2, "0.12"}, {0.375f, 2, "0.38"}, {-2.5f, 0, "-2"}, {3.5f, 0, "4"},
                 {1.96f, 1, "2"},     {-0.04f, 1, "0"},    {1234, 2, "1234"}};
    for (const auto& c : cases) EXPECT_EQ(TextOf(Rounded(c.number, c.decimals)), c.rounded);
}

TEST(Numbers, AreReadWholeOrNotAtAll) {
    EXPECT_EQ(ReadNumber<float>("-0.5"), -0.5f);
    EXPECT_EQ(ReadNumber<int>("12"), 12);
    for (const char* wrong : {"", " 1", "1 ", "1,5", "one"})
        EXPECT_FALSE(ReadNumber<float>(wrong)) << wrong;
    // An int8_t ends at 127, so a number out of range is refused, not cut down.
    EXPECT_FALSE(ReadNumber<int8_t>("300"));
}
