/*
 * Builds the ball ring in the park with two switch posts. One post switches a group of bouncing
 * balls, the other works the dispenser. Everything hangs below the ring's prop, so its parts are
 * placed relative to it and move with it.
 */
#include "core/lifetime/DestroyTimer.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "props/Props.h"
#include "scenes/town/switches/SwitchPlaces.h"
#include "world/breaking/BombEnterTrigger.h"
#include "world/movers/BouncingBall.h"
#include "world/switches/SwitchSelectTrigger.h"

namespace {

constexpr Vec3 kRing{-4.4f, 0, -158}; // beside the main way of Nakayoshi Park
constexpr int kBeachBalls = 6;

// Makes the light, bouncy ball that both games use. The prop must bring a collider with it, as its
// bounce is set here.
Object& AddBall(Object& to, const std::string& path, Vec3 at) {
    Object& ball = *AddProp(to, path, at);
    ball.SetLayer(Layer::LooseProp);
    ball.Get<Collider>()->SetBounce(0.8f);
    ball.Add<RigidBody>([](RigidBody& body) {
        body.SetMass(0.4f);
        body.SetDrag(0.1f, 1.5f);
        body.SetFast(true);
    });
    return ball;
}

void AddBouncers(Object& ring) {
    Object& balls = ring.AddChild("Bouncy balls");
    balls.SetActive(false);
    for (int i = 0; i < kBeachBalls; ++i) {
        // Spreads the balls on a circle of radius 1.6, 60 degrees apart. Their heights climb from
        // 1.5 to 3.5 and their hops from 5 to 7.5, so they don't bounce in step.
        const Vec3 at = Turned({0, 360.f * float(i) / kBeachBalls, 0}) * Vec3{1.6f, 0, 0};
        AddBall(balls, "Scene/BeachBall", at + Vec3{0, 1.5f + 0.4f * float(i), 0})
            .Add<BouncingBall>()
            .Hop = 5 + 0.5f * float(i);
    }
    AddSwitchPost(ring, "Ball switch", "Scene/SwitchBalls", {-3.8f, 0, -2.6f}, 90)
        .Add<SwitchSelectTrigger>([&](SwitchSelectTrigger& its) {
            its.Atype = ActionSwitchType::BoundBallONOFF;
            // The switch gets the parent alone, so the balls go on and off together.
            its.gobj = {balls};
        });
}

// The balls leave it towards the south-west, into the ring.
void AddDispenser(Object& ring) {
    Object& machine = *AddProp(ring, "Scene/BallDispenser", {2.9f, 0, 2.9f}, 45);
    Object& ball = AddBall(machine, "Scene/BoundBomb", {});
    // This ball is off from the start and goes to the switch below. Its timer and its confetti are
    // set here, so that they come with it.
    ball.SetActive(false);
    ball.Add<DestroyTimer>().dtime = 45;
    ball.Add<BombEnterTrigger>().m_Explosion = "Blast/Confetti";
    AddSwitchPost(ring, "Dispenser switch", "Scene/SwitchDispenser", {-3.8f, 0, 2.6f}, 90)
        .Add<SwitchSelectTrigger>([&](SwitchSelectTrigger& its) {
            its.Atype = ActionSwitchType::BoundBombMake;
            // The ball comes first, then the left and the right spout, both of which the
            // dispenser's model must have.
            its.gobj = {ball, machine.Child("SpoutL"), machine.Child("SpoutR")};
        });
}

} // namespace

// The places are fixed above, so the site isn't used.
void AddBallGames(Object& to, const TownSite&) {
    Object& ring = *AddProp(to, "Scene/BallRing", kRing);
    AddBouncers(ring);
    AddDispenser(ring);
}
