// The bags of those who can be played, overnight.
#include "props/pickups/SchoolBags.h"
#include "TownLife.h"
#include "core/clock/TownClock.h"
#include "engine/time/Calls.h"

namespace {

// Follows the school bags of three playable characters as they are put down, taken up, hidden on
// rides and handed back overnight. The fixture finds a bag through its owner's KabanTrm, and
// somebody wears a bag when its object is below theirs. Key presses go to whoever was selected
// last, so Play has to come before them. Tests jump the clock with SkipTo and then let frames run,
// so that the game can react before they look.
constexpr Vec3 kPark{82, 0, 34};

class SchoolBagsTest : public TownLifeTest {
protected:
    // These are indices into ChangeCharacter, so their order has to match the order there.
    enum { kBoy, kGirl, kChild };

    Object& One(int index) { return *System().ChangeCharacter[size_t(index)]; }
    Object& BagOf(int index) { return *One(index).Get<CharacterAI>()->KabanTrm; }
    // Each character gets a place of their own, 3 metres from the next, so kChild stands at x =
    // 88. Bags put down one after the other therefore do not share a spot.
    void Play(int index) {
        System().ChangeSelectCharacter(index, true);
        Put(kPark + Vec3{3 * float(index), 0, 0}, 0);
    }
    // The character must be wearing the bag beforehand, and remains the one who is played
    // afterwards.
    void PutBagDown(int index) {
        Play(index);
        Press("Put");
        EXPECT_FALSE(BagOf(index).IsBelow(One(index)));
    }
    // Acts on the bag's spot directly, without walking there, so the bag may lie anywhere and
    // belong to anybody.
    void TakeUp(int index, Object& bag) {
        Play(index);
        bag.GetBelow<BagSpot>(Among::All)->Act(One(index));
        EXPECT_TRUE(bag.IsBelow(One(index)));
    }
    // The result of Until is used unchecked, so the text must name a moment that it can read, such
    // as "Mon 07:40".
    void SkipTo(const char* moment) { System().clock->JumpBy(*game.clock.Until(moment)); }
};

TEST_F(SchoolBagsTest, StandsBesideTheChairAndIsNotTakenOnRides) {
    Play(kBoy);
    const Object &boy = One(kBoy), &bag = BagOf(kBoy);
    const Vec3 worn = bag.LocalPosition();
    for (SitObject* seat :
         {&Seat("bench.-8,33.0"), game.world.Find("CarouselHorse[0] seat")->Get<SitObject>()}) {
        Put(seat->object->Position() + Vec3{0, 0, 0.8f}, 180);
        Sit& sit = *boy.Get<Sit>();
        sit.SetSitObject(seat);
        sit.StartAbility();
        Frames(90);
        ASSERT_TRUE(sit.isSat);
        // HasFloor decides, so one expectation serves the bench and the carousel alike.
        EXPECT_EQ(bag.IsActive(), seat->HasFloor());
        // Height matters only while the bag is shown: then it must be less than 10 centimetres
        // above the player's own position, which a bag still on the back would not be.
        EXPECT_TRUE(!bag.IsActive() || bag.Position().y < boy.Position().y + 0.1f);
        sit.StopAbility(true);
        Frames(30);
        EXPECT_TRUE(bag.IsActive());
        // Compared with the place it had before the first seat, so a bag that shifts a little with
        // each sitting is found out as well.
        EXPECT_LT(Distance(bag.LocalPosition(), worn), 0.01f);
    }
}

// On rides it is out of the way, and with other clothes it waits with the uniform.
TEST_F(SchoolBagsTest, IsBackAfterARideIfTheUniformIsWornByThen) {
    Play(kGirl);
    CharacterAI& girl = *One(kGirl).Get<CharacterAI>();
    const Object& bag = BagOf(kGirl);
    SitObject& horse = *game.world.Find("CarouselHorse[0] seat")->Get<SitObject>();
    Sit& sit = *One(kGirl).Get<Sit>();
    // The order matters. She mounts for the second ride still dressed as Santa and puts the
    // uniform on while seated, so the bag has to go by the clothes at the end of the ride and not
    // by those at its start.
    for (const Cloth cloth : {Cloth::Santa, Cloth::SeihukuB}) {
        Put(horse.object->Position() + Vec3{0, 0, 0.8f}, 180);
        sit.SetSitObject(&horse);
        sit.StartAbility();
        Frames(90);
        ASSERT_TRUE(sit.isSat);
        ASSERT_TRUE(girl.ChangeCloth(cloth, false));
        EXPECT_FALSE(bag.IsActive());
        sit.StopAbility(true);
        Frames(30);
        EXPECT_EQ(bag.IsActive(), cloth == Cloth::SeihukuB);
    }
}

// It hangs at the own desk, or lies before a bench.
TEST_F(SchoolBagsTest, BetweenASeatAndTheBagOneGetsWhatOneLooksAt) {
    Play(kGirl);
    const Object &girl = One(kGirl), &bag = BagOf(kGirl);
    const Sit& sit = *girl.Get<Sit>();
    // Only the yaw is taken from the direction, as heights are levelled out. The 15 frames let the
    // view settle before the key is pressed.
    const auto lookAt = [&](Vec3 from, Vec3 at) {
        Put(from, AnglesOf(Facing(Level(at - from))).y);
        Frames(15);
        Press("Action");
        Frames(2);
    };
    const SitObject &own = *girl.Get<CharacterStatus>()->MySeat, &bench = Seat("bench.-8,33.0");
    for (const SitObject* seat : {&own, &bench}) {
        SCOPED_TRACE(seat->object->Parent()->name);
        const Vec3 chair = seat->object->Position(), from = seat->object->ToWorld({0, 0, 0.55f});
        // At her own desk, sitting down is enough to take the bag off her. Before the bench she
        // has to put it down herself, turned a quarter away from the seat's direction.
        if (seat == &own) {
            SitDownOn(*seat);
            One(kGirl).Get<Sit>()->StopAbility(true);
        } else {
            Put(from, seat->object->Angles().y + 90);
            Press("Put");
        }
        Frames(30);
        ASSERT_FALSE(bag.IsBelow(girl));
        lookAt(from, chair);
        EXPECT_TRUE(sit.m_Active);
        One(kGirl).Get<Sit>()->StopAbility(true);
        Frames(30);
        // She stands where she stood before and only turns, so nothing but the direction decides
        // between seat and bag.
        lookAt(from, bag.GetBelow<BagSpot>(Among::All)->object->Position());
        EXPECT_FALSE(sit.m_Active);
        EXPECT_TRUE(bag.IsBelow(girl));
    }
}

TEST_F(SchoolBagsTest, TwoWhoSitAtMidnightHaveTheirsOnceTheyAreUp) {
    Object &his = BagOf(kBoy), &hers = BagOf(kGirl);
    PutBagDown(kBoy);
    PutBagDown(kGirl);
    SkipTo("Mon 23:59");
    for (const int who : {kBoy, kGirl}) {
        Sit& sit = *One(who).Get<Sit>();
        sit.SetSitObject(&Seat(who == kBoy ? "class_1_2.6" : "class_1_2.7"));
        sit.StartAbility();
    }
    // Both stay seated while 420 frames pass. Something that queued a new call in every frame
    // until they rose would leave far more than the 100 allowed here.
    const size_t calls = game.calls.Size();
    Frames(30 * 14);
    EXPECT_EQ(game.clock.Text().substr(0, 3), "Tue");
    EXPECT_LT(game.calls.Size(), calls + 100);
    One(kGirl).Get<Sit>()->StopAbility(true);
    Frames(60);
    EXPECT_TRUE(hers.IsBelow(One(kGirl)));
    EXPECT_FALSE(his.IsBelow(One(kBoy)));
    // The girl was played last, so the key is hers. Having got the bag back once, she must be able
    // to put it down without its returning again.
    Press("Put");
    Frames(60);
    EXPECT_FALSE(hers.IsBelow(One(kGirl))) << "goes home in the middle of the day";
    One(kBoy).Get<Sit>()->StopAbility(true);
    Frames(60);
    EXPECT_TRUE(his.IsBelow(One(kBoy)));
}

TEST_F(SchoolBagsTest, InTheMorningEverybodyHasTheirOwnWhoeverHasTakenIt) {
    Object &his = BagOf(kBoy), &hers = BagOf(kGirl);
    // Before each take both bags are put down at the moment given, so an empty take leaves them
    // lying there. The last case begins after midnight, when a hand-over tied to the change of day
    // alone would already be past.
    const struct {
        const char *what, *from;
        std::function<void()> take;
    } ways[] = {
        {"she has his", "Mon 07:40", [&] { TakeUp(kGirl, his); }},
        {"each has the other's", "Mon 07:40", [&] { TakeUp(kGirl, his), TakeUp(kBoy, hers); }},
        {"a child has hers", "Mon 07:40", [&] { TakeUp(kChild, hers); }},
        {"both lie about after midnight", "Tue 00:30", [] {}},
    };
    for (const auto& [what, from, take] : ways) {
        SCOPED_TRACE(what);
        SkipTo(from);
        PutBagDown(kBoy);
        PutBagDown(kGirl);
        take();
        SkipTo("Tue 07:30");
        Frames(90);
        // Being below its owner is not enough, as a bag could be handed back and stay hidden.
        EXPECT_TRUE(his.IsBelow(One(kBoy)) && his.IsOwnActive());
        EXPECT_TRUE(hers.IsBelow(One(kGirl)) && hers.IsOwnActive());
    }
}

} // namespace
