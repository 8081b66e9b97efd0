// A wedding that does not let itself be stopped.
#include "Guide.h"
#include "actions/Sit.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "core/trophies/TrophyManager.h"
#include "engine/physics/RigidBody.h"
#include "events/wedding/ChapelBellFallTriger.h"
#include "events/wedding/ChapelEventManager.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Flight.h"
#include "scenes/Town.h"

namespace {

// Plays through the chapel's wedding by jumping the clock, placing the player and letting time
// run, then reads the outcome from the event manager. Come brings the player to the aisle at a
// given time. Fight goes through the game's input, while Strike deals its damage directly. The
// couple and the guests are read from the manager after the jump, because a new day brings new
// ones.
constexpr Vec3 kAisle{280.6f, 8.62f, -188.5f}, kHome{82, 0, -60};
constexpr size_t kGuests = 18;

class WeddingTest : public TownTest {
protected:
    void Come(const char* when, Vec3 to = kAisle) {
        game.JumpTo(when);
        Put(to, 180);
        Live(6, 0.05f);
    }
    void Strike(const Ref<Object>& who, float amount) {
        who->Get<Health>()->Damage({.amount = amount,
                                    .position = who->Position(),
                                    .attacker = System().m_Character.Get()});
    }
    // As somebody does who holds on to one of them.
    void Fight(const Ref<Object>& who, int blows) {
        // Kept as a reference, so each pass sees the player's health as it is now. The blows are
        // an upper limit: the loop ends sooner once either side is down.
        const Health& own = *System().m_Character->Get<Health>();
        while (blows-- > 0 && who->Get<Health>()->IsAlive() && own.IsAlive()) {
            // Led up again before each blow, since the other one moves about during the fight.
            Guide{game}.LeadTo(who->Position(), 1.2f);
            Press("Fire");
            Frames(9);
        }
    }
    // Counts only guests who are members at this moment, so an empty chapel gives 0.
    size_t Seated() const {
        return size_t(std::ranges::count_if(wedding.guests.members, [](const Ref<Object>& guest) {
            return guest->Get<Sit>()->m_Active;
        }));
    }
    bool Fights(const Ref<Object>& who) const { return who->Get<CharacterAI>()->isAttacker(); }

    ChapelEventManager& wedding = *ChapelEventManager::Instance();
};

TEST_F(WeddingTest, TheCoupleDefendTheirDayAndGoOnWithIt) {
    Come("Mon 18:05");
    ASSERT_TRUE(wedding.Showed);
    EXPECT_NE(System().messages->Notice(), "");
    EXPECT_EQ(Seated(), kGuests);
    // Only one of the two is hit, and only once, yet both must fight afterwards.
    Fight(wedding.Hanamuko, 1);
    Live(1);
    EXPECT_TRUE(Fights(wedding.Hanamuko) && Fights(wedding.Hanayome));
    // Half of 18 is 9, so at most 8 may still sit.
    EXPECT_LT(Seated(), kGuests / 2) << "the guests run";
    for (const Ref<Object>& who : {wedding.Hanamuko, wedding.Hanayome}) Fight(who, 60);
    EXPECT_TRUE(System().m_Character->Get<Health>()->IsAlive()) << "bare hands are enough";
    Live(1);
    EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::Event_Wedding1));
    Live(8, 0.05f);
    // The first pair is spelled out to fix the element type, which the second braced pair then
    // takes.
    for (const auto& [who, place] :
         {std::pair{wedding.Hanayome, wedding.PosYome}, {wedding.Hanamuko, wedding.PosMuko}}) {
        EXPECT_TRUE(who->Get<Health>()->IsAlive());
        EXPECT_FALSE(Fights(who));
        EXPECT_LT(Distance(who->Position(), place->Position()), 0.6f);
    }
    Live(20, 0.05f);
    EXPECT_EQ(Seated(), kGuests);
}

TEST_F(WeddingTest, GuestsWhoAreFrightenedAgainOnTheWayBackSitDownAllTheSame) {
    Come("Mon 18:05");
    // The second fright comes while the guests are still walking back, half a second after the
    // first was lifted. It must neither leave somebody seated nor keep anybody standing for good.
    for (int fright = 0; fright < 2; ++fright) {
        for (const Ref<Object>& guest : wedding.guests.members)
            RunawayStart(*guest->Get<CharacterAI>());
        Live(2, 0.05f);
        EXPECT_EQ(Seated(), 0u);
        for (const Ref<Object>& guest : wedding.guests.members)
            guest->Get<CharacterAI>()->ResetAim();
        Live(0.5f, 0.05f);
    }
    Live(20, 0.05f);
    EXPECT_EQ(Seated(), kGuests);
}

TEST_F(WeddingTest, ItEndsAtNineWhenNobodyLooksAndIsNewTheNextDay) {
    Come("Mon 20:50");
    // A copy of the reference, so that it still means this bride when the manager has another one
    // or none. It turns false once she is gone.
    const Ref<Object> bride = wedding.Hanayome;
    // Leaves a mark on the first bride: full health on Wednesday then shows that the wounded one
    // was not brought back.
    Strike(bride, 30);
    game.JumpTo("Mon 21:01");
    Live(2, 0.05f);
    EXPECT_TRUE(wedding.guests.members.empty());
    // The guests are gone while the player still stands in the aisle; the couple is checked only
    // after the player has left.
    Put(kHome, 0);
    Live(2, 0.05f);
    EXPECT_FALSE(wedding.Showed || bride);
    EXPECT_EQ(wedding.object->Children().size(), 1u) << "light and music stay, switched off";
    EXPECT_FALSE(wedding.Festive->IsActive());

    Come("Tue 19:00");
    EXPECT_EQ(wedding.guests.members.size(), kGuests);
    // Skips from one wedding into the next, past the end of Tuesday's. The count must be 18 again,
    // not 36.
    game.JumpTo("Wed 18:30"); // slept through
    Live(6, 0.05f);
    ASSERT_TRUE(wedding.Showed);
    EXPECT_EQ(wedding.guests.members.size(), kGuests) << "whoever looks on all the while";
    EXPECT_EQ(wedding.Hanayome->Get<Health>()->m_CurrentHealth,
              wedding.Hanayome->Get<Health>()->m_MaxHealth);
}

TEST_F(WeddingTest, TheCoupleStaysWhileSomebodyLooksButNotWhenHoursAreSkipped) {
    Come("Mon 20:50");
    const Ref<Object> bride = wedding.Hanayome;
    game.JumpTo("Mon 21:05");
    Live(2, 0.05f);
    EXPECT_TRUE(bride);
    // The player has not moved since the last check, so the skipped hours alone must make the
    // couple leave.
    System().clock->JumpBy(At(10));
    Live(2, 0.05f);
    EXPECT_FALSE(wedding.Showed || bride) << "is at the altar in the morning";
}

TEST_F(WeddingTest, TheBellIsStruckDownAndHangsAgainTheNextDay) {
    game.JumpTo("Mon 10:00");
    ChapelBellFallTriger& bell = *wedding.Bell;
    const Vec3 place = bell.object->Position();
    Put({place.x, 6.2f, place.z - 0.8f}, 0);
    float swings = 0;
    for (int leap = 0; leap < 40 && !bell.Fall; ++leap) {
        // Looked at before each blow, so the leap that brings the bell down is not held against
        // it.
        EXPECT_LT(Distance(bell.object->Position(), place), 0.1f) << "it still hangs";
        Press("Jump");
        Frames(7);
        Press("Fire");
        Frames(30);
        // Read once a leap, hence the greatest value is kept: the bell may be nearly still at the
        // end of a single one.
        swings = std::max(swings, Length(bell.object->Get<RigidBody>()->AngularVelocity()));
    }
    EXPECT_GT(swings, 1);
    Live(3);
    EXPECT_TRUE(bell.Fall);
    EXPECT_LT(bell.object->Position().y, place.y - 1);
    Put(kHome, 0);
    game.JumpTo("Tue 10:00");
    Live(30, 0.05f);
    EXPECT_FALSE(bell.Fall);
    EXPECT_LT(Distance(bell.object->Position(), place), 0.1f);
}

} // namespace
