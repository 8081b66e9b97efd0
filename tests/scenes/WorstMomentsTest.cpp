// Fights at moments when nobody needs one.
#include "Town.h"
#include "actions/Carry.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/menus/CanvasPlayVideoAd.h"
#include "core/menus/Menus.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/Flight.h"
#include "npc/following/Following.h"
#include "npc/school/StudentManager.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/monkey/Order.h"
#include "world/water/Water.h"

namespace {

// Brings the player or others into awkward situations, lets a knockout, a fright or a fight happen
// there, and checks that ordinary play goes on. The knockout tests keep one order: set up the
// moment, Hit, let frames run, WakeUp, ExpectFree. Rounds within a test share the same town, so
// each has to leave the player free for the next. The later tests skip hours on the clock instead
// and check that no fight, fall or angry face outlasts them.
constexpr Vec3 kStreet{82, 0, -60}, kTradingCompany{-33, 0.12f, 18.6f}, kAtSea{20, -1.5f, -310};
constexpr float kSeaBed = -21, kSky = 200; // metres
constexpr float kDeadly = 1e5f;

class WorstMoments : public TownTest {
protected:
    WorstMoments() {
        SettingManager::Instance()->ChangeCharaAION = false; // the friend waits, once left
        // Character 1 comes last, because Mate is character 0 and must not be the one being
        // played.
        for (const int who : {0, 1}) System().ChangeSelectCharacter(who, true);
    }

    // Looked up at each call, since a test may change who is played. Mate stays with character 0
    // even then, so both can mean the same person for a while.
    static Object& Player() { return *System().m_Character; }
    static CharacterAI& Mate() { return *System().ChangeCharacter[0]->Get<CharacterAI>(); }

    static void Hit(Object& who, float amount, Object& by) {
        who.Get<Health>()->Damage({.amount = amount, .position = who.Position(), .attacker = &by});
    }
    // Places the player beside the seat and starts the sitting directly, without a button. The
    // seat has to be set before the ability starts. Running out of the 200 frames is not reported
    // here; the caller notices when what it waits for does not come.
    void SitDown(const char* place) {
        Object& seat = *game.world.Find(place);
        Put(seat.Position() + Vec3{0, 0, 0.5f}, 0);
        Sit& sit = *Player().Get<Sit>();
        sit.SetSitObject(seat.GetBelow<SitObject>());
        sit.StartAbility();
        for (int i = 0; i < 200 && !sit.isSat; ++i) Frames(1);
    }
    void Board(Vec3 stand) {
        Put(stand, -90);
        // Presses again and again, because a ride's seat may not be within reach at once. It stops
        // as soon as sitting is active, so that a further press does not act on the ride.
        for (int i = 0; i < 1200 && !Player().Get<Sit>()->m_Active; ++i) Press("Action");
        Frames(60);
    }
    // Clears whatever the last round left of the friend: switched off, in class, or busy with
    // somebody. Only then is the liking for the current player set, which is stored by that
    // player's ID.
    void MeetMate() {
        constexpr short kFond = 100;
        Put(kStreet, 0);
        Mate().object->SetActive(true);
        LeaveWork(Mate()); // class has begun
        Mate().ResetAim();
        Mate().m_CharacterStatus->Likability[size_t(System().m_CharacterStatus->ID)] = kFond;
        // The first pass always runs, since Talk may be on offer for another reason before the
        // friend stands there. Later passes set the friend in front again in case it has moved,
        // for 60 frames at most.
        for (int i = 0; i < 30 && (i == 0 || !System().controls->IsAvailable("Talk")); ++i) {
            Mate().object->Get<CharacterController>()->SetPosition(Player().ToWorld({0, 0, 1.1f}));
            Frames(2);
        }
    }
    void Talk(const char* tile) {
        MeetMate();
        Press("Talk");
        Click(tile);
        Frames(20);
    }
    void ExpectOrder() const {
        // Compared with an empty list rather than counted, so that a failure prints the faults
        // themselves.
        EXPECT_EQ(FaultsIn(game, kSeaBed, kSky), std::vector<std::string>{});
    }
    void WakeUp() {
        const auto& window = *CanvasPlayVideoAd::Instance();
        // Waits for the window that offers to wake up. If another one, such as a shop or a talk,
        // is still open after 30 frames, a single Back is sent to it, as a player would do.
        for (int i = 0; i < 200 && !window.IsOpen(); ++i) {
            if (i == 30 && game.layers.IsWindowOpen())
                game.layers.Push(ui::Key::Back, ui::Device::Keyboard);
            Frames(1);
        }
        Click("down.wake");
        Frames(100);
    }
    void ExpectFree() {
        EXPECT_FALSE(game.layers.IsWindowOpen());
        EXPECT_TRUE(System().controls->AreGiven());
        ExpectOrder();
        // Flags alone do not prove that the player is free: it must also get more than a metre
        // away by walking. The place where it wakes therefore needs some room.
        const Vec3 from = Player().Position();
        Walk(1);
        EXPECT_GT(Distance(Player().Position(), from), 1);
    }
};

TEST_F(WorstMoments, WhereverThePlayerIsKnockedOutItGoesOn) {
    const struct {
        const char* what;
        std::function<void()> begin;
    } kMoments[] = {
        {"over a parfait",
         [&] {
             for (auto* mind :
                  game.world.FindAll<CharacterAI>())        // the waiter has run from the last
                 if (mind->GetAttacker()) mind->ResetAim(); // blow, maybe across the town
             // Set in each round, so that the order can be paid for however much was spent before.
             System().m_CharacterStatus->Money = 9000;
             SitDown("cafe_in.1");
             for (int i = 0; i < 100 && !CanClick("Cafe_Itigo"); ++i) Frames(1);
             Click("Cafe_Itigo");
             Press("Action");
             Frames(30);
         }},
        {"under water",
         [&] {
             Put(kAtSea, 0);
             Frames(60);
             Press("Dive");
             Frames(30);
         }},
        {"on the wheel",
         [&] {
             Board({-140, 8.04f, -118.5f});
         }},
        {"in the coaster",
         [&] {
             Board({-197, 9.2f, -46});
         }},
        {"carrying a friend",
         [&] {
             Talk("talk.Carry");
             // Makes sure the moment really came about; otherwise the blow would merely hit
             // somebody standing in the street.
             EXPECT_TRUE(Player().Get<Carry>()->m_Active);
         }},
        {"hand in hand",
         [&] {
             Talk("talk.HoldHands");
             EXPECT_TRUE(Mate().isHoldHands);
         }},
        {"in a hug", [&] { Talk("talk.Hug"); }},
        {"in a talk",
         [&] {
             MeetMate();
             Press("Talk");
         }},
        {"in a shop",
         [&] {
             Put(kTradingCompany, 0);
             Press("Buy");
         }},
        {"on a journey",
         [&] {
             Put(kStreet, 0);
             System().menus->WarpHome();
         }},
    };
    // Each moment is played twice in a row, first with FunnyMode off, then on. Round 5, for
    // example, is moment 2, on the wheel, with it on.
    for (size_t i = 0; i < 2 * std::size(kMoments); ++i) {
        const auto& [what, begin] = kMoments[i / 2];
        SCOPED_TRACE(what);
        SettingManager::Instance()->FunnyMode = i % 2; // falls asleep on a futon
        begin();
        Hit(Player(), kDeadly, *Mate().object);
        Frames(30);
        // Checked while the player still lies there, and once more in ExpectFree after it has
        // woken.
        ExpectOrder();
        WakeUp();
        ExpectFree();
        EXPECT_FALSE(Mate().isHoldHands);
    }
}

TEST_F(WorstMoments, WhereWeaponsAreToysTheDefeatedSleepOnFirmGround) {
    constexpr Vec3 kCar{30.35f, 0, -80.39f};
    const struct {
        const char* what;
        Vec3 at;
        // Does nothing by default, for cases in which the place alone makes the moment.
        std::function<void()> begin = [] {};
    } kCases[] = {
        {"high over the street", kStreet + Vec3{0, 40, 0}},
        {"far out at sea", {20, -1.5f, -400}},
        {"on a fishing boat", {214, 0, -294}},
        {"on the stairs", {37, 2.5f, 92}},
        {"on the school's roof", {60, 10.8f, 95}},
        {"on top of a wall", {31.2f, 3.4f, -96}},
        {"at the wheel of a car", kCar + Vec3{1.4f, 0.1f, 0}, [&] { Press("Action"), Frames(60); }},
        {"on the big wheel", {}, [&] {
             Board({-140, 8.04f, -118.5f});
         }}};
    SettingManager::Instance()->FunnyMode = true;
    for (const auto& [what, at, begin] : kCases) {
        SCOPED_TRACE(what);
        // A zero position means that begin itself brings the player there, as on the big wheel.
        if (at != Vec3{}) Player().Get<CharacterController>()->SetPosition(at);
        begin();
        // Without a begin, no frame passes between placing and hitting, so the player is struck 40
        // metres up before it can fall.
        Hit(Player(), kDeadly, *Mate().object);
        Frames(60);
        const Object* futon = game.world.Find("Obj_Futon1(Clone)");
        // Has to stop the test, because the futon is used right below.
        ASSERT_TRUE(futon);
        EXPECT_LT(Distance(Player().Position(), futon->Position()), 0.7f);
        // The middle and two opposite corners, half a metre to the side and one metre along. A
        // futon that sticks out over the top of a wall has its middle on firm ground but not its
        // corners.
        for (const Vec3 part : {Vec3{}, Vec3{0.5f, 0, 1}, Vec3{-0.5f, 0, -1}}) {
            const Vec3 corner = futon->ToWorld(part);
            // The ray starts a little above the futon and ignores it, so it finds what lies
            // beneath. It reaches 9 metres down, so a corner in the air still finds ground and
            // then fails by its height.
            const auto ground = game.physics.Raycast(corner + Vec3{0, 0.3f, 0}, {0, -1, 0}, 9,
                                                     {.mask = Layer::kGround, .ignore = futon});
            ASSERT_TRUE(ground);
            EXPECT_NEAR(ground->point.y, corner.y, 0.1f);
            // Ground that belongs to a rigid body, such as a vehicle, may move away with the
            // sleeper on it.
            EXPECT_FALSE(ground->collider->object->GetAbove<RigidBody>()) << "sets off with it";
            EXPECT_FALSE(Water::At(ground->point));
        }
        WakeUp();
        ExpectFree();
        // It must be gone before the next round, which looks for its own futon by the same name.
        EXPECT_FALSE(game.world.Find("Obj_Futon1(Clone)"));
    }
}

TEST_F(WorstMoments, WhoeverThePlayerBecomesHasNoFightOfItsOwn) {
    const std::pair<const char*, std::function<void()>> kMoments[] = {
        {"attacks the player", [&] { AttackStart(Mate(), Player()); }},
        {"runs away", [&] { RunawayStart(Mate()); }},
        {"lies there", [&] { Hit(*Mate().object, kDeadly, Player()); }}};
    const int self = System().m_CharaNum;
    for (const auto& [what, begin] : kMoments) {
        SCOPED_TRACE(what);
        MeetMate();
        begin();
        Frames(30);
        // From here on Player and Mate are the same person, so the checks below concern the one
        // who was fighting, fleeing or lying there.
        System().menus->ChangeCharacter(0);
        Frames(30);
        // Only somebody taken over while knocked out has to be woken; the other two moments go
        // straight on.
        if (!Player().Get<Health>()->IsAlive()) WakeUp();
        ExpectFree();
        EXPECT_FALSE(IsInterrupted(*Player().Get<CharacterAI>()));
        // Going back gives the friend its own mind again, which must not take up the old fight. It
        // also restores the player for the next round.
        System().menus->ChangeCharacter(self);
        Frames(30);
        EXPECT_FALSE(Mate().isAttacker()) << "goes on with it";
    }
}

TEST_F(WorstMoments, AFriendWhoRunsAwayComesWhenCalled) {
    MeetMate();
    RunawayStart(Mate());
    // Far from the friend, so that the call has to reach somebody who is both out of sight and
    // fleeing.
    Put(kStreet + Vec3{0, 0, 100}, 0);
    EXPECT_TRUE(StudentManager::Instance()->CallFriend(*Mate().m_CharacterStatus));
    EXPECT_EQ(Mate().isMoveMode, MoveMode::Defend);
}

TEST_F(WorstMoments, NobodyFightsOrLiesThereAllNight) {
    game.JumpTo("Mon 14:20");
    Live(30, 0.1f);
    std::vector<Ref<Object>> pupils;
    for (Object* pupil : StudentManager::Instance()->Pupils())
        if (pupils.size() < 6 && pupil->Get<Sit>()->isSat) pupils.emplace_back(pupil);
    ASSERT_EQ(pupils.size(), 6u);
    // Pupils 1, 3 and 5 are knocked out, while 0, 2 and 4 are only hurt. Pupil 0 is then set on
    // the player as well, so the night begins with several kinds of trouble.
    for (size_t i = 0; i < pupils.size(); ++i) Hit(*pupils[i], i % 2 ? kDeadly : 10, Player());
    AttackStart(*pupils[0]->Get<CharacterAI>(), Player());
    Live(2);
    System().clock->JumpBy(*game.clock.Until("Tue 08:40"));
    Live(30, 0.1f);
    for (const Ref<Object>& pupil : pupils)
        EXPECT_TRUE(pupil->Get<Health>()->IsAlive() && pupil->Get<Sit>()->isSat) << pupil->name;
}

TEST_F(WorstMoments, NobodyLooksAngryOnceHoursWereSkipped) {
    MeetMate();
    const CharacterStatus& face = *Mate().m_CharacterStatus;
    // Taken before the quarrel, so the test needs no fixed value for a calm face.
    const float calm = face.ShapeWeight(ShapeKey::EyeBrowAnger);
    AttackStart(Mate(), Player());
    Frames(2);
    // Anger has to show first, or the checks after the skipped night would pass without proving
    // anything.
    ASSERT_TRUE(Mate().m_ParticleAnger);
    ASSERT_GT(face.ShapeWeight(ShapeKey::EyeBrowAnger), calm);
    System().clock->JumpBy(*game.clock.Until("Tue 08:40"));
    Frames(2);
    EXPECT_FALSE(Mate().m_ParticleAnger);
    EXPECT_EQ(face.ShapeWeight(ShapeKey::EyeBrowAnger), calm);
}

TEST_F(WorstMoments, WhoeverToppledBeforeHoursWereSkippedIsInClass) {
    game.JumpTo("Mon 17:00");
    Put(kStreet, 0);
    CharacterAI& pupil = *StudentManager::Instance()->Pupils()[0]->Get<CharacterAI>();
    pupil.MoveWithNavMesh(kStreet + Vec3{0, 0, 2});
    // Toppled while on its way somewhere, with only one frame before the night is skipped, so both
    // the walk and the fall are unfinished when the clock jumps.
    pupil.m_RagdollGenerater->RagdollON(3);
    Frames(1);
    System().clock->JumpBy(*game.clock.Until("Tue 08:40"));
    Live(5, 0.1f);
    EXPECT_TRUE(pupil.m_Sit->isSat);
}

} // namespace
