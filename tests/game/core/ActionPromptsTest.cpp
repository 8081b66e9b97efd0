/*
 * Finds out who gets a press of Action when several could use it. A Spot reports a visit in each
 * Step while it is visited, and Reader counts the presses that ordinary readers of the button
 * still feel, so the counters show whether a spot took the press, an ability did or nobody.
 */
#include "core/controls/ActionPrompts.h"

#include "actions/Situation.h"
#include "core/controls/Controls.h"
#include "game/Centre.h"
#include "kit/characters/abilities/Ability.h"

namespace {

struct Spot : ComponentOf<Spot, ActionSpot> {
    Rank GetRank() const override { return rank; }
    std::string Label() const override { return object->name; }
    void Act(Object&) override { ++acts; }
    void Step() override {
        if (isVisited) NoteVisit();
    }
    Rank rank = Rank::Switch;
    bool isVisited = true;
    int acts = 0;
};

// Reads the button as the abilities do.
struct Reader : ComponentOf<Reader> {
    void Frame() override { presses += Game::Instance().input.WasPressed("Action"); }
    int presses = 0;
};

struct Wheel : ComponentOf<Wheel, Ability>, Situation {
    bool IsAway() const override { return true; }
};

using ActionPromptsTest = CentreTest;

TEST_F(ActionPromptsTest, OnlyTheFirstInRankShowsAndHappens) {
    Spot& item = game.world.Add("item").Add<Spot>();
    Spot& lever = game.world.Add("lever").Add<Spot>();
    const Reader& ability = player.Add<Reader>();
    item.rank = ActionSpot::Rank::GetItem;
    // The counters add up from call to call: 1, 0 and then 1, 1 means one press for each spot. The
    // five frames come first so that a spot left alone can drop out.
    const auto press = [&] {
        Frames(5);
        const std::string label = system.prompts->Label();
        Press("Action");
        return std::tuple(label, item.acts, lever.acts, ability.presses);
    };
    EXPECT_EQ(press(), std::tuple("item", 1, 0, 0));
    item.isVisited = false;
    EXPECT_EQ(press(), std::tuple("lever", 1, 1, 0));
    // With the controls away the press is lost to the reader as well, not passed on to it.
    system.controls->SousaCanvasActive(false);
    EXPECT_EQ(press(), std::tuple("", 1, 1, 0));
    system.controls->SousaCanvasActive(true);
    lever.isVisited = false;
    EXPECT_EQ(press(), std::tuple("", 1, 1, 1));
}

TEST_F(ActionPromptsTest, WhoIsAtAWheelGetsOffBesideALever) {
    const Spot& lever = game.world.Add("lever").Add<Spot>();
    const Reader& ability = player.Add<Reader>();
    Wheel& wheel = player.Add<Wheel>();
    wheel.m_Active = true;
    Frames(5);
    EXPECT_EQ(system.prompts->Label(), "");
    Press("Action");
    EXPECT_EQ(std::tuple(lever.acts, ability.presses), std::tuple(0, 1));
    wheel.m_Active = false;
    // No frame has run since the wheel was let go, so Label must judge the situation when it is
    // asked.
    EXPECT_EQ(system.prompts->Label(), "lever");
}

} // namespace
