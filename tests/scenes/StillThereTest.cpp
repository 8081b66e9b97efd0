// Whoever rides, drives or swings is still there for gates and foes.
#include "TownLife.h"
#include "characters/CharacterStatus.h"
#include "kit/characters/Health.h"
#include "kit/models/Opening.h"
#include "npc/fights/Fighting.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/fleet/Parking.h"
#include "vehicles/horses/RideableObject.h"
#include "vehicles/segway/SegwayController.h"

namespace {

constexpr Vec3 kPaddock{188, 0, 38}, kStreet{82, 0, -60}, kBySwing{-6.5f, 0, -87.7f};

// Puts the player on something, moves that thing or sends a foe, and then looks at the gate or at
// the health. Each helper returns what it needs for the next: the getters give the thing to be
// moved, and Move, OpensSchoolGate and IsHit take it.
class StillThere : public TownLifeTest {
protected:
    // It has to be moved for the player to be elsewhere.
    Object& GetOn(const Component& thing, Vec3 beside, float yaw, int frames = 30) {
        Put(thing.object->ToWorld(beside), thing.object->Angles().y + yaw);
        Press("Action");
        Frames(frames);
        EXPECT_TRUE(IsAway(Player()));
        return *thing.object;
    }
    Object& Mount() {
        Put(kPaddock, 90);
        return GetOn(*game.world.FindFirst<RideableObject>(), {-1.1f, 0, 0.2f}, 90, 120);
    }
    Object& Swing() {
        Put(kBySwing, -90);
        // Action is pressed again and again, up to 300 times, until the player sits.
        for (int i = 0; i < 300 && !Player().Get<Sit>()->m_Active; ++i) Press("Action");
        Frames(30);
        EXPECT_TRUE(Player().Get<Sit>()->SatOnFlag);
        // The player stands in for the thing here, as a swing can't be moved; its case sets moves
        // to false.
        return Player();
    }
    // Chooses by what the thing has: CarHealth means a vehicle, then a CharacterController is
    // asked to move its owner, and anything else gets its pose set directly. The camera jumps
    // along at once instead of trailing behind.
    static void Move(Object& thing, Vec3 at, float yaw) {
        if (thing.Get<CarHealth>())
            PutVehicle(thing, at, yaw);
        else if (auto* legs = thing.Get<CharacterController>())
            legs->SetPosition(at);
        else
            thing.SetPose(at, Turned({0, yaw, 0}));
        System().cameras->m_CameraController->ImmediatePosition();
    }
    bool OpensSchoolGate(Object& thing) {
        const auto all = game.world.FindAll<Opening>();
        const Opening& gate = **std::ranges::find(all, "Gate school_fence 0", &Opening::Id);
        // It must be shut beforehand, or a gate left open by the case before would pass for one
        // that opened.
        EXPECT_TRUE(gate.IsShut());
        Move(thing, gate.object->ToWorld({0, 0.3f, -3}), gate.object->Angles().y); // from inside
        for (int i = 0; i < 60 && gate.Share() < 0.9f; ++i) Frames(1);
        // Kept before the thing is taken away, because the 120 frames that follow give the gate
        // time to shut for the next case.
        const bool isOpen = gate.Share() >= 0.9f;
        Move(thing, kStreet, 0);
        Frames(120);
        return isOpen;
    }
    // It costs the player, or what they ride.
    bool IsHit(const Object& thing) {
        auto& foe = *game.world.Find("MobMan_Boeki_134", Among::All)->Get<CharacterAI>();
        // Adds up both healths, so it doesn't matter which of them the foe hits: 100 for the
        // player and 500 for a car make 600, and a blow of 10 to either leaves 590. Without
        // CarHealth the second part is 0.
        const auto health = [&] {
            const auto* vehicle = thing.Get<CarHealth>();
            return Player().Get<Health>()->m_CurrentHealth +
                   (vehicle ? vehicle->m_CurrentHealth : 0);
        };
        const float before = health();
        foe.object->SetActive(true);
        foe.MoveWithNavMesh(Player().ToWorld({1.1f, 0, 0}));
        AttackStart(foe, Player());
        for (int i = 0; i < 30 * 8 && health() >= before; ++i) Frames(1);
        // The foe is the same in each case, so he is called off and switched off here, and
        // switched on again at the next call.
        foe.ResetAim();
        foe.object->SetActive(false);
        return health() < before;
    }
};

TEST_F(StillThere, ForTheSchoolGateAtNightAndForFoes) {
    const struct {
        const char* on;
        // Called only when its turn comes, since getting on moves the player. The lambdas spell
        // out Object& because a deduced return type would drop the reference.
        std::function<Object&()> getOn;
        bool moves = true;
    } kCases[] = {
        {"a horse", [&]() -> Object& { return Mount(); }},
        {"a car",
         [&]() -> Object& {
             return GetOn(*Car("CompactCar (White").Get<CarHealth>(), {1.6f, 0, 0}, 0);
         }},
        {"a motorbike",
         [&]() -> Object& {
             return GetOn(*game.world.FindFirst<BikeControl>(), {-1.1f, 0, 0}, 0);
         }},
        {"a segway",
         [&]() -> Object& {
             auto& segway = *game.world.FindFirst<SegwayController>();
             // Moved before GetOn, which works out the player's place from where the thing is.
             segway.object->SetPosition(kStreet - Vec3{10, 0, 0});
             return GetOn(segway, {0, 0, 0.8f}, 0);
         }},
        {"a swing", [&]() -> Object& { return Swing(); }, false},
    };
    game.JumpTo("Mon 22:00");
    Frames(60);
    for (const auto& [on, getOn, moves] : kCases) {
        SCOPED_TRACE(on);
        Object& thing = getOn();
        EXPECT_TRUE(!moves || OpensSchoolGate(thing));
        EXPECT_TRUE(IsHit(thing));
        // Pressed only if the player is still on it, since Action might otherwise begin something
        // new.
        if (IsAway(Player())) Press("Action");
        Frames(150);
    }
}

} // namespace
