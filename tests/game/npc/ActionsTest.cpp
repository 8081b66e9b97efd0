// What people do where they are.
#include "npc/actions/Actions.h"

#include "OpenField.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"

namespace {

class ActionsTest : public OpenField {
protected:
    // Components are added while the person is inactive, so that they wake up together and find
    // each other there. Live then gives them time to start.
    ActionsTest() {
        somebody.SetActive(false);
        somebody.Add<GenericAnime>();
        somebody.Add<Sit>();
        somebody.Add<RigidbodyCharacterController>();
        somebody.Add<CharacterStatus>();
        chat = somebody.Add<ChatEvent>();
        ai = somebody.Add<CharacterAI>();
        somebody.SetActive(true);
        Live(0.1f);
    }
    // Counts the checks until the mode is None. An action that hands over to another does not end
    // there, so the count then runs up to most; with most = 1 exactly one check is made.
    int StepsUntilDone(ActionMode action, int most = 500) {
        ai->isActionMode = action;
        for (int steps = 0; steps < most; ++steps) {
            if (ai->isActionMode == ActionMode::None) return steps;
            ActionCheck(*ai, action, true);
        }
        return most;
    }
    float Yaw() const { return somebody.Angles().y; }

    Object& somebody = game.world.Add("Somebody");
    Ref<ChatEvent> chat;
    Ref<CharacterAI> ai;
};

TEST_F(ActionsTest, APoseGoesOnWhenItsActionIsOver) {
    // The first check, with true as its last argument, finishes the pose and hands over to this
    // mode. The later one with false must leave the mode as it is.
    ai->nextActionMode = ActionMode::RotateE_Instant;
    EXPECT_EQ(StepsUntilDone(ActionMode::PC01, 1), 1);
    EXPECT_EQ(somebody.Get<GenericAnime>()->GetUpperState(), "pc01");
    EXPECT_EQ(ai->isActionMode, ActionMode::RotateE_Instant) << "comes next";
    ai->isActionMode = ActionMode::PC02;
    ActionCheck(*ai, ActionMode::PC02, false);
    EXPECT_EQ(ai->isActionMode, ActionMode::PC02) << "was only shown once more";
}

TEST_F(ActionsTest, APlayerCanBeMadeTheTarget) {
    Object& player = game.world.Add("Player");
    SystemManager::AddTo(game.world.Add("System")).m_Character = player;
    EXPECT_EQ(StepsUntilDone(ActionMode::SetTargetPlayer, 1), 1);
    EXPECT_EQ(ai->Agent_Target.Get(), &player);
    EXPECT_EQ(ai->GetAttacker(), &player);
}

TEST_F(ActionsTest, EverybodyTurnsToTheLeftAndStops) {
    // Exact on purpose: a change in the speed of turning shows up here.
    EXPECT_EQ(StepsUntilDone(ActionMode::RotateE), 67);
    EXPECT_NEAR(Yaw(), 90, 5);
    const Ref<Object> target = game.world.Add("Target");
    // From about 90 degrees these are a hardly noticeable turn, a small one, one of almost a half
    // circle, and one back across the place where 360 meets 0. There the wrapped difference
    // matters: 359.9 is 0.8 from 0.7, not 359.2.
    for (const float yaw : {89.f, 93.f, 272.4f, 0.7f}) {
        target->SetAngles({0, yaw, 0});
        ai->Agent_Target = target;
        EXPECT_LE(StepsUntilDone(ActionMode::RotateToTargetRotation), 73) << yaw;
        EXPECT_NEAR(WrappedAngle(Yaw() - yaw), 0, 0.6f);
    }
}

TEST_F(ActionsTest, ASpeechIsHeardLineByLineAndNobodyGreetsMeanwhile) {
    ai->chatstr = {"one", "two"};
    ai->isActionMode = ActionMode::Talk1;
    ai->VisibleAlways = true;
    std::vector<float> heard; // when
    int said = 0;
    for (float now = 0; now < 8.5f; now += 0.1f) {
        Live(0.1f);
        // Notes the time at which the count changes to another line. In 8.5 s that happens at
        // about 0, 4 and 8 s: both lines, and then the first again, because the mode is still
        // Talk1.
        if (ai->ChatCnt > 0 && ai->ChatCnt != said) {
            heard.push_back(now);
            EXPECT_FALSE(chat->ComeNearTalk);
        }
        said = ai->ChatCnt;
    }
    ASSERT_EQ(heard.size(), 3u) << "nothing else is to be done: it begins anew";
    EXPECT_NEAR(heard[1] - heard[0], 4, 0.3f);
    EXPECT_NEAR(heard[2] - heard[1], 4, 0.3f);
    // The speech is ended by hand here. CheckComplite then has to give back the greeting that was
    // held off while talking.
    ai->isActionMode = ActionMode::None;
    ai->CheckComplite();
    EXPECT_TRUE(chat->ComeNearTalk);
}

TEST_F(ActionsTest, WhoHasArrivedSitsDownThere) {
    Object& chair = game.world.Add("Chair", {0, 0, 1});
    chair.Add<SitObject>();
    // The chair is the last of two points. Nobody walks in this test: the progress is set by hand,
    // and just 2, the length of the route, together with PatrolEnd makes them sit down.
    ai->PatrolPoint = {game.world.Add("Door"), chair};
    ai->isActionMode = ActionMode::Sit;
    for (const int walked : {-1, 0, 1}) {
        ai->isPatroled = walked;
        ActionCheck(*ai, ActionMode::Sit, true);
        EXPECT_FALSE(ai->m_Sit->m_Active) << "is still on the way";
    }
    ai->isPatroled = 2;
    ai->PatrolEnd = true;
    ActionCheck(*ai, ActionMode::Sit, true);
    EXPECT_TRUE(ai->m_Sit->m_Active);
    EXPECT_EQ(ai->isActionMode, ActionMode::None);
}

TEST_F(ActionsTest, WhoHasCookedEatsWhenTheTeacherSaysSo) {
    SystemManager::AddTo(game.world.Add("System"));
    auto& school = game.world.Add("School").Add<StudentManager>();
    Live(0.1f);
    school.Classes[0].pupils[2].object = somebody;
    Object& stool = game.world.Add("Stool", {0, 0, 2});
    ai->m_Sit->SetSitObject(&stool.Add<SitObject>());
    ai->m_Sit->StartAbility();
    auto& teacher = game.world.Add("Teacher", {3, 0, 0}).Add<CharacterAI>();
    // The same seated pupil is asked twice and only the room differs. In the wrong one the
    // teacher's check must leave the mode alone.
    for (const auto& [room, then] :
         {std::pair{Room::PC, ActionMode::None}, std::pair{Room::Kateika, ActionMode::Eat02}}) {
        ai->isRoom = room;
        ActionCheck(teacher, ActionMode::CheckEatKateika, true);
        EXPECT_EQ(ai->isActionMode, then);
    }
}

TEST_F(ActionsTest, WithoutAPlaceForItNobodyIsHeldUp) {
    for (const ActionMode action : {ActionMode::SearchHorse, ActionMode::CheckAnkouClear})
        EXPECT_EQ(StepsUntilDone(action), 1) << NameOf(action);
}

} // namespace
