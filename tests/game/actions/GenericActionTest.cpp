// What the action button does besides using places.
#include "actions/GenericAction.h"

#include "actions/ActionTrigger.h"
#include "actions/EatTrigger.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "core/clock/TownClock.h"
#include "engine/physics/Collider.h"
#include "game/Centre.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"

namespace {

class GenericActionTest : public CentreTest {
protected:
    GenericActionTest() {
        // Switched off while the parts are added, so that they come to life together; the floor's
        // top is at height 0, where the player stands.
        player.SetActive(false);
        action = player.Add<GenericAction>();
        player.Add<Sit>();
        player.Add<RigidbodyCharacterController>();
        health = player.Add<Health>();
        player.Add<CharacterAI>();
        player.SetActive(true);
        game.world.Add("Floor", {0, -0.5f, 0}).Add<BoxCollider>().Size = {9, 1, 9};
        Frames(5);
    }
    // Starts the action and stops it in the same frame. What the tests read afterwards must
    // therefore have happened at the start, not in the course of the action.
    void Do(ActionType type) {
        action->ofZone = type;
        auto& controller = *player.Get<CharacterController>();
        EXPECT_TRUE(controller.TryStartAbility(*action));
        action->StopAbility();
    }

    Ref<GenericAction> action;
    Ref<Health> health;
};

TEST_F(GenericActionTest, TrainingTiresMoreAndHelpsLessEachTimeOfADay) {
    // The first three times cost nothing. The fourth to the seventh take 20 health each, from 100
    // down to 20. Up to then each adds 1 to the strength; the eighth takes only 1 health and adds
    // nothing.
    constexpr struct {
        float health, strength;
    } kAfter[] = {{100, 2}, {100, 3}, {100, 4}, {80, 5}, {60, 6}, {40, 7}, {20, 8}, {19, 8}};
    for (const auto& [left, strength] : kAfter) {
        Do(ActionType::Danberu);
        EXPECT_FLOAT_EQ(health->m_CurrentHealth, left);
        EXPECT_FLOAT_EQ(status.ArmStrength, strength);
    }
    // With 1 left even the cost of 1 is waived, so training cannot bring the health to 0.
    health->SetHealthAmount(1);
    Do(ActionType::Danberu);
    EXPECT_FLOAT_EQ(health->m_CurrentHealth, 1) << "nobody dies of it";
    // Clears the count of times, so the next training is free again like the first three.
    action->ResetTired();
    health->SetHealthAmount(100);
    Do(ActionType::Danberu);
    EXPECT_FLOAT_EQ(health->m_CurrentHealth, 100);
}

TEST_F(GenericActionTest, NobodySquatsInMidAir) {
    action->ofZone = ActionType::Squat;
    EXPECT_TRUE(action->CanStartAbility());
    // The same action was allowed on the floor a moment ago; only the height has changed.
    player.Get<CharacterController>()->SetPosition({0, 2, 0});
    Frames(2);
    EXPECT_FALSE(action->CanStartAbility());
}

TEST_F(GenericActionTest, NobodyTrainsOnOnceAnotherIsPlayed) {
    action->ofZone = ActionType::Danberu;
    ASSERT_TRUE(player.Get<CharacterController>()->TryStartAbility(*action));
    // The new one has to be entered under its number before that number is selected. The switch
    // itself must end the action, as no frame passes before the check.
    system.ChangeCharacter[2] = game.world.Add("Ken");
    system.ChangeSelectCharacter(2, true);
    EXPECT_FALSE(action->m_Active);
}

TEST_F(GenericActionTest, WhoSitsDownToAMealEatsIt) {
    Object& chair = game.world.Add("Chair", {0, 0, 1});
    auto& seat = chair.Add<SitObject>();
    seat.MoveInstant = true;
    seat.ActionType = ActionType::DeskAction;
    auto& sit = *player.Get<Sit>();
    for (const ActionType type : {ActionType::EatSpoon, ActionType::DrinkCup}) {
        // Held by a Ref because the dish is gone once the meal is over, and the last check of the
        // round asks just that.
        Ref<Object> dish = chair.AddChild("Dish");
        dish->Add<EatTrigger>().type = type;
        const Object &cup = dish->AddChild("Cup"), &saucer = dish->AddChild("Cover");
        // In the second round this also shows that getting up has put an end to eating.
        EXPECT_FALSE(action->CanStartAbility()) << "stands";
        sit.SetSitObject(&seat);
        sit.StartAbility();
        Frames(30);
        // The meal takes 20 off the hunger as soon as it starts: 50 becomes 30 without a frame in
        // between.
        status.Hungry = 50;
        ASSERT_TRUE(player.Get<CharacterController>()->TryStartAbility(*action));
        EXPECT_EQ(action->GetDestinationState(AnimationLayer::UpperBody), WorkFor(type).state);
        EXPECT_EQ(status.Hungry, 30);
        // Drinking hides the cup on the table, since one is in the hand; with a spoon it stays.
        // The child named "Cover" stays in both cases.
        EXPECT_EQ(cup.IsActive(), type == ActionType::EatSpoon) << "is in hand";
        EXPECT_TRUE(saucer.IsActive());
        sit.StopAbility();
        Frames(2);
        EXPECT_FALSE(action->m_Active);
        EXPECT_FALSE(dish);
    }
}

// Whether the break goes by or is skipped.
TEST_F(GenericActionTest, LunchEndsWithTheBreak) {
    for (const bool isSkipped : {false, true}) {
        game.JumpTo("Mon 12:55");
        action->ofZone = ActionType::DeskAction;
        ASSERT_TRUE(player.Get<CharacterController>()->TryStartAbility(*action));
        Frames(30);
        EXPECT_TRUE(action->m_Active);
        // Either the clock jumps ahead or 750 frames carry it from 12:55 past the end of the
        // break. Nothing else stops the action, which must be over before the second round can
        // start it again.
        isSkipped ? system.clock->NextTime() : Frames(30 * 25);
        EXPECT_FALSE(action->m_Active) << isSkipped;
    }
}

TEST_F(GenericActionTest, AtADeskOneEatsInTheLunchBreakAlone) {
    // Of the three moments only Monday 12:40 lies in a lunch break, and eating then takes 80 off
    // the hunger. 11:50 is too early, and on Sunday the same hour does not count.
    for (const auto& [moment, hungry] :
         {std::pair{"Mon 11:50", 100.f}, {"Mon 12:40", 20.f}, {"Sun 12:40", 100.f}}) {
        game.JumpTo(moment);
        status.Hungry = 100;
        Do(ActionType::DeskAction);
        EXPECT_EQ(status.Hungry, hungry) << moment;
    }
}

} // namespace
