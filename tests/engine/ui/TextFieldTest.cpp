/*
 * Fills a text field of four letters and checks that it counts whole letters, not the bytes of
 * their UTF-8.
 */
#include "Playing.h"
#include "engine/ui/Controls.h"

namespace {

TEST(TextField, TakesWholeLettersUntilItIsFull) {
    Playing playing;
    auto& field = playing.game.layers.Add<ui::Canvas>().Add<ui::TextField>(ui::Place{}, "ひば");
    field.longest = 4;
    std::string told;
    field.onChange = [&] { told = field.text; };
    field.Type("りさん");
    EXPECT_EQ(field.text, "ひばりさ");
    EXPECT_EQ(told, field.text);
    EXPECT_EQ(field.Room(), "4/4");
    field.Type("x");
    EXPECT_EQ(field.text, "ひばりさ");
    field.Type("\b");
    // Only one place is free, so é fits and … does not.
    field.Type("é…");
    EXPECT_EQ(field.text, "ひばりé");
}

} // namespace
