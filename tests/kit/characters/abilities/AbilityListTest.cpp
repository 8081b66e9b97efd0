// Who may start beside whom.
#include "OpenField.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Ability.h"

namespace {

// An ability whose answers to the controller can be switched by the test, to see whom the
// controller lets start or stop.
struct Play : ComponentOf<Play, Ability> {
    bool isConcurrent = false, letsGo = true;
    bool IsConcurrentAbility() const override { return isConcurrent; }
    bool CanStopAbility() override { return letsGo; }
};

class AbilityListTest : public OpenField {
protected:
    Play& AddPlay(const char* button = "") {
        return body->Add<Play>([&](Play& play) {
            play.m_InputName = button;
            play.m_StartType = AbilityStartType::ButtonDown;
            play.m_StopType = AbilityStopType::ButtonToggle;
        });
    }

    Ref<Object> body = game.world.Add("Somebody");
};

TEST_F(AbilityListTest, EarlierAbilitiesGoFirstAndConcurrentOnesRunBesideOthers) {
    // The order of adding is the order of precedence: first goes before second.
    Play &first = AddPlay(), &second = AddPlay(), &beside = AddPlay();
    beside.isConcurrent = true;
    auto& controller = body->Add<CharacterController>();
    EXPECT_TRUE(controller.TryStartAbility(second));
    EXPECT_TRUE(controller.TryStartAbility(beside));
    // An earlier ability ends the running later one, while beside goes on because it is
    // concurrent. The other way round, second is refused as long as first runs.
    EXPECT_TRUE(controller.TryStartAbility(first)) << "takes the place of a later one";
    EXPECT_FALSE(second.m_Active);
    EXPECT_TRUE(beside.m_Active);
    EXPECT_FALSE(controller.TryStartAbility(second)) << "an earlier one is active";
    // Swapping turns the precedence round, so second may now push first out.
    controller.SwapAbilities(first, second);
    EXPECT_TRUE(controller.TryStartAbility(second));
    first.SetEnabled(false);
    EXPECT_FALSE(controller.TryStartAbility(first));
}

TEST_F(AbilityListTest, AbilitiesThatShareAButtonTakeTurns) {
    Play &first = AddPlay("Action"), &second = AddPlay("Action");
    auto& controller = body->Add<CharacterController>();
    EXPECT_TRUE(controller.PressAbilityButton("Action"));
    EXPECT_TRUE(first.m_Active && !second.m_Active);
    // One press does one thing: it ends first, and second must not start on that same press
    // although it shares the button.
    controller.PressAbilityButton("Action");
    EXPECT_FALSE(first.m_Active || second.m_Active) << "the press that ends one starts no other";
    // A switched-off ability is passed over, and the press goes on to the next one with that
    // button.
    first.SetEnabled(false);
    controller.PressAbilityButton("Action");
    EXPECT_TRUE(second.m_Active);
    // The button asks CanStopAbility and is refused. StopAbility(true) ends the ability in spite
    // of that.
    second.letsGo = false;
    controller.PressAbilityButton("Action");
    EXPECT_TRUE(second.m_Active);
    second.StopAbility(true);
    EXPECT_FALSE(second.m_Active);
}

TEST_F(AbilityListTest, NothingIsOfferedOnTheButtonThatEndsSomething) {
    Play &sit = AddPlay("Action"), &ride = AddPlay("Action");
    body->tag = "Player";
    sit.SetIndicator("Sit");
    auto& controller = body->Add<CharacterController>();
    Live(0.5f);
    EXPECT_TRUE(sit.m_ShowIndicator);
    // While ride runs, the next press of Action would end it, so sit must no longer be offered on
    // that button.
    controller.TryStartAbility(ride);
    Live(0.5f);
    EXPECT_FALSE(sit.m_ShowIndicator);
}

} // namespace
