// People on their way home, whom the player keeps from it in every way there is.
#include "npc/Interruption.h"
#include "Town.h"
#include "actions/Carry.h"
#include "actions/DanceTrigger.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "conversation/contact/Encounter.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/camera/Cameras.h"
#include "core/clock/TownClock.h"
#include "core/population/Population.h"
#include "editor/poses/FriendsNearby.h"
#include "editor/poses/Posing.h"
#include "engine/navigation/NavAgent.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/FirstAid.h"
#include "npc/fights/Flight.h"
#include "npc/following/Following.h"
#include "npc/school/StudentManager.h"
#include "persistence/settings/SettingManager.h"
#include "props/items/GiveItem.h"
#include "props/items/ItemManager.h"

namespace {

// People on their way home are lined up from kStreet along z; kAway is 60 m off on the other side,
// for when nobody is to look.
constexpr Vec3 kStreet{82, 0, 0}, kAway{82, 0, -60};
// Compared exactly at the end, so whatever changes the speed of an agent has to put this very
// value back.
constexpr float kWalk = 2.8f; // metres a second

// Brings somebody and the player together. Talk, Give and DanceAt go through Approach, which stops
// the person first; Hit and Hug take them as they are, in the middle of whatever they do. The
// player is looked up at each call, as another one may be played by then.
class InterruptionTest : public TownTest {
protected:
    void Talk(Object& who, const char* tile) {
        Approach(who);
        Press("Talk");
        Click(tile);
    }
    // Somebody who has stopped, with the player in front of them.
    void Approach(Object& who) {
        // Has to come first: the place in front is worked out from where they stand and look, and
        // would be wrong if they walked on.
        InterruptFor(*who.Get<CharacterAI>(), 1);
        const Vec3 at = who.ToWorld({0, 0, 1.1f});
        // Half a turn from their own angle makes the two face each other: somebody at 30 degrees
        // gets a player at 210, which is then wrapped.
        Put(at, WrappedAngle(who.Angles().y + 180));
    }
    void Give(Object& who) {
        CharacterStatus& giver = *System().m_Character->Get<CharacterStatus>();
        const auto flowers = ItemManager::Instance()->Find("HanatabaYellow");
        // The flowers are added last and so are the back of the list, which is what gets handed
        // over below. A failed ASSERT leaves this helper but not the test that called it.
        ASSERT_TRUE(flowers && giver.AddItem(flowers));
        Approach(who);
        // Must be set before GiveItem, which is not told who receives.
        giver.GiveChara = who;
        GiveItem(giver, giver.items->back());
    }
    void Hit(Object& who) {
        who.Get<Health>()->Damage(
            {.amount = 1, .position = who.Position(), .attacker = System().m_Character.Get()});
    }
    // Each of them in the same street, and fond of the player.
    Object* NextOnTheWayHome(const std::vector<Ref<Object>>& others) {
        std::vector<Object*> all = StudentManager::Instance()->Pupils();
        for (const Ref<Object>& who : StudentManager::Instance()->Teachers)
            if (who) all.push_back(who.Get());
        // Takes the first who is out, has a patrol, is on the way home and is not among the
        // others. Nobody is picked twice that way, and null means that nobody is left.
        const auto next = std::ranges::find_if(all, [&](const Object* who) {
            const auto& mind = *who->Get<CharacterAI>();
            return who->IsActive() && mind.Patrol && mind.AItitle == "Home" &&
                   std::ranges::find(others, who, &Ref<Object>::Get) == others.end();
        });
        if (next == all.end()) return nullptr;
        auto& mind = *(*next)->Get<CharacterAI>();
        // Those already taken set the place: the first stands at z 0, the fifth at 10, so they do
        // not stand inside one another.
        mind.MoveWithNavMesh(kStreet + Vec3{0, 0, 2.5f * float(others.size())});
        // Sets out again for the same target, now from the new place.
        mind.NavMeshStart(mind.Agent_Target.Get());
        constexpr short kFond = 100;
        const int player = System().m_Character->Get<CharacterStatus>()->ID;
        // Liking is stored under the ID of whoever is liked, here the one who is played now.
        mind.m_CharacterStatus->Likability[size_t(player)] = kFond;
        return *next;
    }
    // Whom the settings may hide.
    static std::vector<Object*> Hideable() {
        // Goes by VeryLittle, the same value that the test for the next morning sets overnight.
        std::vector<Object*> all;
        for (const auto& schoolClass : StudentManager::Instance()->Classes)
            for (const auto& pupil : schoolClass.pupils)
                if (pupil.object && pupil.hiddenFrom <= int(Settings::HowMany::VeryLittle))
                    all.push_back(pupil.object.Get());
        return all;
    }
    void Hug(Object& who) {
        // Begins without a click and without stopping anybody, so a dance or held hands are still
        // going on. Ten frames are a third of a second, well within the 2 seconds of the hug.
        Encounter::Begin(*System().m_Character, who,
                         {.gap = 0.3f, .seconds = 2, .own = "hug", .partners = "hug"});
        Frames(10);
    }
    void DanceAt(Object& who) {
        Approach(who);
        Object& can = game.world.Add("Can", who.Position());
        DanceTrigger::Begin(can);
        // Arranged in advance, so no test has to clear the can away.
        can.Destroy(40);
        Frames(20);
        EXPECT_TRUE(who.Get<Dancer>());
    }
};

} // namespace

TEST_F(InterruptionTest, WhoeverIsKeptFromTheirWayHomeArrives) {
    // The order matters: person number i gets way number i, and the messages at the end find the
    // name of the way by that index.
    const struct {
        const char* what;
        std::function<void(Object&)> happens;
    } ways[] = {
        {"nothing", [](Object&) {}},
        {"a word", [&](Object& who) { Talk(who, "talk.Hello"); }},
        {"flowers", [&](Object& who) { Give(who); }},
        {"a high five", [&](Object& who) { Talk(who, "talk.HighFive"); }},
        {"a hug", [&](Object& who) { Talk(who, "talk.Hug"); }},
        {"a hand",
         [&](Object& who) {
             Talk(who, "talk.HoldHands");
             Walk(2);
             Press("Action");
         }},
        {"a hug, hand in hand",
         [&](Object& who) {
             // No Action in between: the hug begins while the hands are still held, and the button
             // comes after it.
             Talk(who, "talk.HoldHands");
             Hug(who);
             Press("Action");
         }},
        {"being carried",
         [&](Object& who) {
             Talk(who, "talk.Carry");
             Walk(1);
             Press("Action");
         }},
        {"a walk together",
         [&](Object& who) {
             Talk(who, "talk.Comeon");
             Walk(2);
             Talk(who, "talk.ByeBye");
         }},
        {"a dance", [&](Object& who) { DanceAt(who); }},
        {"a hug during a dance",
         [&](Object& who) {
             DanceAt(who);
             Hug(who);
         }},
        {"a knock", [&](Object& who) { Hit(who); }},
        {"a knock over a gift",
         [&](Object& who) {
             Give(who);
             Hit(who);
         }},
        {"a fall", [&](Object& who) { who.Get<RagdollGenerater>()->RagdollON(2); }},
        {"a knock, and nobody looks",
         [&](Object& who) {
             Approach(who);
             Hit(who);
             // Leaves right after the blow, so getting over it happens unseen.
             Put(kAway, 180);
         }},
        {"a fall, and nobody looks",
         [&](Object& who) {
             Approach(who);
             who.Get<RagdollGenerater>()->RagdollON(2);
             Live(3); // gets up
             // Leaves only now that they are up again, so it is the way on from there that happens
             // unseen.
             Put(kAway, 180);
         }},
        {"a fall, hand in hand",
         [&](Object& who) {
             Talk(who, "talk.HoldHands");
             who.Get<RagdollGenerater>()->RagdollON(2);
         }},
    };
    // Everybody here is made fond of the player; without this, fondness alone might have them
    // follow instead of going home.
    SettingManager::Instance()->BestFriendFollowMe = false;
    game.JumpTo("Mon 18:18");
    Live(16, 0.1f);
    std::vector<Ref<Object>> people;
    for (const auto& [what, happens] : ways) {
        SCOPED_TRACE(what);
        // Those from before are still about while the next one is kept, so all of the ways have to
        // come right side by side in the same street.
        Object* who = NextOnTheWayHome(people);
        ASSERT_TRUE(who);
        people.emplace_back(who);
        happens(*who);
    }
    const auto isHome = [](const Ref<Object>& who) {
        // Being inactive alone does not prove it, so the mark for having gone to sleep must be set
        // too.
        return !who->IsActive() && who->Get<CharacterAI>()->isSleepDiss;
    };
    // At most 2000 steps of 0.1, which is 200 seconds, and fewer if all are home. Running out is
    // no failure here; the loop below names who is missing and where.
    for (int i = 0; i < 2000 && !std::ranges::all_of(people, isHome); ++i) game.Advance(0.1f);
    for (size_t i = 0; i < people.size(); ++i) {
        const auto& mind = *people[i]->Get<CharacterAI>();
        EXPECT_TRUE(isHome(people[i]))
            << ways[i].what << ": " << mind.object->name << " is at " << mind.object->Position().x
            << ' ' << mind.object->Position().z << ", in mode " << int(mind.isMoveMode);
        EXPECT_EQ(mind.m_Agent->Speed, kWalk) << ways[i].what;
    }
}

TEST_F(InterruptionTest, WhoeverIsStillAlongAfterMidnightGoesHomeToSleep) {
    game.JumpTo("Mon 18:18");
    Live(16, 0.1f);
    Object* who = NextOnTheWayHome({});
    ASSERT_TRUE(who);
    Talk(*who, "talk.Comeon");
    game.JumpTo("Tue 00:30");
    // They are let go only after the jump past midnight, so the evening on which they would have
    // walked home is over.
    Talk(*who, "talk.ByeBye");
    for (int i = 0; i < 1000 && who->IsActive(); ++i) game.Advance(0.1f);
    EXPECT_TRUE(who->Get<CharacterAI>()->isSleepDiss);
}

TEST_F(InterruptionTest, WhoeverIsLedToABenchStaysUntilTheyCanBeAskedToSitDown) {
    SettingManager::Instance()->BestFriendFollowMe = false;
    game.JumpTo("Mon 18:18");
    Live(16, 0.1f);
    Object* who = NextOnTheWayHome({});
    ASSERT_TRUE(who);
    auto& mind = *who->Get<CharacterAI>();
    // The two are put 0.6 m apart next to the bench, near enough to hold hands and to sit down
    // without a walk.
    Put({86.6f, 0, 82.3f}, 0);
    mind.MoveWithNavMesh({87.2f, 0, 82.3f});
    Object& player = *System().m_Character;
    HoldHandsIKManager::Instance()->SetHoldHands(player, *who);
    Frames(30);
    Press("Action");
    Frames(30 * 6);
    ASSERT_TRUE(player.Get<Sit>()->isSat);
    // Approach would take the player off the bench, so just the view is turned. The difference in
    // height is dropped first, as only the direction along the ground matters for the yaw.
    System().cameras->m_CameraController->Yaw =
        AnglesOf(Facing(Level(who->Position() - player.Position()))).y;
    Frames(5);
    Press("Talk");
    // The tile that starts a walk together elsewhere must here bring them onto the bench.
    Click("talk.Comeon");
    Frames(30 * 6);
    EXPECT_TRUE(mind.m_Sit->isSat);
}

// Also if whoever keeps them forgets about it, or has gone.
TEST_F(InterruptionTest, WhoeverKeepsThemAndHoweverThatEndsAllHaveTheirLessonsTheNextMorning) {
    // A function and not a reference, because one of the ends changes who is played.
    const auto me = []() -> Object& { return *System().m_Character; };
    // Set by one of the ways and used by one of the ends. It is empty until then, and again once
    // the patient is destroyed, hence the test before Destroy.
    Ref<Object> patient;
    struct Event {
        const char* what;
        std::function<void(Object&)> happens;
    };
    const Event ways[] = {
        {"a dance", [&](Object& who) { DanceAt(who); }},
        {"a fall", [](Object& who) { who.Get<RagdollGenerater>()->RagdollON(2); }},
        {"a hug", [&](Object& who) { Hug(who); }},
        {"a hand", [&](Object& who) { HoldHandsIKManager::Instance()->SetHoldHands(me(), who); }},
        {"being carried",
         [&](Object& who) {
             // Ends what may be left of an earlier round, as carrying comes up several times; whom
             // to carry has to be set before the start.
             me().Get<Carry>()->StopAbility(true);
             me().Get<Carry>()->m_CarryObject = who;
             me().Get<Carry>()->StartAbility(true);
         }},
        {"a walk together", [&](Object& who) { TagAlong(*who.Get<CharacterAI>(), me()); }},
        {"somebody who lies there",
         [&](Object& who) {
             Object& others = *Population::Instance()->CharacterPasserby;
             // Lies 20 m behind them, so the helper is still on the way when the check comes five
             // frames later.
             patient = AddCharacter(others, "MobGirl_03", who.ToWorld({0, 0, -20}), 0);
             FirstAid::Give(who, *patient, "");
         }},
        {"a picture", [](Object& who) { Posing::Of(who).Take("banzai"); }},
        {"having to stand still", [](Object&) { FriendsNearby::Instance()->SetAI_ONOFF(false); }},
        {"a quarrel", [&](Object& who) { AttackStart(*who.Get<CharacterAI>(), me()); }},
        {"a fright", [](Object& who) { RunawayStart(*who.Get<CharacterAI>()); }},
    };
    const Event ends[] = {
        {"", [](Object&) {}},
        {", who is knocked out",
         [](Object& who) {
             // Names no attacker, unlike Hit, so this blow is not put down to the player.
             who.Get<Health>()->Damage({.amount = 1000, .position = who.Position()});
         }},
        {", by who leaves",
         [&](Object&) {
             if (patient) patient->Destroy();
             // Number 0 hands over to 1, and any other number to 0, so it is another one each
             // time.
             System().ChangeSelectCharacter(System().m_CharaNum ? 0 : 1, true);
         }},
    };
    // A reference: assigning to it further below changes the setting itself.
    auto& students = SettingManager::Instance()->NumberOfStudents;
    const std::vector<Object*> pupils = Hideable();
    // Each way meets each end with a pupil of its own: 11 ways times 3 ends need 33.
    ASSERT_GE(pupils.size(), std::size(ways) * std::size(ends));
    const auto skipTo = [&](const char* moment) {
        System().clock->JumpBy(*game.clock.Until(moment));
        Frames(2);
    };
    // The same pupils go through two nights, first Monday's with everybody shown, then Tuesday's
    // while the setting hides them.
    for (const bool areHidden : {false, true}) {
        SCOPED_TRACE(areHidden ? "hidden overnight" : "");
        skipTo(areHidden ? "Tue 16:00" : "Mon 16:00");
        std::vector<std::pair<std::string, Ref<CharacterAI>>> kept;
        for (const Event& end : ends)
            for (const Event& way : ways) {
                // The list grows by one each time, so its size is the number of the next pupil:
                // the first dance gets 0, the dance that ends with a knockout 11.
                Object& who = *pupils[kept.size()];
                auto& mind = *who.Get<CharacterAI>();
                // Only the player: whoever likes others helps them.
                auto& liking = mind.m_CharacterStatus->Likability;
                // All who can be played get the same 40, since the last of the ends leaves another
                // one of them as the player.
                for (const Ref<Object>& each : System().ChangeCharacter)
                    liking[size_t(each->Get<CharacterStatus>()->ID)] = 40;
                Put(kStreet, 0);
                mind.MoveWithNavMesh(kStreet + Vec3{0, 0, 1.1f});
                way.happens(who);
                Frames(5);
                // Makes sure that the way has taken hold at all before its end is tried. Depending
                // on the way this shows as an interruption, as following or as a wait after talk.
                EXPECT_TRUE(IsInterrupted(mind) || IsFollowing(mind) || mind.StopTalkWait > 0)
                    << way.what;
                end.happens(who);
                Frames(5);
                kept.emplace_back(std::string(way.what) + end.what, mind);
            }
        // Only after all have been kept, so they are hidden in the middle of it. The setting goes
        // back up in the morning, and they have to return from there.
        if (areHidden) students = Settings::HowMany::VeryLittle;
        Frames(2);
        skipTo(areHidden ? "Wed 09:05" : "Tue 09:05");
        students = Settings::HowMany::Max;
        Live(15, 0.1f); // some say goodbye first
        // Asks for more than the right title: they must be out, no longer interrupted, and alive
        // even if they were knocked out the day before.
        const auto hasLesson = [](const CharacterAI& mind) {
            return mind.object->IsActive() && mind.IsAlive() && !IsInterrupted(mind) &&
                   (mind.AItitle.starts_with("Lesson") || mind.AItitle == "Basket play");
        };
        for (const auto& [what, mind] : kept)
            EXPECT_TRUE(hasLesson(*mind)) << what << ": " << mind->AItitle;
    }
}
