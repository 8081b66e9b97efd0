/*
 * Checks how a character's numbers change: liking, mood, money, hunger and strength, each with its
 * bounds, and the charms that alter gains for a time. Tables of cases set an old value, apply one
 * change and compare the result. The later tests follow the messages the player gets and move the
 * game's clock to see charms run out.
 */
#include "core/messages/Messages.h"
#include "game/Centre.h"
#include "kit/characters/Health.h"

namespace {

struct CharacterGains : CentreTest {
    // Health joins a player whose status exists already, so the status is given its pointer by
    // hand.
    CharacterGains() { player.Add<Health>(), status.m_Health = player.Get<Health>(); }
};

TEST_F(CharacterGains, LikingStaysWithinBoundsAndACharmWinsItsWearerFriends) {
    // With a charm a gain is doubled, 64 to 128, but from 65 on it gives 100, or the plain gain if
    // that is more, as with 200. A loss is halved and rounded towards zero: -5 costs 2 and -1
    // costs nothing.
    struct {
        int old, like, after;
        bool isCharmed = false;
    } const kCases[] = {
        {.old = 990, .like = 20, .after = 999},
        {.old = -995, .like = -10, .after = -999},
        {.old = 0, .like = 64, .after = 128, .isCharmed = true},
        {.old = 0, .like = 65, .after = 100, .isCharmed = true},
        {.old = 0, .like = 200, .after = 200, .isCharmed = true}, // never less than without
        {.old = 0, .like = -5, .after = -2, .isCharmed = true},
        {.old = 7, .like = -1, .after = 7, .isCharmed = true},
    };
    CharacterStatus& fond = game.world.Add("fond").Add<CharacterStatus>();
    fond.ID = 13;
    for (const auto& c : kCases) {
        SCOPED_TRACE(c.like);
        // The charm is worn by the one who is liked, not by the one whose feeling changes.
        status.TimeCharmON = c.isCharmed;
        status.TimeCharmLikabilityUp = c.isCharmed;
        fond.Likability[size_t(status.ID)] = int16_t(c.old);
        fond.AddLike(status.ID, c.like);
        EXPECT_EQ(fond.LikingOf(status.ID), c.after);
    }
    status.AddLike(fond.ID, 10);
    EXPECT_EQ(status.LikingOf(fond.ID), 10) << "the wearer feels as ever";
    fond.Likability[size_t(status.ID)] = 40;
    status.ReturnLiking(fond);
    EXPECT_EQ(status.LikingOf(fond.ID), 40) << "is as large as the other's";
    // Three IDs nobody can have a liking for: one below the list, the character's own, and 150,
    // the first behind the end. Adding must be ignored and asking must give 0.
    for (const int nobody : {-1, status.ID, 150}) {
        status.AddLike(nobody, 5);
        EXPECT_EQ(status.LikingOf(nobody), 0);
    }
}

TEST_F(CharacterGains, NumbersStayWithinTheirBounds) {
    constexpr int kMost = CharacterRecord::kMostMoney;
    // Each case names its field by a member pointer, so one loop can set and read them all. A
    // limit passed to AddMoney stops a gain but takes nothing away: 49'800 rises to 50'000, while
    // 50'001 stays. The flag of AddMood stops a loss at 0; without it, 1 - 3 gives -2.
    struct {
        int CharacterRecord::*value;
        int old, after;
        std::function<void(CharacterStatus&)> change;
    } const kCases[] = {
        {&CharacterRecord::isMood, 1, 0, [](auto& who) { who.AddMood(-3, true); }},
        {&CharacterRecord::isMood, 1, -2, [](auto& who) { who.AddMood(-3); }},
        {&CharacterRecord::Money, 49'800, 50'000, [](auto& who) { who.AddMoney(500, 50'000); }},
        {&CharacterRecord::Money, 50'001, 50'001, [](auto& who) { who.AddMoney(500, 50'000); }},
        {&CharacterRecord::Money, 100, -200, [](auto& who) { who.AddMoney(-300); }},
        {&CharacterRecord::Money, kMost - 1, kMost, [](auto& who) { who.AddMoney(kMost); }},
        {&CharacterRecord::Hungry, 95, 100, [](auto& who) { who.AddHungry(10); }},
        {&CharacterRecord::Hungry, 5, 0, [](auto& who) { who.AddHungry(-10); }},
    };
    for (const auto& c : kCases) {
        SCOPED_TRACE(c.old);
        status.*c.value = c.old;
        c.change(status);
        EXPECT_EQ(status.*c.value, c.after);
    }
    // The mood is still the -2 left by the second case, since the later cases touch other fields.
    status.m_Health->InstantDeath();
    status.AddMood(5);
    EXPECT_EQ(status.isMood, -2) << "the dead feel nothing";
}

TEST_F(CharacterGains, ThePlayerIsToldWhatGrows) {
    status.Intelligence = 9'999'998;
    status.AddIntelligence(5, true);
    EXPECT_EQ(status.Intelligence, CharacterRecord::kMostStrength);
    // This gain is made with false, so it changes the strength but must not appear among the
    // messages below.
    status.AddArmStrength(0.5f, false);
    EXPECT_EQ(status.ArmStrength, 1.5f);
    status.AddLegStrength(-2, true);
    EXPECT_EQ(system.messages->messtr,
              (std::deque<std::string>{"Intelligence 0 UP!!", "Leg strength -2 DOWN!!"}));
}

TEST_F(CharacterGains, ACharmEndsByTheClockAlsoAfterMidnight) {
    // The charm starts before midnight and is due after it: at 02:50 it still works, at 03:01 it
    // is over. Comparing bare times of day would go wrong here.
    game.JumpTo("Mon 22:00");
    status.TimeBarrierStart();
    status.TimeBarrierStart();
    EXPECT_EQ(system.messages->Notice(), "Barrier against hits") << "once a day";
    game.JumpTo("Tue 02:50");
    Frames(40);
    EXPECT_TRUE(status.TimeCharmON);
    // No frames follow this jump, so the jump itself has to end the charm.
    game.JumpTo("Tue 03:01");
    EXPECT_FALSE(status.TimeCharmON || status.TimeCharmBarrier) << "also while the game rests";
}

TEST_F(CharacterGains, OnlyWhoeverHadACharmIsToldThatItIsOver) {
    auto& friendly = game.world.Add("Friend").Add<CharacterStatus>();
    Frames(1);
    // The friend goes first, while no notice of the player's own charm can be on show and be taken
    // for the friend's.
    for (CharacterStatus* who : {&friendly, &status}) {
        who->TimeCharmStart(CharacterStatus::CharmType::RecoverUp, 60);
        game.Jump(120);
        Frames(1);
        EXPECT_EQ(system.messages->Notice().empty(), who == &friendly);
    }
}

} // namespace
