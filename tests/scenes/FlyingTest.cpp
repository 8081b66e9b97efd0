// Up and away with a jet pack or a broom, and down again in one piece.
#include "HeardSounds.h"
#include "Pad.h"
#include "Town.h"
#include "actions/water/Swim.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/menus/Menus.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "persistence/saves/SaveGameManager.h"
#include "scenes/monkey/Order.h"
#include "vehicles/flight/Fly.h"

namespace {

// Takes the player up by simulated buttons, steers by turning the camera, and checks where the
// flight leads and how it ends. TakeOff begins nearly all of the flights and leaves the player in
// the air. An axis stays pressed until it is set back to 0, so tests can hold several at once
// while the frames go by, thirty to a second.
constexpr Vec3 kStreet{82, 0, -60}, kCastle{-340, 27.65f, 519}, kBeach{20, -1.3f, -262};

class Flying : public TownTest {
protected:
    static Object& Player() { return *System().m_Character; }
    static Vec3 At() { return Player().Position(); }
    static bool Flies() { return Player().Get<Fly>()->m_Active; }
    static bool Swims() {
        const auto* swim = Player().Get<Swim>();
        return swim && swim->IsSwimming();
    }
    static bool Stands() { return !Flies() && Player().Get<CharacterController>()->m_Grounded; }

    // Can be called again in the same test: buttons still held are let go and a running flight is
    // stopped first, as JetPack would otherwise switch it off. A failed ASSERT leaves this method
    // alone, not the test that called it.
    void TakeOff(Vec3 from = kStreet, float yaw = 0) {
        game.input.ReleaseAll();
        if (Flies()) Player().Get<Fly>()->StopAbility(true);
        Put(from, yaw);
        Press("JetPack");
        Hold("Jump", 2);
        ASSERT_TRUE(Flies());
    }
    void Hold(const char* button, float seconds) {
        game.input.SetAxis(button, 1);
        Frames(int(seconds * 30));
        game.input.SetAxis(button, 0);
    }
    void Look(float yaw, float pitch) { view.Yaw = yaw, view.Pitch = pitch; }
    // Yaw is counted from +z towards +x, hence atan2(x, z): a place straight along +x gives 90,
    // one along -z gives 180.
    void LookAt(Vec3 place) {
        const Vec3 way = place - At();
        Look(std::atan2(way.x, way.z) * 180 / kPi, 10);
    }
    // Asks before the first frame and once more after the last, so it also succeeds if the state
    // is there already or comes with the final frame.
    template <class F> bool LiveUntil(float seconds, F isSo) {
        for (int i = 0; i < int(seconds * 30) && !isSo(); ++i) Frames(1);
        return isSo();
    }

    CameraController& view = *System().cameras->m_CameraController;
};

} // namespace

TEST_F(Flying, FromHomeToTheCastleYard) {
    TakeOff();
    Hold("Jump", 12);
    EXPECT_GT(At().y, 45);
    game.input.SetAxis("Vertical", 1);
    game.input.SetAxis("Boost", 1);
    const float before = Length(Level(kCastle - At()));
    int frames = 0;
    // Aims anew in each frame. Only the level distance counts, as the flight passes high above the
    // yard.
    for (; frames < 30 * 90 && Length(Level(kCastle - At())) > 6; ++frames)
        LookAt(kCastle), Frames(1);
    // The way is some 716 metres, so it has to take less than about 60 seconds. A flight that
    // never arrives ends after 90, comes to 8 metres a second at most, and fails here too.
    EXPECT_GT(before / (float(frames) / 30), 12) << "metres a second";
    game.input.SetAxis("Boost", 0);
    game.input.SetAxis("Vertical", 0);
    game.input.SetAxis("Crouch", 1);
    const HeardSounds heard(game);
    EXPECT_TRUE(LiveUntil(30, Stands));
    EXPECT_TRUE(heard.Has("fireboo1")) << "the flame dies down";
    EXPECT_NEAR(At().y, kCastle.y, 0.5f);
}

TEST_F(Flying, ByGamepad) {
    Put(kStreet, 0);
    Pad pad(game);
    pad.Tap(SDL_CONTROLLER_BUTTON_B);
    pad.Hold(SDL_CONTROLLER_BUTTON_A);
    pad.Frames(90);
    pad.Hold(SDL_CONTROLLER_BUTTON_A, false);
    EXPECT_TRUE(Flies() && At().y > 10);
    pad.HoldStick(1);
    pad.Hold(SDL_CONTROLLER_BUTTON_LEFTSHOULDER);
    const Vec3 from = At();
    pad.Frames(60);
    // More than 20 metres in 60 frames, which is over 10 metres a second.
    EXPECT_GT(Distance(At(), from), 20);
    pad.HoldStick(0);
    pad.Hold(SDL_CONTROLLER_BUTTON_LEFTSHOULDER, false);
    pad.Hold(SDL_CONTROLLER_BUTTON_DPAD_DOWN);
    for (int i = 0; i < 300 && Flies(); ++i) pad.Frames(1);
    pad.Frames(5); // on a sloping roof the feet come to rest in a moment
    EXPECT_TRUE(Stands());
}

TEST_F(Flying, LandsOnARoofAndSwimsInTheSea) {
    const Vec3 home{45, 0, -45};
    TakeOff({45, 0, -30}, 180);
    Hold("Jump", 3);
    game.input.SetAxis("Vertical", 1);
    // Whether the house was reached in time is not asked here: a landing beside it shows in the
    // height below.
    LiveUntil(8, [&] { return At().z < home.z; });
    game.input.SetAxis("Vertical", 0);
    Hold("Crouch", 8);
    EXPECT_TRUE(Stands());
    EXPECT_GT(At().y, 5) << "on the roof of the house";

    TakeOff(kBeach, 180);
    game.input.SetAxis("Vertical", 1);
    Frames(30 * 8);
    game.input.SetAxis("Vertical", 0);
    game.input.SetAxis("Crouch", 1);
    EXPECT_TRUE(LiveUntil(10, Swims));
    EXPECT_FALSE(Flies());
}

// Somebody who pushes every button flies into everything.
TEST_F(Flying, NeitherThroughWallsNorOutOfTheWorld) {
    const Physics& physics = game.physics;
    // A fixed seed, so that a failure comes again in the next run.
    Random chance(7);
    for (const Vec3 from : {kStreet, Vec3{82, 0, 30}, Vec3{-140, 8, 0}, Vec3{-330, 28, 519}}) {
        TakeOff(from);
        Vec3 last = At();
        for (int i = 0; i < 30 * 40; ++i) {
            if (i % 20 == 0) {
                Look(chance.Range(0.f, 360.f), chance.Range(-40.f, 70.f));
                // Forward for three quarters of the draws, as -1 to 3 is above 0 that often; the
                // boost is on for six in ten.
                game.input.SetAxis("Vertical", chance.Range(-1.f, 3.f) > 0);
                game.input.SetAxis("Boost", chance.Range(0.f, 1.f) > 0.4f);
            }
            // Pressing takes frames of its own, so the last place is taken anew. Otherwise the
            // line below would span more than one frame.
            if (!Flies()) Press("JetPack"), last = At();
            Frames(1);
            const Vec3 waist{0, 0.9f, 0};
            // A line from the last place to this one also finds a thin wall that was crossed
            // within a single frame. It runs at the waist, clear of the ground underfoot.
            const auto wall = physics.Linecast(last + waist, At() + waist,
                                               {.mask = Layer::kGround, .ignore = &Player()});
            ASSERT_FALSE(wall) << "through " << wall->collider->object->name << " at " << At().x
                               << " " << At().y << " " << At().z;
            last = At();
        }
    }
    TakeOff(kBeach, 180);
    Look(180, 10);
    game.input.SetAxis("Vertical", 1);
    game.input.SetAxis("Boost", 1);
    Frames(30 * 25);
    const Vec3 edge = At();
    // The controls are still held, so standing still here means that the world has an edge.
    Frames(30 * 2);
    EXPECT_LT(Distance(At(), edge), 1) << "goes on beyond the sea";
    EXPECT_GT(At().y, -5);
}

TEST_F(Flying, NobodysHeadGoesIntoTheWallTheyFlyAgainst) {
    for (const float burst : {0.f, 1.f}) {
        TakeOff({82, 0, 30});
        Look(0, 10);
        game.input.SetAxis("Vertical", 1);
        game.input.SetAxis("Boost", burst);
        const Object& head = *Player().Get<Animator>()->Bone(HumanBone::Head);
        // Farther than the ray below can ever find, so that 9 remains if it never hits.
        float deepest = 9;
        for (int i = 0; i < 30 * 6; ++i) {
            Frames(1);
            // The ray starts a metre behind the player, which is before the wall even if the head
            // is already in it. The difference then becomes negative.
            const Vec3 back = At() + Vec3{0, head.Position().y - At().y, -1};
            const auto wall = game.physics.Raycast(back, {0, 0, 1}, 3,
                                                   {.mask = Layer::kGround, .ignore = &Player()});
            if (wall) deepest = std::min(deepest, wall->point.z - head.Position().z);
        }
        EXPECT_LT(deepest, 1) << "there is no wall";
        EXPECT_GT(deepest, 0.05f);
    }
}

TEST_F(Flying, IndoorsTheViewKeepsItsDistance) {
    for (const Vec3 room : {Vec3{50, 4.1f, 92}, {25, 0.35f, -97}}) {
        TakeOff(room);
        Frames(30);
        EXPECT_GT(Distance(view.object->Position(), view.FadeTransform->Position()), 1.5f)
            << room.x;
    }
}

TEST_F(Flying, WitchesHaveABroom) {
    TakeOff();
    const auto wears = [](const char* thing) { return Player().Below(thing) != nullptr; };
    EXPECT_TRUE(wears("JetPackFire"));
    // The clothes are changed in flight, and the broom has to replace the jet pack without a
    // landing.
    ASSERT_TRUE(CharacterBaseManager::Instance()->ChangeCloth(Player(), Cloth::MadoshiMajo));
    Frames(10);
    EXPECT_TRUE(Flies() && wears("Trail") && !wears("JetPackFire"));
    EXPECT_EQ(Player().Get<Animator>()->State(), "FlyWitch.Fly Start");
    Press("JetPack");
    EXPECT_TRUE(LiveUntil(8, Stands));
    Frames(5);
    EXPECT_FALSE(wears("Trail"));
}

TEST_F(Flying, WizardsNeedNothing) {
    System().ChangeSelectCharacter(0, true);
    ASSERT_TRUE(CharacterBaseManager::Instance()->ChangeCloth(Player(), Cloth::MadoshiMajo));
    TakeOff();
    Frames(10);
    EXPECT_TRUE(Flies() && !Player().Below("Trail") && !Player().Below("JetPackFire"));
    EXPECT_EQ(Player().Get<Animator>()->State(), "Fly.Fly Start");
}

TEST_F(Flying, NinjasAreFaster) {
    const auto way = [&] {
        TakeOff();
        Hold("Jump", 4);
        Look(0, 10);
        // A second to gain speed, which is not measured. No frame passes between the two holds, so
        // the flight does not slow down in between.
        Hold("Vertical", 1);
        const Vec3 from = At();
        Hold("Vertical", 2);
        return Distance(At(), from);
    };
    const float usual = way();
    ASSERT_TRUE(CharacterBaseManager::Instance()->ChangeCloth(Player(), Cloth::NinjaKunoichi));
    EXPECT_GT(way(), usual * 1.1f);
}

TEST_F(Flying, ADoubleMadeInTheAirFliesAndLandsWithItsNinja) {
    ASSERT_TRUE(CharacterBaseManager::Instance()->ChangeCloth(Player(), Cloth::NinjaKunoichi));
    TakeOff();
    Hold("Jump", 3);
    Press("Bunshin");
    const Ref<Object> other = game.world.FindTagged("Bunshin");
    ASSERT_TRUE(other);
    // The double has to rise with its ninja after it was made, not just appear at the same height.
    Hold("Jump", 2);
    EXPECT_NEAR(other->Position().y, At().y, 2);
    game.input.SetAxis("Crouch", 1);
    EXPECT_TRUE(LiveUntil(30, Stands));
    game.input.SetAxis("Crouch", 0);
    Frames(60);
    EXPECT_FALSE(other->Get<Fly>()->m_Active);
    EXPECT_NEAR(other->Position().y, At().y, 0.5f);
}

TEST_F(Flying, AFriendWhoWasLedByTheHandStaysOnTheGround) {
    Put(kStreet, 0);
    Object& mate = *System().ChangeCharacter[0];
    mate.Get<CharacterController>()->SetPosition(Player().ToWorld({0.6f, 0, 0}));
    HoldHandsIKManager::Instance()->SetHoldHands(Player(), mate);
    Frames(30);
    ASSERT_TRUE(mate.Get<CharacterAI>()->isHoldHands);
    Press("JetPack");
    Hold("Jump", 3);
    EXPECT_GT(At().y, 5);
    EXPECT_FALSE(mate.Get<CharacterAI>()->isHoldHands);
    EXPECT_NEAR(mate.Position().y, kStreet.y, 0.3f);
}

TEST_F(Flying, WhateverHappensInMidAirEndsWell) {
    // One of the moments puts somebody else in the lead, so each round starts by going back to
    // this one.
    const int first = System().m_CharaNum;
    const struct {
        const char* what;
        std::function<void()> happen;
    } kMoments[] = {
        {"a journey", [] { System().menus->WarpHome(); }},
        {"another takes the lead", [&] { System().ChangeSelectCharacter(0, true); }},
        {"other clothes",
         [] { CharacterBaseManager::Instance()->ChangeCloth(Player(), Cloth::Gym); }},
        {"a blow", [] { Player().Get<RagdollGenerater>()->RagdollON(3); }},
        {"a save", [] { SaveGameManager::Instance()->Save(0, true); }},
        {"hours pass", [] { System().menus->NextTime(); }},
        {"the engine is switched off", [&] { Press("JetPack"); }},
    };
    for (const auto& [what, happen] : kMoments) {
        SCOPED_TRACE(what);
        System().ChangeSelectCharacter(first, true);
        TakeOff();
        Hold("Jump", 4);
        happen();
        Frames(30 * 12);
        // The button switches both ways: pressed after a landing it would start the flight again.
        if (Flies()) Press("JetPack");
        EXPECT_TRUE(LiveUntil(12, Stands));
        EXPECT_EQ(FaultsIn(game, -21, 200), std::vector<std::string>{});
        const Vec3 from = At();
        Walk(1);
        if (Distance(At(), from) < 0.7f) Walk(1, -1); // stood before a wall
        EXPECT_GT(Distance(At(), from), 0.7f);
        // The first pilot, who need not be the one played by now: whoever was left in mid-air has
        // to come down as well.
        const Object& pilot = *System().ChangeCharacter[size_t(first)];
        EXPECT_LT(pilot.Position().y, 4) << "hangs in the air";
    }
}
