/*
 * Puts the player or somebody else into or near water, holds "forward" for a while and checks how
 * they move, what they can do and where they end up. `Put` places and settles the player, `Face`
 * sets the direction, and `Go` or `GoUntil` then swims or walks along it. Whether someone swims is
 * read from their abilities and from the buttons on offer: swimmers get "Dive", those on foot
 * "Jump". Heights are measured against the surface of the sea and the deck of the pool.
 */
#include "Town.h"
#include "actions/Carry.h"
#include "actions/water/Dive.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "core/trophies/TrophyManager.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Visibility.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/CharacterFootsteps.h"
#include "kit/characters/Health.h"
#include "kit/characters/abilities/ShortClimb.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/CharacterAI.h"
#include "npc/crowd/RandomWalk.h"
#include "props/items/Snack.h"
#include "world/water/Water.h"

namespace {

// Both points lie a little above what is meant to carry the player, so `Put` lets them drop in:
// the sea's surface is half a unit below `kAtSea`.
constexpr Vec3 kInPool{88, 2, 158}, kAtSea{20, -1.5f, -310};
constexpr float kSea = -2, kDeck = 1.919f;

class Swimming : public TownTest {
protected:
    void Face(float yaw) {
        Controller().SetRotation(Turned({0, yaw, 0}));
        // Brings the view round at once, so that the next push forward doesn't start with the
        // camera still turning.
        view.ImmediatePosition();
    }
    void Put(Vec3 at, float yaw = 0) {
        Controller().SetPosition(at);
        // Takes away the speed left from the last place, or a fall would go on at the new one. The
        // 60 frames then give two seconds to land or start swimming.
        Controller().SetVelocity({});
        Face(yaw);
        Frames(60);
    }
    template <class F> bool GoUntil(float seconds, F isThere) {
        game.input.SetAxis("Vertical", 1);
        // Asks before each frame, at 30 frames a second, so it doesn't move at all if the goal is
        // already reached. The result is asked anew after the axis is released: true means there,
        // false means out of time.
        for (int i = 0; i < int(seconds * 30) && !isThere(); ++i) Frames(1);
        game.input.SetAxis("Vertical", 0);
        return isThere();
    }
    void Go(float seconds) {
        // A goal that is never reached makes it run for the full time: 1.5 seconds are 45 frames.
        GoUntil(seconds, [] { return false; });
    }

    // Looked up on each call and not kept as a reference, since some tests change who is played.
    static Object& Player() { return *System().m_Character; }
    static CharacterController& Controller() { return *Player().Get<CharacterController>(); }
    template <class T> static bool Does() {
        // Somebody without the ability counts as not using it; `Swim` need not be there before the
        // first time in deep water.
        return Player().Get<T>() && Player().Get<T>()->m_Active;
    }
    static bool Swims() { return Does<Swim>() && Player().Get<Swim>()->IsSwimming(); }
    static bool IsAshore() {
        // Someone still climbing out is not ashore yet, even though they have stopped swimming.
        return !Does<Swim>() && !Does<ShortClimb>() && Controller().m_Grounded;
    }
    static float Head() { return Player().Get<Animator>()->Bone(HumanBone::Head)->Position().y; }
    static bool Has(const char* button) { return System().controls->IsAvailable(button); }
    bool IsViewUnderWater() const { return game.visibility.environment.fogDensity > 0.05f; }

    CameraController& view = *System().cameras->m_CameraController;
};

} // namespace

TEST_F(Swimming, OneGetsIntoEveryDeepWaterAndOutAgain) {
    // Each shore faces its water, so the way in is straight ahead and the way out is the same yaw
    // plus 180.
    const struct {
        const char* name;
        Vec3 from;
        float yaw;
    } kShores[] = {{"beach", {20, -1.3f, -262}, 180},     {"pool", {88, kDeck, 150}, 0},
                   {"swan pond", {-205, 7.8f, -83}, 180}, {"swan pier", {-181, 7.9f, -113}, -90},
                   {"lake", {740, 18, 850}, 0},           {"lake pier", {770, 17.7f, 1427}, 180},
                   {"river", {485, 0.5f, 150}, 90},       {"raft", {30, -1.6f, -292}, 0},
                   {"upper river", {445, 15, 721}, 90}};
    for (const auto& shore : kShores) {
        SCOPED_TRACE(shore.name);
        Put(shore.from, shore.yaw);
        ASSERT_TRUE(GoUntil(40, Swims));
        Go(1.5f);
        EXPECT_EQ(Player().Get<Animator>()->State(), "Swim.Swim");
        EXPECT_TRUE(Has("Dive") && !Has("Jump"));
        Face(shore.yaw + 180);
        EXPECT_TRUE(GoUntil(30, IsAshore));
        Frames(10);
        EXPECT_TRUE(Has("Jump") && !Has("Dive"));
    }
}

TEST_F(Swimming, OneCanEatAfloat) {
    Put(kAtSea);
    // Taken after `Put` has let the player settle. It is compared on each of the 120 frames, so
    // sinking for a moment is noticed as well.
    const float head = Head();
    Snack::Begin(Player(), PropType::Food_Oden, "eat stand_Oden");
    game.input.SetAxis("Vertical", 1);
    for (int i = 0; i < 120; ++i) {
        Frames(1);
        ASSERT_NEAR(Head(), head, 0.15f) << "sinks";
    }
    EXPECT_EQ(Player().Get<Animator>()->State(), "Swim.Swim");
}

TEST_F(Swimming, NobodyInTheArmsIsUnderWater) {
    Put(kAtSea);
    // Any companion but the one being played: slot 1, or slot 2 if the player is in slot 1.
    Object& other = *System().ChangeCharacter[System().m_CharaNum == 1 ? 2 : 1];
    auto& carry = *Player().Get<Carry>();
    carry.m_CarryObject = other;
    carry.AnimeNum = Carry::kInArms;
    carry.StartAbility(true);
    Frames(30);
    ASSERT_TRUE(Swims() && carry.m_Active);
    EXPECT_FALSE(Has("Dive"));
    const Object& head = *other.Get<Animator>()->Bone(HumanBone::Head);
    game.input.SetAxis("Vertical", 1);
    for (int i = 0; i < 90; ++i) {
        Frames(1);
        ASSERT_NEAR(head.Position().y, kSea, 0.15f);
    }
}

TEST_F(Swimming, StepsLeadOutOfHarbourAndMoat) {
    const struct {
        Vec3 from;
        float yaw, top;
    } kFlights[] = {{{197, -1, -263}, -90, 0},
                    {{240, -1, -288}, 0, 0},
                    {{-314, 25, 486}, 0, 27.3f},
                    {{-371, 25, 457}, -90, 27}};
    for (const auto& flight : kFlights) {
        Put(flight.from, flight.yaw);
        EXPECT_TRUE(Swims()) << flight.from.x;
        // Being near the top is enough: a flight with its top at 27.3 is climbed once the feet are
        // above 27.15.
        EXPECT_TRUE(GoUntil(15, [&] { return Player().Position().y > flight.top - 0.15f; }))
            << flight.from.x;
    }
}

TEST_F(Swimming, EverybodyFloatsWithTheHeadAboveWaterButGiantsWade) {
    for (int slot = 0; slot < 5; ++slot) {
        System().ChangeSelectCharacter(slot, true);
        Frames(3);
        // The new character may be on land or afloat; either way the buttons must match them and
        // not the previous one, three frames after the change.
        EXPECT_NE(Has("Jump"), Swims()) << "the one before swims on";
        // Three units further along for each slot, so they don't land on those who were left
        // swimming.
        Put(kAtSea + Vec3{3.f * float(slot), 0, 0});
        EXPECT_NEAR(Head(), kSea + 0.15f, 0.15f) << Player().name;
    }
    System().ChangeSelectCharacter(0, true);
    Frames(3);
    EXPECT_TRUE(Has("Dive"));
    Player().SetLocalScale(Vec3{0.2f});
    Frames(90);
    // The band shrinks with the body: a head 0 to 0.3 above the water at full size is 0 to 0.06
    // above it at a fifth.
    EXPECT_NEAR(Head(), kSea + 0.03f, 0.03f);

    // Back to the beach before growing, so the giant isn't enlarged while still swimming. At -4
    // the feet are two below the surface, and they must stand.
    Put({20, 0, -250});
    Player().SetLocalScale(Vec3{4});
    Put({20, -4, -290});
    EXPECT_TRUE(IsAshore());
    EXPECT_TRUE(Has("Jump"));
}

TEST_F(Swimming, NobodyWhoHasComeAshoreUnseenHasRingsAroundThem) {
    const int swimmer = System().m_CharaNum;
    Put(kAtSea);
    EXPECT_TRUE(Swims());
    System().ChangeSelectCharacter(swimmer == 0 ? 1 : 0, true);
    Frames(90);
    auto& left = *System().ChangeCharacter[size_t(swimmer)];
    // Moved while somebody else is played, so the swimmer is taken from the water without walking
    // out. Once played again, they have three frames to stop swimming and lose their rings.
    left.Get<CharacterController>()->SetPosition({82, 0, -60});
    System().ChangeSelectCharacter(swimmer, true);
    Frames(3);
    EXPECT_TRUE(IsAshore());
    EXPECT_EQ(left.Below("Ripples")->Get<ParticleSystem>()->Count(), 0u);
}

TEST_F(Swimming, WaterCatchesAFallFromHighUp) {
    const float health = Player().Get<Health>()->m_CurrentHealth;
    // Falls from 42. `Put` already runs 60 frames of the fall, and the next line adds 90.
    Put(kInPool + Vec3{0, 40, 0});
    Frames(90);
    EXPECT_TRUE(Swims());
    EXPECT_TRUE(GoUntil(10, IsAshore));
    EXPECT_EQ(Player().Get<Health>()->m_CurrentHealth, health);
}

TEST_F(Swimming, ADiverGoesWhereThePlayerLooksAndComesUpAgain) {
    Put(kAtSea, 180);
    EXPECT_FALSE(IsViewUnderWater());
    Press("Dive");
    // A positive pitch looks down. Four seconds of going forward must then take the head below -5;
    // with -30 the same push leads up again until `Dive` ends by itself.
    view.Pitch = 30;
    Go(4);
    EXPECT_LT(Head(), kSea - 3);
    EXPECT_TRUE(IsViewUnderWater());
    EXPECT_FALSE(Has("Dive"));
    view.Pitch = -30;
    Frames(10);
    EXPECT_GT(view.object->Position().y, Head() + 0.5f);
    EXPECT_TRUE(GoUntil(10, [] { return !Does<Dive>(); }));
    Frames(30);
    EXPECT_TRUE(Swims() && Has("Dive"));
    EXPECT_FALSE(IsViewUnderWater());

    Put(kInPool);
    Press("Dive");
    // No axis is held here: the dive takes the diver down first, and then they rise without any
    // help.
    Frames(30);
    EXPECT_LT(Head(), 1.2f);
    Frames(90);
    EXPECT_FALSE(Does<Dive>()) << "who does nothing drifts up";
}

TEST_F(Swimming, BuoysEndTheSea) {
    Put({20, -1, -424}, 180);
    Go(6);
    Press("Dive");
    Go(4);
    // Barely more than five from the start after six seconds on the surface and four below it, so
    // the limit holds at both depths.
    EXPECT_NEAR(Player().Position().z, -429.3f, 0.6f);
}

TEST_F(Swimming, ShallowWaterIsWalkedThrough) {
    const Vec3 bath = game.world.Find("Places")->Below("Steam sento_bath_w")->Position();
    for (const Vec3 at : {Vec3{-27, 0, -99}, {291, 0, 110}, bath}) {
        Put(at);
        // Asks just above the feet. There has to be water here, so that standing in it is not
        // mistaken for standing beside it.
        const Water* water = Water::At(Player().Position() + Vec3{0, 0.2f, 0});
        EXPECT_TRUE(water && water->DontSwim) << at.x;
        EXPECT_TRUE(IsAshore() && Has("Jump")) << at.x;
    }
}

TEST_F(Swimming, WhoWadesInThePondWalksOutOfIt) {
    for (const float yaw : {0.f, 90.f, 200.f}) {
        Put({-27, -1, -99}, yaw);
        Go(6);
        EXPECT_GT(Player().Position().y, -0.1f) << yaw;
    }
}

TEST_F(Swimming, StepsSoundLikeTheirGround) {
    const std::pair<Vec3, std::string_view> kGrounds[] = {{{20, -1, -255}, "StepSoft"},
                                                          {{400, 3, -190}, "StepSoft"},
                                                          {{82, 0, 40}, "StepHard"},
                                                          {{770, 17.7f, 1430}, "StepHard"},
                                                          {{20, -2.6f, -275}, "StepWater"}};
    for (const auto& [at, clip] : kGrounds) {
        Put(at);
        EXPECT_EQ(Player().Get<CharacterFootsteps>()->Clip(), clip) << at.z;
    }
}

TEST_F(Swimming, TheFootbridgeLeadsOverTheRiverDry) {
    Put({488, 1, 60}, 90);
    // Stops at the first stroke as well, so a fall from the bridge isn't hidden by swimming the
    // rest of the way.
    EXPECT_TRUE(GoUntil(20, [] { return Does<Swim>() || Player().Position().x > 533; }));
    // Asks for the ability itself and not whether it is in use: they must not have swum at any
    // point of the crossing.
    EXPECT_FALSE(Player().Get<Swim>());
}

TEST_F(Swimming, WhoIsKnockedOutInWaterComesToOnFoot) {
    Put(kAtSea);
    Press("Dive");
    Player().Get<Health>()->Damage({.amount = 10000});
    Frames(400);
    // An assertion, because the next line uses the button without asking again.
    ASSERT_TRUE(game.layers.Find("down.wake"));
    game.layers.Find("down.wake")->Press();
    Frames(200);
    EXPECT_TRUE(IsAshore() && Has("Jump"));
    EXPECT_FALSE(IsViewUnderWater());
    // Negative pitch looks up, so the player on foot must be allowed below zero again.
    EXPECT_LT(view.ActiveState().m_MinPitchLimit, 0);
}

TEST_F(Swimming, TheTrophyNeedsSwimwearAndTheSchoolPool) {
    const auto isWon = [] {
        return TrophyManager::Instance()->MissionCheck(Trophy::ID::Jugyou_Taiiku_Swim);
    };
    // Each half is tried alone first: the pool without the suit, then the sea with it. One check
    // after both covers the two.
    Put(kInPool);
    Put({20, 0, -250});
    Player().name += "_Swim";
    Put(kAtSea);
    EXPECT_FALSE(isWon());
    // Back on the deck first, so that the pool is entered afresh with the new name.
    Put({88, kDeck, 150});
    Put(kInPool);
    EXPECT_TRUE(isWon());
}

TEST_F(Swimming, TownspeopleAreLiftedOutOfThePool) {
    Object& other = *System().ChangeCharacter[0];
    // Otherwise they might wander off by themselves, and the place checked below would prove
    // nothing.
    other.Get<RandomWalk>()->SetEnabled(false);
    Put({80, kDeck, 150}, 45); // far from the player nobody has a body
    other.Get<CharacterController>()->SetPosition({88, 2.5f, 154});
    Frames(90);
    EXPECT_LT(Distance(other.Position(), {88, kDeck, 150.8f}), 0.2f);
    EXPECT_FALSE(other.Get<Swim>()->m_Active);
    EXPECT_TRUE(Has("Jump"));
}

TEST_F(Swimming, TheClubSwimsThereAndBackAndComesOutAgain) {
    Object& pupil = *System().ChangeCharacter[0];
    pupil.Get<RandomWalk>()->SetEnabled(false);
    Put({84, kDeck, 150}, -45);
    const Vec3 deck{73.5f, kDeck, 155.1f};
    pupil.Get<CharacterController>()->SetPosition(deck);
    auto& mind = *pupil.Get<CharacterAI>();
    mind.ChangeMoveMode(MoveMode::Goto);
    mind.SetSpeed(0.75f); // the club's
    mind.PatrolPoint = {game.world.Add("Turn", {84, 0.5f, deck.z}), game.world.Add("Out", deck)};
    mind.isPatrolMode = PatrolMode::Point;
    // Without a loop `Patrol` goes false after the last point, which is how the test sees that the
    // pupil has come back.
    mind.PatrolLoop = false;
    mind.ResetPatrol();
    mind.Patrol = true;
    bool hasSwum = false;
    for (int i = 0; i < 40 * 30 && mind.Patrol; ++i) {
        Frames(1);
        // One frame is enough, and it is remembered: swimming while `isPatroled` is 1. Getting wet
        // at some other stage doesn't count.
        hasSwum |= pupil.Get<Swim>() && pupil.Get<Swim>()->IsSwimming() && mind.isPatroled == 1;
    }
    EXPECT_TRUE(hasSwum);
    EXPECT_FALSE(mind.Patrol) << "has not come back";
    EXPECT_NEAR(pupil.Position().y, kDeck, 0.1f);
}
