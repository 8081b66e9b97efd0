// The hero show in the park: a heroine who has lost her way, and the underlings around her.
#include "Guide.h"
#include "Town.h"
#include "actions/Carry.h"
#include "actions/CharacterRespawner.h"
#include "characters/CharacterStatus.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "core/trophies/TrophyManager.h"
#include "events/heroes/SentaiManager.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/following/Following.h"
#include "world/rides/RollingEnterTrigger.h"

namespace {

// Plays the evening show in the park from the first visit to its end. Come sets the clock and
// brings the player to the lawn, where the show sets itself up; AskHerAlong needs the heroine to
// be there and makes her follow. Most tests then take her to the exit trigger and read the outcome
// from a trophy and from how many underlings attack. The others leave, fall, sleep or let the
// hours pass, and check who is still there and whether a new evening brings a full cast.
constexpr Vec3 kLawn{-27, 0, -122}, kAway{82, 0, -60};

class HeroShowTest : public TownTest {
protected:
    // The clock goes first, so that the player arrives at the hour in question. The 120 frames
    // give the cast time to appear, and the tests count on it right afterwards.
    void Come(const char* time) {
        game.JumpTo(time);
        Put(kLawn, 0);
        Frames(120);
    }
    // The others crowd round her.
    void AskHerAlong() {
        Object& white = *show.RangerWhite;
        const auto& status = *player.Get<CharacterStatus>();
        // Somebody else may be the one the player would talk to. Each try holds her still and puts
        // the player 1.1 in front of her, face to face, until she is the one chosen.
        for (int tries = 0; tries < 30 && status.GiveChara != &white; ++tries) {
            InterruptFor(*white.Get<CharacterAI>(), 1);
            Put(white.ToWorld({0, 0, 1.1f}), WrappedAngle(white.Angles().y + 180));
        }
        ASSERT_EQ(status.GiveChara, show.RangerWhite);
        Press("Talk");
        Click("talk.Comeon");
        EXPECT_TRUE(IsFollowing(*white.Get<CharacterAI>()));
    }
    int Angry() const {
        return int(std::ranges::count_if(show.Enemy.members, [](const Ref<Object>& one) {
            return one->Get<CharacterAI>()->isAttacker();
        }));
    }
    // Whoever rides is a child of the stage's object, so the parent alone tells who is on it.
    int OnTurningStage() const {
        const Object* stage = game.world.FindFirst<RollingEnterTrigger>()->object.Get();
        return int(std::ranges::count_if(
            show.Enemy.members, [&](const Ref<Object>& one) { return one->Parent() == stage; }));
    }
    static bool HasWon() {
        return TrophyManager::Instance()->MissionCheck(Trophy::ID::Event_LostPerson);
    }

    SentaiManager& show = *SentaiManager::Instance();
    Object& player = *System().m_Character;
    // The middle of a box lies above the ground, so the tests use its x and z and set the height
    // to 0.
    const Vec3 exit = TownMap::Instance()->BoundsOf("SentaiMaigoExitTrigger").Center();
};

TEST_F(HeroShowTest, TheLostHeroineComesAlongAndAtTheExitTheUnderlingsAttack) {
    Come("Mon 17:05");
    ASSERT_EQ(show.Enemy.members.size(), 8u);
    EXPECT_FALSE(System().messages->Notice().empty());
    EXPECT_EQ(Angry(), 0);
    Put({-27, 0, -127}, 180); // for whoever looks there
    EXPECT_EQ(OnTurningStage(), 3);
    // The underlings are about to attack, and a fallen player could not finish the way.
    player.Get<Health>()->m_Invincible = true;
    AskHerAlong();
    // Read before the walk, so that the reward can be checked to the exact sum.
    const int money = player.Get<CharacterStatus>()->Money;
    ASSERT_TRUE((Guide{game}.LeadTo({exit.x, 0, exit.z})));
    for (int i = 0; i < 300 && !HasWon(); ++i) Frames(1);
    ASSERT_TRUE(HasWon()) << Distance(show.RangerWhite->Position(), player.Position());
    EXPECT_EQ(player.Get<CharacterStatus>()->Money, money + 3000);
    EXPECT_EQ(Angry(), 8);
    EXPECT_TRUE(show.RangerYellow->Get<CharacterAI>()->isAttacker());
    // Ten seconds at 30 frames each, in which the three who were riding have to come down and join
    // the attack.
    Frames(30 * 10);
    EXPECT_EQ(OnTurningStage(), 0);
}

TEST_F(HeroShowTest, TheOtherHeroineForgivesAStrayBlowOfWhomSheHelps) {
    Come("Mon 17:05");
    auto& yellow = *show.RangerYellow->Get<CharacterAI>();
    // Tells whether she turned on the player for the blow, seen 30 frames later: true means that
    // she took it ill.
    const auto strike = [&] {
        yellow.m_Health->Damage(
            {.amount = 5, .position = yellow.object->Position(), .attacker = &player});
        Frames(30);
        return yellow.GetAttacker() == &player;
    };
    player.Get<Health>()->m_Muteki = true;
    EXPECT_TRUE(strike()) << "it is her show";
    // Starts the attack at the exit directly, without the walk there. From here on she fights on
    // the player's side.
    show.FindExit(*show.RangerWhite);
    EXPECT_FALSE(strike());
    EXPECT_TRUE(yellow.isAttacker());
    for (const Ref<Object>& one : show.Enemy.members) one->Get<Health>()->InstantDeath();
    Frames(30);
    EXPECT_FALSE(strike()) << "also after the last of them has fallen";
}

TEST_F(HeroShowTest, NoUnderlingIsUpAgainAnHourAfterSheHasBeenBroughtHome) {
    Come("Mon 17:05");
    player.Get<Health>()->m_Muteki = true;
    AskHerAlong();
    Put({exit.x, 0, exit.z}, 0);
    Frames(150);
    ASSERT_TRUE(HasWon());
    for (const Ref<Object>& one : show.Enemy.members) one->Get<Health>()->InstantDeath();
    Frames(30);
    // An hour later the fallen have to be gone from the list and not back on their feet, while
    // both heroines remain. The next evening brings eight again.
    System().clock->JumpBy(At(1));
    Frames(60);
    EXPECT_TRUE(show.Enemy.members.empty());
    EXPECT_TRUE(show.RangerWhite && show.RangerYellow);
    Come("Tue 17:05");
    EXPECT_EQ(show.Enemy.members.size(), 8u);
}

TEST_F(HeroShowTest, SheRunsFromNoFightAndGoesNowhereAlone) {
    Come("Mon 17:05");
    player.Get<Health>()->m_Muteki = true;
    const Vec3 place = show.RangerWhite->Position();
    for (const Ref<Object>& one : show.Enemy.members) {
        one->Get<Health>()->Damage({.amount = 5, .position = one->Position(), .attacker = &player});
        // Gives the one who was struck, and those around, time to react before the next blow.
        Frames(30);
    }
    EXPECT_GT(Angry(), 0);
    Live(10);
    EXPECT_LT(Distance(show.RangerWhite->Position(), place), 5);
    // Moves her alone, while the player stays behind. Standing at the exit is not enough for the
    // trophy.
    show.RangerWhite->Get<CharacterController>()->SetPosition({exit.x, 0, exit.z});
    Frames(30);
    EXPECT_FALSE(HasWon()) << "nobody has brought her there";
}

TEST_F(HeroShowTest, SheCanBeCarriedThereAndAnybodyElseDoesNotCount) {
    Come("Mon 17:05");
    auto& carry = *player.Get<Carry>();
    // Yellow has to go first, while nothing is won. After White the trophy would be there for
    // either of them.
    for (const Ref<Object>& who : {show.RangerYellow, show.RangerWhite}) {
        Put(kLawn, 0);
        carry.m_CarryObject = who;
        carry.StartAbility();
        Put({exit.x, 0, exit.z}, 0);
        EXPECT_EQ(HasWon(), who == show.RangerWhite);
        carry.StopAbility(true);
    }
}

TEST_F(HeroShowTest, WhoeverIsKnockedOutOrSleepsFindsHerAgain) {
    Come("Mon 17:05");
    AskHerAlong();
    player.Get<Health>()->InstantDeath();
    Frames(60);
    player.Get<CharacterRespawner>()->Spawn();
    ASSERT_TRUE(show.RangerWhite);
    // Kept to show that the next evening has a heroine of its own and not the one who was left
    // over from this one.
    const Ref<Object> before = show.RangerWhite;
    Come("Tue 17:10");
    ASSERT_TRUE(show.RangerWhite);
    EXPECT_NE(show.RangerWhite, before) << "another evening";
    EXPECT_EQ(show.Enemy.members.size(), 8u);
    AskHerAlong();
    Put({exit.x, 0, exit.z}, 0);
    Frames(150);
    EXPECT_TRUE(HasWon());
}

TEST_F(HeroShowTest, NobodyOfItFollowsThePlayerHome) {
    Come("Mon 17:05");
    AskHerAlong();
    // Far away, and turning by quarters for two full turns at most, so that no direction stays in
    // view. The loop ends early once the show is over.
    for (int look = 0; look < 8 && show.Showed; ++look) {
        Put(kAway, 90 * float(look));
        Frames(90);
    }
    EXPECT_FALSE(show.RangerWhite || show.RangerYellow);
    EXPECT_TRUE(show.Enemy.members.empty());
    Come("Mon 17:30");
    EXPECT_TRUE(show.RangerWhite) << "can be asked anew";
}

TEST_F(HeroShowTest, ItIsOverWhenThePlayerComesByAfterNineAndBeginsAnewTheNextDay) {
    Come("Mon 20:50");
    ASSERT_TRUE(show.Showed);
    Put(kAway, 0);
    game.JumpTo("Mon 21:05");
    Frames(60);
    EXPECT_TRUE(show.RangerWhite) << "waits for the player";
    // About 72 from the lawn, where kAway is about 125. The hour alone did not end the show; this
    // approach does.
    Put({10, 0, -60}, 0);
    Frames(120);
    EXPECT_FALSE(show.Showed || show.RangerWhite || show.RangerYellow);
    EXPECT_TRUE(show.Enemy.members.empty());
    Come("Tue 17:05");
    EXPECT_EQ(show.Enemy.members.size(), 8u);
}

TEST_F(HeroShowTest, NobodyVanishesBeforeTheEyesOfWhoeverComesBackInTheMorning) {
    Come("Mon 20:50");
    Put(kAway, 0);
    // Eleven hours on from 20:50 it is about 7:50 in the morning, and she is still there because
    // the player has been away.
    System().clock->JumpBy(At(11));
    Frames(60);
    ASSERT_TRUE(show.RangerWhite);
    const Vec3 place = show.RangerWhite->Position();
    // Six in front of her place and turned towards it, so she is in view and has to stay until
    // time is skipped once more.
    Put(place + Vec3{0, 0, 6}, 180);
    Frames(90);
    EXPECT_TRUE(show.RangerWhite);
    System().clock->JumpBy(At(1));
    Frames(90);
    EXPECT_FALSE(show.RangerWhite) << "nobody sees who leaves meanwhile";
}

} // namespace
