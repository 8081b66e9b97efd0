/*
 * Puts questions to the player through ShowSentakusi and checks that the game stands still until
 * one is answered, and that the chosen method then runs once with time and controls given back.
 * Asker is the component that asks; its Note records what the chosen answers hand over. The
 * fixture adds the managers, pushes keys and steps frames. A press or a new question needs further
 * frames to act, so the tests step them before they look at the outcome.
 */
#include "core/choices/SentakusiCommandManager.h"
#include "core/controls/Controls.h"
#include "core/menus/CanvasHelpManager.h"
#include "core/menus/Menus.h"
#include "game/Centre.h"

namespace {

struct Asker : ComponentOf<Asker> {
    void Ask(const std::vector<std::string>& labels) {
        // The entry under kNoAnswer is taken when the player goes back or another question takes
        // this one's place. It hands "none" to Note, so giving up shows in the record like an
        // answer.
        std::vector<Answer<Asker>> answers = {{kNoAnswer, &Asker::Note, "none"}};
        for (const std::string& label : labels) answers.push_back({label, &Asker::Note, label});
        ShowSentakusi(*this, "Which?", answers);
    }
    void AskForTwo() {
        // "One" names no method and so leaves no record, while "Two" calls Ask with both labels
        // and thereby opens a second question from within the first one's answer.
        ShowSentakusi(*this, "How many?", {{"One"}, {"Two", &Asker::Ask, {"Tea", "Juice"}}});
    }
    void AskWithWayBack() {
        ShowSentakusi(*this, "With milk?", {{kNoAnswer, &Asker::AskForTwo}, {"Yes"}});
    }
    void Note(const std::string& answer) {
        answers.push_back(answer);
        // The &= keeps a failure: a single answer that arrives while time stands or the controls
        // are withheld leaves this false for the rest of the test.
        hadControls &= System().controls->AreGiven() && Game::Instance().time.Scale == 1;
    }

    std::vector<std::string> answers;
    bool hadControls = true; // when it was answered
};

class ChoicesTest : public CentreTest {
protected:
    ChoicesTest() {
        SentakusiCommandManager::AddTo(*system.object);
        CanvasHelpManager::AddTo(*system.object);
    }
    void Ask(const std::vector<std::string>& labels) {
        asker.Ask(labels);
        Frames(2);
    }
    void Push(ui::Key key) {
        game.layers.Push(key, ui::Device::Gamepad);
        Frames(2);
    }
    bool IsPaused() const { return game.time.Scale == 0 && !system.controls->AreGiven(); }
    // Stricter than the opposite of IsPaused: time and controls may be back while a window is
    // still open, and then neither of the two holds.
    bool IsPlaying() const {
        return game.time.Scale == 1 && system.controls->AreGiven() && !game.layers.IsWindowOpen();
    }

    using Answers = std::vector<std::string>;
    Asker& asker = player.Add<Asker>();
};

TEST_F(ChoicesTest, TimeWaitsForTheAnswerAndTheFirstPressActsOnce) {
    Ask({"Tea", "Juice"});
    const double asked = game.clock.Seconds;
    Frames(40);
    EXPECT_EQ(game.clock.Seconds, asked);
    EXPECT_TRUE(IsPaused());

    // Both presses fall between two frames. Answers are numbered from 1, so "answer2" is Juice; it
    // was first, and the later press on Tea must leave no record.
    game.layers.Find("answer2")->Press();
    game.layers.Find("answer1")->Press();
    Frames(10);
    EXPECT_EQ(asker.answers, Answers{"Juice"});
    EXPECT_TRUE(asker.hadControls && IsPlaying());
}

TEST_F(ChoicesTest, GoingBackIsAnAnswerOfItsOwn) {
    Ask({"Tea"});
    Push(ui::Key::Back);
    EXPECT_EQ(asker.answers, Answers{"none"});
    EXPECT_TRUE(IsPlaying());
}

TEST_F(ChoicesTest, AnAnswerMayAskTheNextQuestion) {
    asker.AskForTwo();
    Frames(2);
    // "Two" asks again, so the pause has to last from one question into the next. "answer1" then
    // means Tea, no longer "One".
    Click("answer2");
    EXPECT_TRUE(IsPaused());
    Click("answer1");
    EXPECT_EQ(asker.answers, Answers{"Tea"});
    EXPECT_TRUE(IsPlaying());
}

TEST_F(ChoicesTest, WhoeverAsksMeanwhileComesFirstAndEachIsAnsweredOnce) {
    Ask({"Tea", "Juice"});
    Ask({"Bun"});
    EXPECT_EQ(asker.answers, Answers{"none"});
    // The question about Tea and Juice has been given up with "none", and the one in its place has
    // a single answer.
    EXPECT_FALSE(CanClick("answer2"));
    game.layers.Find("answer1")->Press();
    asker.Ask({"Cake"}); // before that answer could act
    Frames(2);
    // Bun was already pressed when Cake was asked, so it must be recorded as Bun and not as
    // another "none". Cake stays open until its own click.
    EXPECT_EQ(asker.answers, (Answers{"none", "Bun"}));
    Click("answer1");
    EXPECT_EQ(asker.answers, (Answers{"none", "Bun", "Cake"}));
    EXPECT_TRUE(IsPlaying());
}

TEST_F(ChoicesTest, WhatAQuestionLeadsBackToDoesNotPushInBeforeWhoeverAsksMeanwhile) {
    asker.AskWithWayBack();
    // Giving up the milk question calls AskForTwo, which would open a question itself. If that one
    // came before Bun, the click on "answer1" would hit "One" and record nothing.
    Ask({"Bun"});
    Click("answer1");
    EXPECT_EQ(asker.answers, Answers{"Bun"});
    EXPECT_TRUE(IsPlaying());
}

TEST_F(ChoicesTest, WhatIsHeldAnswersNoQuestionThatComesMeanwhile) {
    asker.AskWithWayBack();
    Frames(2);
    const Vec2 yes = game.layers.PixelsOf(*game.layers.Find("answer1")).Center();
    // The pointer goes down on "Yes" and stays down while Back brings up AskForTwo. Letting go
    // must not choose whatever now lies under it. Only AskForTwo has an "answer2", so that name
    // tells which question is showing.
    game.layers.Point(0, yes, true);
    Frames(1);
    Push(ui::Key::Back);
    EXPECT_TRUE(CanClick("answer2")) << "the question before";
    game.layers.Point(0, yes, false);
    Frames(2);
    EXPECT_TRUE(IsPaused() && CanClick("answer2"));
}

TEST_F(ChoicesTest, WhoHasLeftMeanwhileIsNotMissed) {
    Ask({"Tea"});
    // The method to call belongs to an object that is gone by the time of the click. The question
    // must still close and give time back.
    asker.Destroy();
    Frames(1);
    Click("answer1");
    EXPECT_TRUE(IsPlaying());
}

TEST_F(ChoicesTest, AMenuAndAQuestionLeaveEachOtherThePause) {
    for (const bool isMenuFirst : {true, false}) {
        for (const bool isAnsweredFirst : {true, false}) {
            SCOPED_TRACE(testing::Message() << isMenuFirst << isAnsweredFirst);
            const auto open = [&](bool menu) {
                menu ? system.menus->ShowHelp() : asker.Ask({"Tea"});
            };
            const auto close = [&](bool menu) {
                menu ? system.menus->SettingBack() : SentakuManager::Instance()->HideSentakusi();
                Frames(2);
            };
            open(isMenuFirst);
            open(!isMenuFirst);
            // Closes one of the two and leaves the other open: with isAnsweredFirst true, the
            // question goes first and the menu alone has to keep the pause.
            close(!isAnsweredFirst);
            EXPECT_TRUE(IsPaused());
            close(isAnsweredFirst);
            EXPECT_TRUE(IsPlaying());
        }
    }
}

TEST_F(ChoicesTest, AQuestionOfTwoLinesStandsAboveItsAnswers) {
    ShowSentakusi(asker, "It is taken.\nReplace it?", {{"No"}, {"Yes"}});
    Frames(2);
    const ui::Widget* question = game.layers.Find("question");
    ASSERT_TRUE(question);
    EXPECT_GE(question->Area().Size().y, 2 * ui::theme.body);
    // y grows downwards, so the question's lower edge may at most touch the upper edge of the
    // first answer.
    EXPECT_LE(question->Area().max.y, game.layers.Find("answer1")->Area().min.y);
}

TEST_F(ChoicesTest, ALongListScrollsWithTheFocusAndTheNextOneBeginsAtItsTop) {
    std::vector<std::string> floors;
    for (int i = 1; i <= 20; ++i) floors.push_back("Floor " + std::to_string(i));
    Ask(floors);
    // Nineteen steps lead from the first floor to the twentieth, whose lower edge must then lie
    // within the screen's height.
    for (int i = 1; i < 20; ++i) Push(ui::Key::Down);
    EXPECT_LT(game.layers.Find("answer20")->Area().max.y, ui::kUnits.y);
    Push(ui::Key::Accept);
    Ask(floors);
    Frames(20); // to read it
    Push(ui::Key::Accept);
    // The second list is accepted without moving, so "Floor 1" shows that neither focus nor
    // scrolling was carried over from the first.
    EXPECT_EQ(asker.answers, (Answers{"Floor 20", "Floor 1"}));
}

} // namespace
