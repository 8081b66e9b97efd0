// From home to the castle by motorbike, with a gamepad, as somebody rides who knows the way.
#include "Town.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/People.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Projectile.h"
#include "math/Numbers.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "props/Props.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/bikes/RideBike.h"

namespace {

constexpr Vec3 kStreet{28, 0, -75}, kCastle{-306, 27.6f, 514}; // before the bridge

class BikeJourney : public TownTest {
protected:
    // The members below are set up before this body runs, so the bike already stands at kStreet
    // when the player is put a metre beside it, facing the same way.
    BikeJourney() { Put(kStreet + Vec3{0, 0, 1}, 90); }

    // Where the way leads so many metres further on.
    Vec3 Ahead(Vec3 goal, float metres) const {
        // Walks along the path leg by leg and uses up the metres. With 10 m to go and legs of 4
        // and 12 m, the first leg leaves 6 m, so the result lies halfway along the second. A path
        // that ends sooner, or has no corners, gives the goal itself.
        Vec3 last = bike->Position();
        for (const Vec3 corner : game.navigation.PathBetween(last, goal).corners) {
            const float step = Distance(last, corner);
            if (step >= metres) return last + (corner - last) * (metres / step);
            metres -= step;
            last = corner;
        }
        return goal;
    }
    // Signed degrees from the bike's nose to the place, measured in the bike's own space: 0 is
    // straight ahead, positive is to the right. Height plays no part.
    float AngleTo(Vec3 place) const {
        const Vec3 way = bike->ToLocal(place);
        return std::atan2(way.x, way.z) * 180 / kPi;
    }
    // Must be called anew before each frame, because it looks at two points that move along with
    // the bike. The near one steers, and the far one slows the bike before a bend begins. At 36
    // km/h, which is 10 m/s, they lie 7 m and 30 m ahead.
    void Steer(Vec3 goal) {
        const float metresASecond = control->speed / 3.6f;
        const float near = AngleTo(Ahead(goal, 2.5f + metresASecond * 0.45f)),
                    far = AngleTo(Ahead(goal, 10 + metresASecond * 2));
        // The sharper of the two angles sets the speed in km/h: 20 degrees allow 34. From about 39
        // degrees on the floor of 9 holds, so that the bike still rolls round a hairpin instead of
        // stopping.
        const float wanted = std::max(60 - 1.3f * std::max(std::abs(near), std::abs(far)), 9.f);
        game.input.Turn("Pad Left Stick X", std::clamp(near / 25, -1.f, 1.f));
        // Both triggers are set on each call, so one pulled in the last frame is let go again.
        // Between the wanted speed and 8 km/h above it neither is pulled, which keeps gas and
        // brake from alternating.
        game.input.Turn("Pad RT", control->speed < wanted);
        game.input.Turn("Pad LT", control->speed > wanted + 8);
    }

    // Holds the button for two frames and leaves it released for two, so that the game sees both
    // changes. The parameter hides the bike's control of the same name.
    void Tap(const char* control) {
        for (const float position : {1.f, 0.f}) {
            game.input.Turn(control, position);
            Frames(2);
        }
    }

    Ref<Object> bike = AddProp(game.world.Add("Vehicles"), "Scene/Motorbike", kStreet, 90);
    // Read from the bike, so it has to stay declared below it.
    Ref<BikeControl> control = *bike->Get<BikeControl>();
};

TEST_F(BikeJourney, FromHomeToTheCastle) {
    Tap("Pad X");
    const auto& rider = *System().m_Character->Get<RideBike>();
    float seconds = 0;
    // Counts game time in thirtieths of a second. The limit of 120 ends the ride of somebody who
    // is stuck, and the check after the loop then fails.
    for (; Distance(bike->Position(), kCastle) > 8 && seconds < 120; seconds += 1 / 30.f) {
        Steer(kCastle);
        Frames(1);
        const Vec3 at = bike->Position();
        // An upward share of 0.4 allows a lean of about 66 degrees, so deep curves pass and a fall
        // does not.
        ASSERT_GT(bike->Up().y, 0.4f) << "at " << at.x << " " << at.z;
        ASSERT_TRUE(rider.m_Active) << "at " << at.x << " " << at.z;
    }
    EXPECT_LT(seconds, 100);
    game.input.Turn("Pad RT", 0);
    for (int i = 0; i < 90 && control->speed > 3; ++i) Frames(1);
    Tap("Pad X");
    Frames(30);
    EXPECT_FALSE(rider.m_Active);
    EXPECT_LT(Distance(System().m_Character->Position(), bike->Position()), 2);
}

// Action is pressed once for the player, who takes the saddle. The friend, who has been told to
// follow, has to find the seat behind through the bike's SitObject without any input.
TEST_F(BikeJourney, AFriendSitsBehind) {
    Object& mate = *System().ChangeCharacter[0];
    mate.SetActive(true);
    mate.Get<CharacterController>()->SetPosition(kStreet + Vec3{-1, 0, 1});
    DefendStart(*mate.Get<CharacterAI>(), *System().m_Character, true);
    Frames(30);
    Press("Action");
    Frames(90);
    const Sit& sit = *mate.Get<Sit>();
    ASSERT_EQ(sit.m_SitObject.Get(), bike->Get<SitObject>());
    game.input.SetAxis("Gas", 1);
    Frames(40);
    game.input.SetAxis("Gas", 0);
    // After 40 frames of gas the two must still be within a metre of each other, so the friend
    // rides along and is not left on the street.
    EXPECT_LT(Distance(mate.Position(), System().m_Character->Position()), 1);
    Frames(60);
    Press("Action");
    Frames(120);
    EXPECT_FALSE(sit.m_Active);
    EXPECT_LT(mate.Position().y, 0.2f);
}

TEST_F(BikeJourney, TheSeaEndsIt) {
    const Vec3 beach{20, -1, -252};
    // The bike has to leave the street before the player is put beside it, or Action would find
    // nothing to ride at the beach.
    bike->SetPose(beach, Turned({0, 180, 0}));
    Put(beach + Vec3{1, 0, 0}, 180);
    Press("Action");
    Frames(20);
    const auto& rider = *System().m_Character->Get<RideBike>();
    ASSERT_TRUE(rider.m_Active);
    game.input.SetAxis("Gas", 1);
    // Stops as soon as the sea has thrown the rider off, and after 300 frames at the latest.
    for (int i = 0; i < 300 && rider.m_Active; ++i) Frames(1);
    game.input.SetAxis("Gas", 0);
    EXPECT_FALSE(rider.m_Active);
    EXPECT_TRUE(control->BrokenFlag);
    Frames(90);
    EXPECT_GT(System().m_Character->Position().y, -4);
    Press("Action");
    Frames(10);
    EXPECT_FALSE(rider.m_Active) << "nobody rides a wreck";
}

TEST_F(BikeJourney, TheElectricOneBlowsBubblesThatFindAFoe) {
    Object& foe =
        AddCharacter(game.world.Add("Guests"), "TeddyBearSS_Evil", kStreet + Vec3{12, 0, 2}, -90);
    foe.tag = "Enemy";
    // Without its mind the foe stays 12 m ahead in the line of fire, so a miss cannot be put down
    // to its walking away.
    foe.Get<CharacterAI>()->SetEnabled(false);
    const Health& health = *foe.Get<Health>();
    // From here on the fixture's bike and control must not be used, as the other bike takes their
    // place on the same spot.
    bike->Destroy();
    AddProp(game.world.Add("Vehicles"), "Car/Motorbike3 Original2", kStreet, 90);
    Frames(2);
    Press("Action");
    Frames(20);
    Press("AttackCar");
    const Projectile* bubble = game.world.FindFirst<Projectile>();
    ASSERT_TRUE(bubble);
    const Vec3 from = bubble->object->Position();
    Frames(5);
    // The bike faces along x, so more than a metre gained in x within five frames means that the
    // bubble flies forwards.
    EXPECT_GT(bubble->object->Position().x, from.x + 1) << "ahead";
    Frames(30);
    EXPECT_LT(health.m_CurrentHealth, health.m_MaxHealth);
}

TEST_F(BikeJourney, GettingOnAndOffWorksAnywhereSlow) {
    Object& player = *System().m_Character;
    auto& ride = *player.Get<RideBike>();
    Random& random = game.random;
    // The header counts nothing up. A random place without walkable ground within 6 m is skipped,
    // and tries grows in the trace below, so 300 real attempts are made.
    for (int tries = 0; tries < 300;) {
        const Vec3 somewhere{random.Range(-250.f, 460.f), random.Range(0.f, 12.f),
                             random.Range(-250.f, 340.f)};
        const auto ground = game.navigation.Nearest(somewhere, 6);
        if (!ground) continue;
        SCOPED_TRACE(TextOf(ground->x) + ", " + TextOf(ground->y) + ", " + TextOf(ground->z) +
                     " try " + std::to_string(++tries));
        control->PutAt(*ground, Turned({0, random.Range(0.f, 360.f), 0}));
        player.Get<CharacterController>()->SetPosition(bike->ToWorld({0.9f, 0.2f, 0}));
        // Hands the bike over and starts the ability directly, so that neither a prompt nor a
        // button press decides whether a try takes place.
        ride.m_BikeController = control;
        ride.StartAbility();
        game.input.SetAxis("Steer", random.Range(-1.f, 1.f));
        game.input.SetAxis("Gas", 1);
        Frames(random.Range(5, 45));
        game.input.SetAxis("Gas", 0);
        ride.StopAbility(true);
        Frames(20);
        const Vec3 waist = player.Position() + Vec3{0, 1, 0};
        // The player's own body is left out, as the box and the ray both start inside it and would
        // hit it first.
        const Query solid{.mask = Layer::kGround, .ignore = &player};
        EXPECT_TRUE(game.physics.OverlapBox(waist, {0.2f, 0.6f, 0.2f}, {}, solid).empty());
        EXPECT_TRUE(game.physics.Raycast(waist, {0, -1, 0}, 4, solid)) << "no ground";
        ASSERT_FALSE(player.IsBelow(*bike));
    }
}

} // namespace
