#include "conversation/SentakuManager.h"
#include "conversation/SentakusiCommandManager.h"
#include "core/controls/Controls.h"
#include "core/messages/Messages.h"
#include "game/Centre.h"
#include "persistence/texts/Localize.h"

namespace {

struct Asker : ComponentOf<Asker> {
    void Note(int answer) { answers.push_back(answer); }
    void AskAgain(int) {
        System().choices->ShowSentakusi("Sure?", {"Yes"}, nullptr, nullptr, Sentaku::Danro);
    }
    std::vector<int> answers;
};

class ChoicesTest : public CentreTest {
protected:
    ChoicesTest() {
        SentakusiCommandManager::AddTo(*system.object);
        sentaku.On(Sentaku::Danro, asker, &Asker::Note);
        sentaku.On(Sentaku::EVcall, asker, &Asker::AskAgain);
    }
    void Ask(const std::vector<std::string>& labels, Sentaku kind = Sentaku::Danro) {
        system.choices->ShowSentakusi("Which?", labels, nullptr, nullptr, kind);
        Frames(2);
    }
    void Push(ui::Key key) {
        game.layers.Push(key, ui::Device::Gamepad);
        Frames(1);
    }
    bool IsPlaying() const {
        return game.time.Scale == 1 && system.controls->AreGiven() && !game.layers.IsWindowOpen();
    }

    SentakuManager& sentaku = system.object->Add<SentakuManager>();
    Asker& asker = player.Add<Asker>();
};

TEST_F(ChoicesTest, TimeWaitsForTheAnswerAndTheFirstPressActsOnce) {
    Ask({"Tea", "", "Juice"});
    const double asked = game.clock.Seconds;
    Frames(40);
    EXPECT_EQ(game.clock.Seconds, asked);
    EXPECT_FALSE(system.controls->AreGiven());
    EXPECT_FALSE(CanClick("answer2"));

    game.layers.Find("answer3")->Press();
    game.layers.Find("answer1")->Press();
    Frames(10);
    EXPECT_EQ(asker.answers, std::vector{3});
    EXPECT_TRUE(IsPlaying());
}

TEST_F(ChoicesTest, GoingBackIsNoAnswerAndAQuestionWithoutAKindKeepsTheLastOne) {
    Ask({"Tea"});
    Push(ui::Key::Back);
    Ask({"Tea"}, Sentaku::None);
    Click("answer1");
    EXPECT_EQ(asker.answers, (std::vector{0, 1}));
}

TEST_F(ChoicesTest, ASecondQuestionReplacesTheFirstAndWhatNobodyDoesIsNotOpenToday) {
    Ask({"Tea", "Juice"});
    Ask({"Bang"}, Sentaku::BoundBombMake);
    EXPECT_FALSE(CanClick("answer2"));
    Click("answer1");
    EXPECT_TRUE(asker.answers.empty());
    EXPECT_TRUE(IsPlaying());
    ASSERT_FALSE(system.messages->messtr.empty());
    EXPECT_EQ(system.messages->messtr.back(), Localize::FindKey("notToday"));
}

TEST_F(ChoicesTest, AnAnswerMayAskTheNextQuestion) {
    Ask({"Call"}, Sentaku::EVcall);
    Click("answer1");
    EXPECT_EQ(game.time.Scale, 0);
    EXPECT_FALSE(system.controls->AreGiven());
    EXPECT_TRUE(asker.answers.empty());
    Click("answer1");
    EXPECT_EQ(asker.answers, std::vector{1});
    EXPECT_TRUE(IsPlaying());
}

TEST_F(ChoicesTest, ALongListScrollsWithTheFocusAndTheNextOneBeginsAtItsTop) {
    const std::vector<std::string> floors(20, "Floor");
    Ask(floors);
    for (int i = 1; i < 20; ++i) Push(ui::Key::Down);
    EXPECT_LT(game.layers.Find("answer20")->Area().max.y, ui::kUnits.y);
    Push(ui::Key::Accept);
    Ask(floors);
    Push(ui::Key::Accept);
    EXPECT_EQ(asker.answers, (std::vector{20, 1}));
}

} // namespace
