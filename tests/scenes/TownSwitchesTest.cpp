// Every switch of the town, walked up to and pressed.
#include "Town.h"
#include "actions/EatTrigger.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/combat/ImpulseCollider.h"
#include "characters/RagdollGenerater.h"
#include "core/camera/Cameras.h"
#include "core/controls/ActionPrompts.h"
#include "core/messages/Messages.h"
#include "core/music/Music.h"
#include "core/places/TownMap.h"
#include "core/trophies/TrophyManager.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/CharacterAI.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/shops/Meals.h"
#include "world/SchoolItagakiManager.h"
#include "world/movers/AnimeRotate.h"
#include "world/switches/DanroActionTrigger.h"
#include "world/switches/SwitchSelectTrigger.h"

namespace {

// Gives the tests the switches by name and a way to use them as a player would. It also notes the
// number of logged warnings at the start, so a test fails if a switch works but logs a warning on
// the way.
class TownSwitches : public TownTest {
protected:
    ~TownSwitches() override { EXPECT_EQ(LogTotal().warnings, warnings); }

    // Finds sleeping objects too, which the tests need to ask whether something has been switched
    // off. Where absence is the question they call World's Find instead, because this one follows
    // the result.
    Object& Find(std::string_view name) const { return *Ref(game.world.Find(name, Among::All)); }
    // Hides the fixture's own Put and starts 0.1 higher, so the feet do not begin in the floor: a
    // height of 60.4 becomes 60.5.
    void Put(Vec3 at, float yaw) { TownTest::Put(at + Vec3{0, 0.1f, 0}, yaw); }
    // Stands on the switch's own spot with its yaw, so these objects have to be placed where a
    // player would stand. The prompt is checked before the press. After an answer two frames pass,
    // in which the next question can open. Without answers, a question that opens is left open for
    // the caller.
    void Use(std::string_view name, std::initializer_list<const char*> answers = {}) {
        Put(Find(name).Position(), Find(name).Angles().y);
        EXPECT_NE(System().prompts->Label(), "") << name;
        Press("Action");
        for (const char* answer : answers) Click(answer), Frames(2);
    }
    // True if 2.5 of walking leads more than 3 away from the start. A barrier stops the player
    // short of that, and one who is thrown back fails as well.
    bool GetsThrough(Vec3 from, float yaw) {
        Put(from, yaw);
        Walk(2.5f);
        return Distance(player.Position(), from) > 3;
    }
    BGM_MainID Tune() const { return System().music->Sound_BGM_MainID; }

    Object& player = *System().m_Character;
    // Read when the fixture is built, after TownTest's own constructor, so warnings from loading
    // the town are not held against the test.
    const int warnings = LogTotal().warnings;
};

TEST_F(TownSwitches, FeastsArePutUpAndLeaveTheWaysFree) {
    Use("Park lights", {"answer1", "answer1"});
    Frames(40);
    EXPECT_GT(game.visibility.environment.night, 0.9f);
    EXPECT_EQ(Tune(), BGM_MainID::Xmas1);
    Use("Avenue lights", {"answer1"});
    // Lighting the avenue has to take the park's decoration away, as only one feast is up at a
    // time.
    EXPECT_FALSE(game.world.Find("NakayoshiPark(Clone)"));
    // Held weakly, so that the test does not keep the mesh alive itself. That way expired()
    // further down proves that taking the lights off frees it.
    const std::weak_ptr mesh = Find("SchoolAvenue(Clone)").Get<MeshRenderer>()->Mesh();
    // The lock lasts for this line only. The reference stays good as long as the decoration owns
    // the mesh, so it must not be used after "answer2".
    const MeshData& lamps = *mesh.lock();
    bool areTreesLit = false;
    // One corner below x 74 is enough to tell that the lamps reach as far as the trees.
    for (size_t i = 0; i < lamps.VertexCount(); ++i) areTreesLit |= lamps.VertexAt(i).pos.x < 74;
    EXPECT_TRUE(areTreesLit);
    Use("Avenue lights", {"answer2"});
    EXPECT_TRUE(mesh.expired());

    Use("New Year");
    EXPECT_TRUE(game.world.Find("Syogatsu(Clone)"));
    // Walks up to the offering box with the New Year's things in place. Had they blocked the way,
    // its prompt would not show.
    Put({-11.6f, 3.9f, -195}, -90);
    Walk(10);
    EXPECT_EQ(System().prompts->Label(), "賽銭を入れる");

    SettingManager::Instance()->HideUIFlag = true;
    Frames(1);
    EXPECT_FALSE(Find("New Year").Parent()->Child("Mark")->IsActive());
}

TEST_F(TownSwitches, RidesRunFasterOrStandStill) {
    const Animator& carousel = *Find("Scene/Carousel").Get<Animator>();
    // The rows build on each other, as the speed is carried from one to the next. It moves through
    // 0, 1, 5 and 10: twice faster ends at 10, four times slower goes by 5 and 1 to 0 and stays
    // there, and one faster leads back to 1.
    for (const auto& [answer, speed] : {std::pair{"answer1", 5.f},
                                        {"answer1", 10.f},
                                        {"answer2", 5.f},
                                        {"answer2", 1.f},
                                        {"answer2", 0.f},
                                        {"answer2", 0.f},
                                        {"answer1", 1.f}}) {
        Use("Speed switch[3]", {answer});
        EXPECT_EQ(carousel.Speed, speed);
    }
    Use("Speed switch[3]");
    ui::Widget& faster = *game.layers.Find("answer1");
    // Held, the button climbs to 100 within 90 frames. The second round lets go and checks that
    // the speed then stays.
    for (const bool isHeld : {true, false}) {
        faster.isHeld = isHeld;
        Frames(90);
        EXPECT_EQ(carousel.Speed, 100);
    }
    Click("answer2");
    Frames(2);
    // From 100 a single click takes off 5, unlike the uneven steps near standstill.
    EXPECT_EQ(carousel.Speed, 95);
    for (const char* other : {"Speed switch[0]", "Speed switch[1]"}) Use(other, {"answer1"});
    EXPECT_EQ(Find("Scene/BigWheel").Get<Animator>()->Speed, 5);
}

TEST_F(TownSwitches, TheHideoutIsCrossedByItsTwoSwitches) {
    const Vec3 beforeCorridor{286, 60.4f, 522}, beforeBoss{273, 60.4f, 523};
    SettingManager::Instance()->EnemyOFF = true;
    Put(Find("Hideout entrance").Position(), 90);
    // Without the trophy there is no prompt, only a message that it is shut. Winning it a few
    // lines on is what opens the entrance.
    EXPECT_EQ(System().prompts->Label(), "") << "the boss on the tower still stands";
    EXPECT_EQ(System().messages->messtr.back(), Localize::FindKey("hideout.shut"));
    TrophyManager::Instance()->MissionClear(Trophy::ID::Event_Momogumi);
    Use("Hideout entrance", {"answer1"});
    Frames(10);
    EXPECT_LT(Distance(player.Position(), {290, 60.4f, 522}), 1);
    EXPECT_EQ(Tune(), BGM_MainID::MomogumiInside);
    // Tried with the lasers on first. Without this, getting through after the switch would prove
    // nothing.
    EXPECT_FALSE(GetsThrough(beforeCorridor, -90));
    Object& boy = *System().ChangeCharacter[0];
    // The companion is set close by the player, so that his stopping is due to the lasers and not
    // to a long way behind.
    boy.Get<CharacterController>()->SetPosition(player.ToWorld({0, 0, 0.1f}));
    Put(beforeCorridor + Vec3{2, 0, 0}, -90);
    EXPECT_TRUE(boy.Get<CharacterAI>()->WalkStop) << "waits before the lasers";
    Use("Laser switch 1");
    EXPECT_FALSE(boy.Get<CharacterAI>()->WalkStop);
    EXPECT_TRUE(GetsThrough(beforeCorridor, -90));
    // The two barriers are independent: the first switch must leave the second one shut.
    EXPECT_FALSE(GetsThrough(beforeBoss, 0));
    Use("Laser switch 2");
    EXPECT_TRUE(GetsThrough(beforeBoss, 0));

    Use("Hideout exit 2");
    Frames(30);
    EXPECT_LT(Distance(player.Position(), {299.81f, 48.5f, 510.95f}), 0.3f);
    EXPECT_EQ(Tune(), BGM_MainID::main_Morning);
    Use("Roof entrance", {"answer1"});
    Frames(10);
    EXPECT_FALSE(GetsThrough(beforeCorridor, -90)) << "each visit begins with the lasers on";
    Use("Laser switch 1");
    EXPECT_TRUE(GetsThrough(beforeCorridor, -90));
    EXPECT_FALSE(GetsThrough(beforeBoss, 0));
    Use("Hideout exit 1");
    EXPECT_LT(Distance(player.Position(), {291.04f, 27.3f, 503.45f}), 0.3f);
}

TEST_F(TownSwitches, FiresAreLitAndPutOut) {
    // True only while the fire object exists and still emits. A fire that has been cleared away
    // leaves an empty Ref and counts as out.
    const auto burns = [&](const char* name) {
        const Ref<Object> fire = Find(name).Get<DanroActionTrigger>()->Fire;
        return fire && fire->Get<ParticleSystem>()->IsPlaying();
    };
    EXPECT_TRUE(burns("Hotel fireplace switch"));
    Use("Hotel fireplace switch", {"answer2"});
    EXPECT_EQ(System().prompts->Label(), "");
    Use("Palace fireplace switch", {"answer1"});
    Use("Farm stove switch");
    // The second press puts out what the first one lit, so the stove is cold here.
    Press("Action");
    EXPECT_FALSE(burns("Farm stove switch"));
    Press("Action"); // while the last flames are still there
    // Long enough for the old flames to die away. Clearing them up must not take the new fire with
    // them.
    Frames(60);
    EXPECT_TRUE(burns("Farm stove switch"));
    EXPECT_TRUE(burns("Palace fireplace switch"));
    // After this time the hotel's fire has to be gone altogether, not merely have stopped.
    EXPECT_FALSE(Find("Hotel fireplace switch").GetBelow<ParticleSystem>());
}

TEST_F(TownSwitches, BallsStayAboveTheGroundAndDoNotPileUp) {
    // Searches afresh at each call, since balls vanish as time goes on and a kept list would point
    // at ones that are gone.
    const auto dropped = [&] {
        std::vector<RigidBody*> all = game.world.FindAll<RigidBody>();
        std::erase_if(all, [](auto* one) { return !one->object->name.starts_with("BoundBomb"); });
        return all;
    };
    Use("Ball switch");
    Use("Dispenser switch");
    EXPECT_EQ(dropped().size(), 2u);
    // The player still stands at the dispenser, so these presses ask for 40 more. The number has
    // to stop at kMostBalls.
    for (int i = 0; i < 40; ++i) Press("Action");
    Frames(600);
    EXPECT_EQ(dropped().size(), SwitchSelectTrigger::kMostBalls);
    for (const RigidBody* ball : dropped()) EXPECT_GT(ball->Position().y, 0.1f);
    // Dropped balls do not stay for good: by now the last of them has to be gone as well.
    Frames(800);
    EXPECT_TRUE(dropped().empty());

    const Object& bouncers = Find("Bouncy balls");
    for (const RigidBody* ball : bouncers.GetAllBelow<RigidBody>()) {
        EXPECT_LT(Distance(ball->Position(), bouncers.Position()), 8);
        // Height and speed are added because a bouncing ball has much of one when it has little of
        // the other. At 0.2 up with a speed of 3 it passes, at 0.2 and at rest it fails.
        EXPECT_GT(ball->Position().y + Length(ball->Velocity()), 1) << "it lies still";
    }
    EXPECT_TRUE(bouncers.IsActive());
    Use("Ball switch");
    EXPECT_FALSE(bouncers.IsActive());
}

TEST_F(TownSwitches, TheSwingShipGoesRightRoundAndComesBack) {
    Object& swing = *Find("Scene/SwingShip").Below("Swing");
    // Runs the game for 240 frames itself and returns the greatest turn to either side. Calling it
    // costs that time, which one line below uses for waiting alone.
    const auto widest = [&] {
        float most = 0;
        for (int i = 0; i < 240; ++i, Frames(1))
            most = std::max(most, std::abs(swing.Get<AnimeRotate>()->Kaiten));
        return most;
    };
    Use("Swing switch", {"answer3"});
    // More than 300 means that it goes over the top and does not just swing high.
    EXPECT_GT(widest(), 300);
    Use("Swing switch", {"answer4"});
    // Stands in the ship's way while it runs. The player must be knocked down within 70 frames and
    // be up again 300 later, though the ship is still moving.
    Put(Find("Scene/SwingShip").Position() + Vec3{0, 0.16f, 0}, 0);
    Frames(70);
    EXPECT_TRUE(player.Get<RagdollGenerater>()->isRagDoll);
    Frames(300);
    EXPECT_FALSE(player.Get<RagdollGenerater>()->isRagDoll) << "it hits again whoever gets up";
    Use("Swing switch", {"answer2"});
    EXPECT_FALSE(swing.GetBelow<ImpulseCollider>());
    // The result is dropped on purpose: the swing needs this while to calm down from the wider
    // turn before its 60 can be measured.
    widest();
    EXPECT_NEAR(widest(), 60, 1);
}

TEST_F(TownSwitches, ThePalaceDinnerIsEatenWhereOneSits) {
    const auto courses = [&] {
        return std::ranges::count_if(game.world.FindAll<EatTrigger>(), [](const EatTrigger* dish) {
            return IsIn("Palace", dish->object->Position());
        });
    };
    // The palace may have dishes of its own, so the dinner is judged by the difference: 24 more
    // after the first ring, none after the second.
    const auto before = courses();
    Use("Dinner bell");
    Frames(20);
    EXPECT_EQ(courses(), before + 24);
    for (const Vec3 chair : {Vec3{-16.8f, 62.5f, 1087.45f}, {3.2f, 62.5f, 1090.55f}}) {
        SitObject& seat = SeatNearest(chair);
        Put(seat.object->Position(), seat.object->Angles().y);
        auto& sit = *player.Get<Sit>();
        // Starts the sitting directly, so the meal is the only thing the button has to do here. It
        // must be there after sitting down and gone after one press.
        sit.SetSitObject(&seat);
        sit.StartAbility();
        Frames(90);
        EXPECT_TRUE(HasMeal(*System().m_CharacterStatus));
        Press("Action");
        Frames(60);
        EXPECT_FALSE(HasMeal(*System().m_CharacterStatus));
        // Gets up before the next round, since the same ability is used for the second chair.
        sit.StopAbility(true);
        Frames(20);
    }
    Use("Dinner bell");
    Frames(5);
    EXPECT_EQ(courses(), before);
}

TEST_F(TownSwitches, CurtainDinnerAndChalkAreWhereTheyBelong) {
    Use("Curtain switch");
    Frames(70);
    const auto cloth = [&](const char* name) {
        return Find(name).Get<MeshRenderer>()->WorldBounds();
    };
    // The left cloth lies at the higher x. Its lower edge may not be beyond the right one's upper
    // edge, so 3.0 against 3.1 overlaps and 3.2 against 3.1 leaves a gap.
    EXPECT_LE(cloth("CurtainL").lo.x, cloth("CurtainR").hi.x) << "a gap";

    Use("Dinner bell");
    Frames(20);
    for (const auto& stretch : Find("Dinner").Children()) {
        // Looks from 1 above the dishes to 1 below them for the table top, which must then lie
        // within 0.02 of their height. Dishes that float or sink in would both show.
        const auto table = game.physics.Raycast(stretch->Position() + Vec3{0, 1, 0}, {0, -1, 0}, 2,
                                                {.mask = Layer::kGround});
        ASSERT_TRUE(table);
        EXPECT_NEAR(table->point.y, stretch->Position().y, 0.02f);
    }
    Use("Dinner bell");
    EXPECT_FALSE(game.world.Find("Dinner"));

    SchoolItagakiManager& boards = *SchoolItagakiManager::Instance();
    // Clears one subject only, which is why a piece of another is checked as still there.
    boards.ResetEigo();
    EXPECT_FALSE(Find("Itagaki_Eigo_3").IsActive());
    EXPECT_TRUE(Find("Itagaki_Kokugo_1").IsActive());
    boards.ResetAll();
    Object& piece = Find("Itagaki_Sugaku_2");
    // Has to come after ResetAll, which would hide it again. The one mesh counted below is then
    // this piece, and proves that the rest are off.
    piece.SetActive(true);
    // Moves the holder two levels above the piece to the sixth board position, and the piece has
    // to come along to the right spot on the wall.
    piece.Parent()->Parent()->SetLocalPosition(boards.ItagakiPos[5]->LocalPosition());
    EXPECT_EQ(Find("Blackboards").GetAllBelow<MeshRenderer>().size(), 1u);
    EXPECT_LT(Distance(piece.Position(), {104.4f, 8.9f, 92.9f}), 0.05f);
}

} // namespace
