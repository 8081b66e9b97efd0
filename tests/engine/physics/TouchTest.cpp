/*
 * Checks what components are told when colliders begin to touch or overlap, go on doing so, or
 * part. Witness writes each such call as a word into one shared diary, and Touch::After runs some
 * steps, then hands the diary over and leaves it empty. An expected string therefore covers the
 * order of the calls as well as their number, and belongs to the steps since the last After.
 * Lodger counts the calls that repeat while contact lasts, Scales keeps the numbers of a hit, and
 * Bomb destroys and moves objects from within a call.
 */
#include "engine/physics/Collision.h"

#include "Yard.h"
#include "kit/services/Volumes.h"

#include <functional>

namespace {

// A word starts with t for a trigger or c for a collision, then names the witness, so "tzone+crate
// " is the zone hearing that the crate came in. The diary outlives each test, which is why the
// constructor of Touch clears it.
std::string diary; // "own+other " for an enter, "-" for an exit, capitals for collisions

struct Witness : ComponentOf<Witness> {
    void TriggerEnter(Collider& other) override { Note('t', '+', other); }
    void TriggerExit(Collider& other) override { Note('t', '-', other); }
    void CollisionEnter(const Collision& c) override { Note('c', '+', c.other); }
    void CollisionExit(const Collision& c) override { Note('c', '-', c.other); }
    void Note(char kind, char what, Collider& other) {
        diary += kind + object->name + what + other.object->name + " ";
    }
};

class Touch : public Yard {
protected:
    Touch() { diary.clear(); }
    std::string After(int steps) {
        Steps(steps);
        return std::exchange(diary, {});
    }
    Object& AddZone(const char* name, Vec3 at, Vec3 size = {4}) {
        Object& zone = AddBox(name, at, size);
        zone.Get<Collider>()->SetTrigger(true);
        zone.Add<Witness>();
        return zone;
    }
};

// A crate with a feeler on a child, a zone that it is in, and another zone that overlaps that one.
struct Case {
    const char* what;
    std::function<void(Object& crate, Object& zone, Physics& physics)> act;
    // What is heard within four steps of the act, without the words about the ground; empty where
    // nobody may be told anything.
    const char* said;
};

// Two rules show here. When colliders part because of a move, a new size or an ignored layer or
// pair, both sides hear an exit; when one of them is switched off, deactivated or destroyed,
// nobody does.
const Case kCases[] = {
    {"nothing happens", [](auto&, auto&, auto&) {}, ""},
    {"teleport out",
     [](Object& crate, auto&, auto&) {
         crate.SetPosition({20, 0.5f, 0});
     },
     "tzone-crate tcrate-zone "},
    {"zone moves away",
     [](auto&, Object& zone, auto&) {
         zone.SetPosition({40, 0, 0});
     },
     "tzone-crate tcrate-zone "},
    {"zone is switched off",
     [](auto&, Object& zone, auto&) { zone.Get<Collider>()->SetEnabled(false); }, ""},
    {"zone is deactivated", [](auto&, Object& zone, auto&) { zone.SetActive(false); }, ""},
    {"zone is destroyed", [](auto&, Object& zone, auto&) { zone.DestroyNow(); }, ""},
    {"crate's collider is destroyed",
     [](Object& crate, auto&, auto&) { crate.Get<Collider>()->Destroy(); }, ""},
    {"crate is deactivated", [](Object& crate, auto&, auto&) { crate.SetActive(false); }, ""},
    {"layers part", [](auto&, auto&, Physics& p) { p.IgnoreLayers(0, 3); },
     "tzone-crate tcrate-zone "},
    {"zone joins a layer that is ignored",
     [](auto&, Object& zone, Physics& p) {
         p.IgnoreLayers(0, 5);
         zone.SetLayer(5);
     },
     "tzone-crate tcrate-zone "},
    {"pair parts",
     [](Object& crate, Object& zone, Physics& p) {
         p.IgnorePair(*crate.Get<Collider>(), *zone.Get<Collider>());
     },
     "tzone-crate tcrate-zone "},
    {"zone shrinks",
     [](auto&, Object& zone, auto&) {
         // It now spans 1.45 to 1.55 in height, while the crate's top is at 1.
         zone.Get<BoxCollider>()->Size = {0.1f};
         zone.Get<BoxCollider>()->Refresh();
     },
     "tzone-crate tcrate-zone "},
    {"zone shrinks by its scale", [](auto&, Object& zone, auto&) { zone.SetLocalScale({0.01f}); },
     "tzone-crate tcrate-zone "},
    {"same again", [](auto&, Object& zone, auto&) { zone.Get<Collider>()->Refresh(); }, ""},
    {"crate becomes kinematic",
     [](Object& crate, auto&, auto&) { crate.Get<RigidBody>()->SetKinematic(true); }, ""},
    {"witness is disabled, crate leaves",
     [](Object& crate, Object& zone, auto&) {
         // A disabled witness still gets its exit, so what it was told with an enter is always
         // taken back.
         zone.Get<Witness>()->SetEnabled(false);
         crate.SetPosition({20, 0.5f, 0});
     },
     "tzone-crate tcrate-zone "},
};

TEST_F(Touch, WhatAZoneAndACrateAreTold) {
    for (const bool isAsleep : {false, true})
        for (const Case& c : kCases) {
            SCOPED_TRACE(std::string(c.what) + (isAsleep ? ", asleep" : ""));
            // Undoes the case "layers part", since all cases share one physics.
            game.physics.IgnoreLayers(0, 3, false);
            Object& zone = AddZone("zone", {3, 1.5f, 0});
            zone.SetLayer(3);
            // It spans 2 to 6 in height and the zone -0.5 to 3.5, so these two overlap by 1.5.
            Object& other = AddZone("other", {3, 4, 0}); // does not reach the crate
            RigidBody& crate = AddCrate("crate", {3, 0.5f, 0});
            crate.object->Add<Witness>();
            EXPECT_EQ(After(10), "ccrate+ground tzone+crate tcrate+zone ")
                << "two zones without a body have nothing to say to each other";
            if (isAsleep) crate.Sleep();
            Object& object = *crate.object;
            // Is empty once the zone is gone, which one of the cases brings about, so that it is
            // not destroyed twice below.
            const Ref<Object> zoneLeft = zone;
            c.act(object, zone, game.physics);
            std::string said = After(4);
            // What the crate and the ground say to each other is not meant here.
            for (const char* ground : {"ccrate-ground ", "ccrate+ground "})
                if (const size_t at = said.find(ground); at != said.npos)
                    said.erase(at, strlen(ground));
            EXPECT_EQ(said, c.said);
            object.DestroyNow();
            other.DestroyNow();
            if (zoneLeft) zoneLeft->DestroyNow();
            // Clearing up is silent too, and the next case starts with an empty diary.
            EXPECT_EQ(After(1), "");
        }
}

TEST_F(Touch, TeleportKeepsNoOldContacts) {
    AddBox("table", {20, 0.5f, 0}, {4, 1, 4});
    RigidBody& crate = AddCrate("crate", {0, 0.5f, 0});
    crate.object->Add<Witness>();
    EXPECT_EQ(After(10), "ccrate+ground ");
    // The table's top is at 1 and the crate's underside now at 0.998, so the old contact ends and
    // the new one begins within a single step.
    crate.object->SetPosition({20, 1.498f, 0});
    EXPECT_EQ(After(1), "ccrate-ground ccrate+table ");
    crate.object->SetPosition({20, 1.8f, 0});
    EXPECT_EQ(After(1), "ccrate-table ");
    // One step of gravity gives 9.81 * 0.02, about 0.2; a push left over from the table would show
    // here.
    ExpectNear(crate.Velocity(), {0, -0.2f, 0}, 0.05f);
}

TEST_F(Touch, ZoneSwitchedOnAroundASleeperReportsIt) {
    RigidBody& crate = AddCrate("crate", {0, 0.5f, 0});
    Object& zone = AddZone("zone", {0, 1, 0});
    zone.Get<Collider>()->SetEnabled(false);
    After(5);
    crate.Sleep();
    After(5);
    ASSERT_TRUE(crate.IsSleeping());
    zone.Get<Collider>()->SetEnabled(true);
    EXPECT_EQ(After(1), "tzone+crate ");
    // Being reported must not wake the crate, nor may its sleep be taken for leaving in the 200
    // steps that follow.
    EXPECT_TRUE(crate.IsSleeping());
    EXPECT_EQ(After(200), "") << "it stays inside";
}

TEST_F(Touch, WhoeverBeginsToListenLearnsWhoIsThere) {
    Object& unheard = AddBox("unheard", {0, 1, 0}, {4});
    unheard.Get<Collider>()->SetTrigger(true);
    RigidBody& crate = AddCrate("crate", {0, 0.5f, 0});
    EXPECT_EQ(After(10), "");
    // The overlap is ten steps old by now, yet the newcomer gets an enter for it.
    unheard.Add<Witness>();
    EXPECT_EQ(After(2), "tunheard+crate ");
    unheard.Get<Witness>()->Destroy();
    After(2);
    crate.object->AddChild("feeler").Add<SphereCollider>(
        [](auto& feeler) { feeler.SetTrigger(true); });
    After(2);
    crate.object->Add<Witness>();
    // Only the beginning is looked for, since the crate's own box and its feeler may both add
    // words.
    EXPECT_NE(After(2).find("tcrate+"), std::string::npos) << "also by a feeler of its body";
}

// Parts of a town come and go with the camera, which carries a trigger itself.
TEST_F(Touch, AreasReactToTheCamera) {
    Object& camera = AddZone("camera", {0, 1, -5}, {0.1f});
    // Two zones without a body do not notice each other, so the camera needs one; kinematic, it
    // goes just where it is put.
    camera.Add<RigidBody>().SetKinematic(true);
    AddZone("area", {0, 1, 0});
    const auto flyTo = [&](float z) {
        while (camera.Position().z < z) {
            camera.SetPosition(camera.Position() + Vec3{0, 0, 0.2f});
            game.Advance(1 / 60.f);
        }
        return std::exchange(diary, {});
    };
    EXPECT_EQ(flyTo(0), "tcamera+area tarea+camera ");
    EXPECT_EQ(flyTo(5), "tcamera-area tarea-camera ");
}

struct Lodger : ComponentOf<Lodger> {
    void TriggerStay(Collider&) override { ++steps; }
    void CollisionStay(const Collision&) override { ++steps; }
    int steps = 0;
};

// Whoever wants to know it, that is: those who come while it lasts, too.
TEST_F(Touch, IsToldInEachStepThatItLasts) {
    RigidBody& crate = AddCrate("crate", {0, 0.5f, 0});
    Object& zone = AddZone("zone", {0, 1, 0});
    After(10);
    Lodger &inZone = zone.Add<Lodger>(), &onCrate = crate.object->Add<Lodger>();
    After(10);
    EXPECT_EQ(inZone.steps, 10);
    // Both kinds of call go into one count: 10 steps in the zone and 10 on the ground.
    EXPECT_EQ(onCrate.steps, 20) << "in the zone and on the ground";
    inZone.Destroy();
    After(10);
    EXPECT_EQ(onCrate.steps, 40);
}

TEST_F(Touch, OfSceneryOnlyItsTriggersAreNoticed) {
    AddZone("zone", {0, 10, 0});
    Object& lift = AddBox("lift", {0, 10, 0}, {1});
    // As scenery the lift's solid box goes unnoticed by the zone around it, while the trigger
    // added below is noticed.
    lift.Add<RigidBody>([](RigidBody& body) { body.MakeScenery(); });
    EXPECT_EQ(After(2), "");
    lift.AddChild("feeler").Add<BoxCollider>([](BoxCollider& box) { box.SetTrigger(true); });
    EXPECT_EQ(After(2), "tzone+feeler ");
}

TEST_F(Touch, TriggersReportToTheirBodyCollisionsOnlyToTheBody) {
    RigidBody& figure = AddCrate("figure", {0, 0.5f, 0});
    figure.object->Add<Witness>();
    Object& hand = figure.object->AddChild("hand", {0, 0.4f, 0.8f});
    hand.Add<SphereCollider>().SetTrigger(true);
    hand.Add<Witness>();
    Object& foot = figure.object->AddChild("foot", {0, 0, 0});
    foot.Add<BoxCollider>();
    foot.Add<Witness>();
    // It begins at z = 1 and the crate's box ends at 0.5, so only the hand reaches in. The figure
    // hears of that as well, but the foot, solid and with a witness of its own, stays silent.
    AddZone("zone", {0, 1, 3}, {1, 1, 4});
    EXPECT_EQ(After(1), "cfigure+ground thand+zone tfigure+zone tzone+hand ");
}

struct Scales : ComponentOf<Scales> { // notes how it is hit
    Vec3 velocity, normal, point;
    float impulse = 0;
    void CollisionEnter(const Collision& c) override {
        velocity = c.relativeVelocity;
        normal = c.normal;
        point = c.point;
        impulse = c.impulse;
        EXPECT_EQ(c.own.object, object);
    }
};

TEST_F(Touch, CollisionsTellHowHardAndFromWhere) {
    RigidBody& ball = game.world.Add("ball", {2, 5, 0}).Add<RigidBody>();
    ball.SetMass(3);
    ball.object->Add<SphereCollider>();
    const Scales& up = ball.object->Add<Scales>();
    const Scales& down = game.world.Find("ground")->Add<Scales>();
    Steps(60);
    // From height 5 the ball's middle falls 4.5 until it touches, which makes the speed about 9.4.
    const float speed = std::sqrt(2 * 9.81f * 4.5f);
    // Each side is told the other's velocity as seen from itself, so the ground appears to rise
    // towards the ball.
    ExpectNear(up.velocity, {0, speed, 0}, 0.3f);
    ExpectNear(down.velocity, {0, -speed, 0}, 0.3f);
    ExpectNear(up.normal, {0, 1, 0});
    ExpectNear(down.normal, {0, -1, 0});
    ExpectNear(up.point, {2, 0, 0}, 0.15f);
    // The impulse is what stops the ball: 3 * 9.4, about 28.
    EXPECT_NEAR(up.impulse, 3 * speed, 1);
}

struct Bomb : ComponentOf<Bomb> { // takes away everything that is told of
    void TriggerEnter(Collider& other) override {
        const Ref<Object> victim = other.object;
        game().world.Find("bystander", Among::All)->SetPosition({0, 50, 0});
        victim->DestroyNow();
        object->DestroyNow();
    }
    void TriggerExit(Collider&) override { FAIL(); }
    static Game& game() { return Game::Instance(); }
};

TEST_F(Touch, HandlersMayDestroyAndMoveAnything) {
    AddCrate("bystander", {0, 0.5f, 3});
    AddCrate("victim", {0, 0.5f, 0}).object->Add<Witness>();
    // All three enclose the victim, but the first one told destroys it and itself, so the other
    // two must not be called with a collider that is gone.
    for (int i = 0; i < 3; ++i) AddZone("bomb", {0, 1, 0}).Add<Bomb>();
    Steps(5);
    EXPECT_EQ(game.world.Find("victim"), nullptr);
    EXPECT_NE(game.world.Find("bomb"), nullptr) << "the others had nobody left to meet";
    EXPECT_GT(game.world.Find("bystander")->Position().y, 40);
}

} // namespace
