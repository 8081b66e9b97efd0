/*
 * Covers payments to the player, with their upper limit and the line they leave in the message
 * list, and the regular earnings of clerks.
 */
#include "core/messages/Messages.h"
#include "game/Centre.h"
#include "npc/school/StudentManager.h"

namespace {

using MoneyTest = CentreTest;

TEST_F(MoneyTest, HasALimitAndIsToldOnlyWithSoundAndThePlayerNamed) {
    // The first sum would not fit into 32 bits and has to stop at 999,999,999. A line is written
    // only if both the sound and the player are given.
    const struct {
        int before, amount;
        bool se, isNamed;
        int after;
        const char* told;
    } cases[] = {{999'999'000, INT32_MAX, false, true, 999'999'999, ""},
                 {800, -500, true, false, 300, ""},
                 {800, -500, true, true, 300, " - ￥500"},
                 {0, 20, true, true, 20, "Got 20 yen!"}};
    std::deque<std::string>& lines = system.messages->messtr;
    for (const auto& each : cases) {
        lines.clear();
        status.Money = each.before;
        system.MoneyAddPay(each.amount, each.se, each.isNamed ? &player : nullptr);
        EXPECT_EQ(status.Money, each.after);
        EXPECT_EQ(lines.empty() ? "" : lines.back(), each.told);
    }
}

TEST_F(MoneyTest, ThoseWhoHaveEnoughEarnNoMore) {
    auto& people = game.world.Add("StudentManager").Add<StudentManager>();
    people.Clerks = {player};
    // Earnings add 1000 but end at 100,000, so 99,500 gains only 500. Whoever already has more
    // keeps it: 250,000 is not cut down.
    for (const auto& [before, after] :
         {std::pair{0, 1000}, {99'500, 100'000}, {250'000, 250'000}}) {
        status.Money = before;
        people.MoneyRecovery();
        EXPECT_EQ(status.Money, after);
    }
}

} // namespace
