/*
 * Types into a name field and checks its limit, its count of letters and its report of changes.
 */
#include "Playing.h"
#include "creator/LookWidgets.h"

namespace {

TEST(NameField, TakesWholeLettersUntilItIsFull) {
    Playing playing;
    NameField& field = playing.game.layers.Add<ui::Canvas>().Add<NameField>(ui::Place{}, "ひば");
    field.longest = 4;
    std::string told;
    field.onChange = [&] { told = field.text; };
    field.Type("りさん");
    EXPECT_EQ(field.text, "ひばりさ");
    EXPECT_EQ(told, field.text);
    EXPECT_EQ(field.RoomWith(field.text), "4/4");
    field.Type("x");
    EXPECT_EQ(field.text, "ひばりさ");
    field.Type("\b");
    // Three letters are left, so é fits and the … does not.
    field.Type("é…");
    EXPECT_EQ(field.text, "ひばりé");
}

} // namespace
