/*
 * Pushes a game clock forward by hand to find out which lines Speech lets out at once, which it
 * keeps for later and which it drops. Says begins a line if its turn is granted; Hear then steps a
 * second at a time and begins whatever Next hands over once nobody is speaking. Both work on the
 * same speech, so what was said earlier in a test decides what is heard later.
 */
#include "conversation/Speech.h"

#include "engine/Game.h"

namespace {

using enum Speech::Kind;

struct SpeechTest : testing::Test {
    // Whether it is said at once.
    bool Says(const char* words, Speech::Kind kind) {
        const Speech::Line line{.words = words, .kind = kind};
        const bool begins = speech.AskForTurn(line);
        if (begins) speech.Begin(line, kRead);
        return begins;
    }
    // What is said in the next seconds.
    std::vector<std::string> Hear(int seconds) {
        std::vector<std::string> heard;
        for (int i = 0; i < seconds; ++i) {
            game.time.Now += 1;
            if (speech.IsOn()) continue;
            if (const auto next = speech.Next()) {
                speech.Begin(*next, kRead);
                heard.push_back(next->words);
            }
        }
        return heard;
    }

    static constexpr float kRead = 2;
    Game game;
    Speech speech;
};

using Lines = std::vector<std::string>;

TEST_F(SpeechTest, NewsWaitForTheirTurnAndRemarksAreDropped) {
    EXPECT_TRUE(Says("Oof!", Answer));
    EXPECT_FALSE(Says("Help!", News));
    EXPECT_FALSE(Says("Nice weather.", Remark));
    EXPECT_FALSE(Says("I'll tell!", News));
    EXPECT_FALSE(Says("Help!", News)) << "once is enough";
    EXPECT_EQ(Hear(10), (Lines{"Help!", "I'll tell!"}));
    EXPECT_TRUE(Says("Nice weather.", Remark));
}

TEST_F(SpeechTest, WhoeverIsInterruptedTellsTheNewsAgainButNotTheRest) {
    EXPECT_TRUE(Says("We get along great.", News));
    EXPECT_TRUE(Says("Hi!", Answer));
    // Add asks for no turn. The Answer that follows must drop this line but keep the interrupted
    // news.
    speech.Add({.words = "How are you?", .kind = Answer});
    EXPECT_TRUE(Says("Okay!", Answer));
    EXPECT_EQ(Hear(10), Lines{"We get along great."});
    EXPECT_TRUE(Says("Nice weather.", Remark));
    EXPECT_TRUE(Says("Hi!", Answer));
    EXPECT_EQ(Hear(10), Lines{});
}

TEST_F(SpeechTest, NobodyComesBackToWhatIsLongOver) {
    EXPECT_TRUE(Says("Oof!", Answer));
    EXPECT_FALSE(Says("Help!", News));
    // One step of a minute outlasts the patience of the waiting news, so Next has nothing left to
    // hand over.
    game.time.Now += 60; // a window was open, say
    EXPECT_EQ(Hear(3), Lines{});
}

} // namespace
