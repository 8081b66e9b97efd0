// The player goes from one body to the next, whatever the five are doing.
#include "CpuTime.h"
#include "Town.h"
#include "actions/Carry.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "characters/WearsOff.h"
#include "core/clock/TownClock.h"
#include "creator/CharaLook.h"
#include "engine/Heap.h"
#include "engine/objects/World.h"
#include "kit/characters/ControllerHandler.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "persistence/settings/SettingManager.h"
#include "props/items/ItemManager.h"
#include "props/pickups/PickupItemActiveManager.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"

namespace {

constexpr Vec3 kSwing{-6.5f, 0, -87.7f}, kInPool{88, 2, 158}, kBeach{20, -1.3f, -262},
    kPaddock{188, 0, 38}, kOpen{82, 0, -57};

class BodyChanges : public TownTest {
protected:
    static Object& Of(int index) { return *System().ChangeCharacter[size_t(index)]; }
    // Times the change alone and not the two frames after it, and adds it to the sum from which
    // the last check of the long run takes its average.
    void Play(int index) {
        const double start = CpuMilliseconds();
        System().ChangeSelectCharacter(index, true);
        spent += CpuMilliseconds() - start;
        ++changes;
        Frames(2);
    }
    // Picks another outfit, as in a changing room.
    void Dress(int index, int number) {
        const auto& offers = OffersOf(LookPart::Cloth, index);
        if (offers.empty()) return;
        // Wraps round when there are fewer outfits than asked for: number 7 of 5 gives the one at
        // index 2.
        const auto cloth = Cloth(offers[size_t(number) % offers.size()].number);
        const double start = CpuMilliseconds();
        Of(index).Get<CharacterAI>()->ChangeCloth(cloth, false);
        // Keeps the slowest change of clothes and not the sum, since a single long one is what
        // would be felt.
        sewing = std::max(sewing, CpuMilliseconds() - start);
    }
    // One swims, one carries another, one sits on a swing.
    void KeepThemBusy() {
        // Each body has to be played to be brought to its place. The last change goes to a third
        // one, so the swimmer and the one on the swing are left to themselves.
        Play(0);
        Put(kInPool, 0);
        Frames(60);
        ASSERT_TRUE(Of(0).Get<Swim>()->m_Active);
        Play(2);
        Put(kSwing, -90);
        // The key is pressed until somebody sits and no longer, as one more press could end the
        // sitting again.
        for (int i = 0; i < 300 && !Of(2).Get<Sit>()->m_Active; ++i) Press("Action");
        ASSERT_TRUE(Of(2).Get<Sit>()->m_Active);
        Play(1);
        Put(kBeach, 0);
    }
    // Looks at inactive bodies too, and counts one that has either the controls or the tag. A
    // former player who kept one of the two would make the number 2.
    int Players() {
        const auto all = game.world.FindAll<ControllerHandler>(Among::All);
        return int(std::ranges::count_if(all, [](const ControllerHandler* each) {
            return each->IsEnabled() || each->object->tag == "Player";
        }));
    }

    double spent = 0, sewing = 0; // milliseconds
    int changes = 0;
};

TEST_F(BodyChanges, WhoeverGrowsGetsUpFirstAlsoFromTheSaddle) {
    Object& player = *System().m_Character;
    const Sit& sit = *player.Get<Sit>();
    const Ride& ride = *player.Get<Ride>();
    // Sizes go by steps: from the usual one, one call makes big and the next brings back the usual
    // size. The second half therefore readies the player for the next seat.
    const auto grow = [&] {
        player.Get<CharacterStatus>()->ChangeSizeBig(false);
        Frames(30 * 4);
        EXPECT_FALSE(sit.m_Active || ride.m_Active);
        EXPECT_TRUE(player.Get<CharacterStatus>()->isBig);
        EXPECT_NEAR(player.Position().y, 0, 0.3f);
        player.Get<CharacterStatus>()->ChangeSizeSmall();
        Frames(30 * 4);
    };
    Put(kSwing, -90);
    for (int i = 0; i < 300 && !sit.m_Active; ++i) Press("Action");
    Frames(60);
    // Growing has to begin from a finished sitting down, which comes later than the start of the
    // action.
    ASSERT_TRUE(sit.SatOnFlag);
    grow();
    Put(kPaddock, 0);
    const Object& horse = *game.world.FindFirst<RideableObject>()->object;
    Put(horse.ToWorld({-1.1f, 0, 0.2f}), horse.Angles().y + 90);
    Press("Action");
    // Waits until mounting is over, so that the growth meets a rider who sits in the saddle.
    for (int i = 0; i < 240 && ride.m_RideID != Ride::RideID::Ride; ++i) Frames(1);
    ASSERT_EQ(ride.m_RideID, Ride::RideID::Ride);
    grow();
}

TEST_F(BodyChanges, AGiantTakesUpWhatLiesThereAndWhoeverHasShrunkFindsTheBench) {
    auto& status = *System().m_Character->Get<CharacterStatus>();
    const SitObject& bench = *game.world.Find("bench.-8,33.0")->GetBelow<SitObject>();
    const auto teddy = ItemManager::Instance()->Find("Teddy");
    // Asks whether sitting could start, without starting it, so the player stays on foot for the
    // next question.
    const auto isOffered = [&] {
        Put(bench.object->ToWorld({0, 0, 0.8f}), bench.object->Angles().y + 180);
        return status.object->Get<Sit>()->CanStartAbility();
    };
    // Puts down a new teddy each time, so an earlier one that was picked up does not matter.
    // Success is read from the number of things owned.
    const auto takesUp = [&] {
        Put(kOpen, 0);
        PickupItemActiveManager::Instance()->PutDown(*teddy, kOpen + Vec3{0, 0, 0.4f}, {});
        Frames(10);
        const size_t had = status.items->size();
        Press("Action");
        return status.items->size() > had;
    };
    EXPECT_TRUE(isOffered() && takesUp());
    status.ChangeSizeSmall();
    Frames(60);
    EXPECT_TRUE(isOffered() && takesUp());
    // The player is small by now, so the first call leads back to the usual size and the second
    // makes a giant.
    for (int i = 0; i < 2; ++i) { // over the usual size
        status.ChangeSizeBig(false);
        Frames(90);
    }
    ASSERT_TRUE(status.isBig);
    // A giant is refused the bench but still reaches the teddy on the ground.
    EXPECT_FALSE(isOffered());
    EXPECT_TRUE(takesUp());
}

TEST_F(BodyChanges, NobodyCarriesWhoeverIsSoMuchLarger) {
    auto &own = *System().m_Character->Get<CharacterStatus>(),
         &other = *Of(0).Get<CharacterStatus>();
    const auto& carry = *own.object->Get<Carry>();
    // Three pairs show that the difference counts and not the size: both usual, the carrier small,
    // then both small.
    EXPECT_FALSE(carry.IsTooHeavy(*other.object));
    own.ChangeSizeSmall();
    Frames(60);
    EXPECT_TRUE(carry.IsTooHeavy(*other.object));
    other.ChangeSizeSmall();
    Frames(60);
    EXPECT_FALSE(carry.IsTooHeavy(*other.object));
}

TEST_F(BodyChanges, WhoeverStandsBelowAGiantIsBowledOverOnlyOnce) {
    Object &player = *System().m_Character, &giant = Of(0);
    const Health& health = *player.Get<Health>();
    Put(kOpen, 0);
    // The other one goes 3 m away and grows there first, so that the player is put below a giant
    // already at full size.
    giant.Get<CharacterAI>()->MoveWithNavMesh(kOpen + Vec3{3, 0, 0});
    giant.Get<CharacterStatus>()->ChangeSizeBig(false);
    Frames(90);
    const float before = health.m_CurrentHealth;
    Put(giant.Position() + Vec3{0.2f, 0, 0}, 0); // where a ride lets one off
    // Sixteen seconds leave time for being hit again after getting up. The loss of at most 20 and
    // the distance show that it happened no more than once.
    Frames(30 * 16);
    EXPECT_FALSE(player.Get<RagdollGenerater>()->isRagDoll);
    EXPECT_GE(health.m_CurrentHealth, before - 20);
    EXPECT_GT(Distance(player.Position(), giant.Position()), 1);
}

TEST_F(BodyChanges, WhoeverHasGrownAlongWithSomebodyFitsIntoTheClassroomAtOnce) {
    game.JumpTo("Mon 12:35");
    Object& pupil = *game.world.Find("MobGirl_20", Among::All);
    auto& status = *pupil.Get<CharacterStatus>();
    status.ChangeSizeBig(false);
    WearsOff::Begin(pupil);
    Frames(90);
    ASSERT_TRUE(status.isBig);
    System().clock->NextTime();
    Frames(1);
    // One frame after the change of hour the size must be the original one exactly, so it cannot
    // be shrinking bit by bit.
    EXPECT_EQ(pupil.LocalScale().y, status.OriginalSize);
}

TEST_F(BodyChanges, LeaveAGiantAsLargeAsThePlayerFindsThem) {
    Object& boy = Of(0);
    game.JumpTo("Mon 09:00");
    Put(kOpen, 0);
    boy.Get<CharacterAI>()->MoveWithNavMesh(kOpen + Vec3{5, 0, 0});
    boy.Get<CharacterStatus>()->ChangeSizeBig(false);
    WearsOff::Begin(boy);
    Frames(30 * 3);
    // The growth has been set to wear off when the player takes this body over, and from then on
    // it has to last.
    Play(0);
    Frames(30 * 12);
    EXPECT_TRUE(boy.Get<CharacterStatus>()->isBig) << "though lessons have begun";
}

TEST_F(BodyChanges, OfAVisitToTheKindergartenEndNothingThatComesLater) {
    auto& player = *System().m_CharacterStatus;
    game.JumpTo("Mon 16:00");
    Put(kOpen, 0);
    player.ChangeBodySize(true);
    WearsOff::Begin(*player.object);
    Frames(30);
    // The small size is undone by hand before it wears off. The growth below is a new one, and a
    // leftover end of the first must not strike it, not even the next morning.
    player.ChangeBodySize(false); // on the way out
    Frames(30 * 6);
    player.ChangeSizeBig(false);
    Frames(90);
    System().clock->JumpBy(*game.clock.Until("Tue 07:00"));
    Frames(30 * 6);
    EXPECT_TRUE(player.isBig);
}

TEST_F(BodyChanges, LeaveOnePlayerAndNoTrace) {
    const char* const rounds = std::getenv("BODY_CHANGES"); // how many; a long run takes minutes
    const int count = rounds ? std::atoi(rounds) : 60;
    constexpr int kOutfits = 6; // of each: the second half sews no new ones, which are kept
    SettingManager::Instance()->ChangeCharaAION = false; // whom one leaves stays there
    KeepThemBusy();
    size_t before = 0;
    for (int i = 0; i < count; ++i) {
        // Gives 1, 4, 2, 0, 3 and then begins again, so all five get their turn and no two rounds
        // in a row pick the same body.
        const int next = (i * 3 + 1) % 5;
        Play(next);
        // The outfit changes after each five rounds, so 30 rounds show all six. Round 32 is back
        // at the first.
        Dress(next, i / 5 % kOutfits);
        Frames(1);
        ASSERT_EQ(System().m_Character, &Of(next));
        ASSERT_EQ(Players(), 1) << i;
        // By default this is round 30, when each outfit has been worn once and what is kept exists
        // already. With fewer than 60 rounds, halfway would come too early for that.
        if (i == count / 2) before = HeapInUse();
    }
    // Both were played and left many times in between, and must still be at what they were doing.
    EXPECT_TRUE(Of(0).Get<Swim>()->m_Active);
    EXPECT_TRUE(Of(2).Get<Sit>()->m_Active);
    EXPECT_LT(HeapInUse(), before + 2'000'000);
    EXPECT_LT(spent / changes, 5 * kSlack);
    std::printf("a change of body %.2f ms, of clothes at most %.2f ms, heap %+.0f kB\n",
                spent / changes, sewing, (double(HeapInUse()) - double(before)) / 1000);
}

TEST_F(BodyChanges, LeaveAFriendInTheArmsOfWhoCarriesThem) {
    SettingManager::Instance()->ChangeCharaAION = false;
    Carry& carry = *Of(1).Get<Carry>();
    // The one carried and the way of carrying are set before the start, in place of what a key
    // press would choose.
    carry.m_CarryObject = Of(0);
    carry.AnimeNum = Carry::kInArms;
    carry.StartAbility();
    Frames(10);
    // Plays a third body, so neither the carrier nor the one carried is touched by the change.
    Play(2);
    EXPECT_FALSE(Of(2).Get<Health>()->m_Muteki) << "whoever is played can be hurt";
    Frames(60);
    EXPECT_TRUE(carry.m_Active);
    EXPECT_LT(Distance(Of(0).Position(), Of(1).Position()), 1.5f);
    Play(0); // who is played walks alone
    Frames(2);
    // Taking over the one who is carried has to end the carrying, and the body left behind can no
    // longer be hurt.
    EXPECT_FALSE(carry.m_Active);
    EXPECT_TRUE(Of(2).Get<Health>()->m_Muteki);
}

} // namespace
