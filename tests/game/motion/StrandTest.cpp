// One strand of four bones, ten centimetres each, that hangs from a hook.
#include "engine/physics/Collider.h"
#include "game/Centre.h"
#include "motion/chains/ChainManager.h"
#include "motion/chains/Rigging.h"
#include "motion/chains/Stuffing.h"

namespace {

constexpr float kBall = 0.1f;

// A strand test adds its chains first, then gives them colliders or holds, then calls LetGo and
// lets frames pass. The hook outlives a round of a loop, so tests that try several settings end
// the round with Forget.
class StrandTest : public CentreTest {
protected:
    Object& hook = game.world.Add("hook", {0, 2, 0});

    // The loop nests four objects below the root, each 0.1 lower, so the tip hangs 0.4 below it,
    // at y = 1.6 by default. The 15 degrees of yaw turn about the line of the strand: it stays
    // straight, yet its bones have a rest rotation that a test can tell from none.
    SmoothJoint& AddStrand(const ChainManner& manner, Vec3 place = {}) {
        Object* joint = &hook.AddChild("strand", place);
        Object& root = *joint;
        for (int i = 0; i < 4; ++i) joint = &joint->AddChild("strand", {0, -0.1f, 0}, {0, 15, 0});
        return AddChain(root, manner);
    }
    void LetGo() {
        hook.Add<ChainManager>([](ChainManager& manager) { manager.isPlayer = false; });
    }
    // Two strands can share the one manager on the hook, so a second call may find it gone already
    // and then just removes its own bones.
    void Forget(SmoothJoint& chain) {
        if (ChainManager* manager = hook.Get<ChainManager>()) manager->Destroy();
        chain.object->DestroyNow();
    }
    // Of the bones' middle lines.
    static float DistanceTo(const SmoothJoint& chain, Vec3 point) {
        // On bones 0.1 long the samples lie a centimetre apart. Between two of them the nearest
        // point is missed by at most 5 mm along the bone, which at a distance of 0.1 adds about
        // 0.0001, far less than the 0.005 that the callers allow.
        float least = 1e9f;
        for (size_t i = 0; i + 1 < chain.JointObj.size(); ++i)
            for (float t = 0; t <= 1; t += 0.1f)
                least =
                    std::min(least, Distance(point, Blend(chain.JointObj[i]->Position(),
                                                          chain.JointObj[i + 1]->Position(), t)));
        return least;
    }
    static Vec3 TipOf(const SmoothJoint& chain) { return chain.JointObj.back()->Position(); }
    // A chain may hang nearly right and still jitter, so the angle alone is not enough: after 240
    // frames to settle, the tip may not move more than 0.2 mm from one frame to the next.
    void ExpectRest(const SmoothJoint& chain, float degrees) {
        Frames(240);
        EXPECT_LT(chain.Swing(), degrees);
        float most = 0;
        for (int i = 0; i < 20; ++i) {
            const Vec3 before = TipOf(chain);
            Frames(1);
            most = std::max(most, Distance(before, TipOf(chain)));
        }
        EXPECT_LT(most, 0.0002f) << "it trembles";
    }
};

TEST_F(StrandTest, KeepsOutOfWhatPushesItAside) {
    for (const bool isOfTheWorld : {false, true}) {
        SCOPED_TRACE(isOfTheWorld ? "a collider" : "a sphere of the chain");
        SmoothJoint& chain = AddStrand({.EngineCollOn = isOfTheWorld, .CollisionRadiusAll = 0.01f});
        Object& ball = game.world.Add("ball", {-0.3f, 1.7f, 0.01f});
        if (isOfTheWorld)
            ball.Add<SphereCollider>().Radius = kBall;
        else {
            ball.Add<SmoothColliderObj>().Radius = {kBall};
            Object* const balls[] = {&ball};
            ColliderAutoSet(chain, balls);
        }
        LetGo();
        Frames(2);
        // The ball touches at about x = -0.11, its radius of 0.1 and the chain's 0.01 together,
        // and stops some 2 cm short of the strand's own line. It does not pass that line, so the
        // way out stays towards positive x.
        for (float x = -0.3f; x < -0.02f; x += 0.005f) {
            ball.SetPosition({x, 1.7f, 0.01f});
            Frames(1);
            EXPECT_GT(DistanceTo(chain, ball.Position()), kBall - 0.005f) << x;
        }
        Frames(60);
        EXPECT_GT(DistanceTo(chain, ball.Position()), kBall - 0.005f);
        EXPECT_GT(TipOf(chain).x, 0.05f);
        ball.DestroyNow();
        ExpectRest(chain, 2);
        Forget(chain);
    }
}

TEST_F(StrandTest, NeighboursTakeEachOtherAlong) {
    float drawn[2] = {};
    for (const bool isGroup : {false, true}) {
        const ChainManner manner{.GroupOn = isGroup, .AddGroup = 1};
        SmoothJoint* chains[] = {&AddStrand(manner), &AddStrand(manner, {0.08f, 0, 0})};
        GroupSJSet(chains, false);
        Object& ball = game.world.Add("ball", {0, 1.7f, 0});
        ball.Add<SmoothColliderObj>().Radius = {kBall};
        Object* const balls[] = {&ball};
        ColliderAutoSet(*chains[0], balls);
        LetGo();
        // Now the centre lies to the right of the first strand, which has to give way towards
        // negative x. The ball covers the second strand at 0.08 too, but that one was not given
        // the sphere, so it can be moved only through the group.
        ball.SetPosition({0.05f, 1.7f, 0});
        Frames(90);
        drawn[isGroup] = TipOf(*chains[1]).x - 0.08f;
        ball.DestroyNow();
        for (SmoothJoint* chain : chains) ExpectRest(*chain, 2);
        EXPECT_NEAR(Distance(TipOf(*chains[0]), TipOf(*chains[1])), 0.08f, 0.002f);
        for (SmoothJoint* chain : chains) Forget(*chain);
    }
    EXPECT_NEAR(drawn[0], 0, 0.001f);
    EXPECT_LT(drawn[1], -0.005f);
}

TEST_F(StrandTest, HoldsOnToATargetUntilThatIsGone) {
    SmoothJoint& chain =
        AddStrand({.AddSpring = Vec3{0.5f}, .IKRange = 0.25f, .IKRangeDecline = false});
    Object& peg = game.world.Add("peg", {0.15f, 1.68f, 0});
    // Joint 4 is the tip, as the root is 0. The peg is 0.17 from the resting tip, within the
    // IKRange of 0.25, and 0.35 from the hook, which a strand of 0.4 can reach.
    chain.Holds = {{.FixedTarget = peg, .FixedJointNo = 4, .IKRangeOn = true}};
    LetGo();
    Frames(60);
    EXPECT_TRUE(chain.Holds[0].IKRF);
    EXPECT_GT(TipOf(chain).x, 0.07f);
    peg.SetPosition({5, 1.7f, 0});
    Frames(2);
    EXPECT_FALSE(chain.Holds[0].IKRF);
    ExpectRest(chain, 2);
}

TEST_F(StrandTest, SoftThingIsSquashedAndSpringsBack) {
    for (const float spring : {0.f, 0.5f}) {
        SCOPED_TRACE(spring);
        SmoothJoint& chain = AddStrand({.AddSpring = Vec3{spring},
                                        .CollisionRadiusAll = 0.04f,
                                        .AddMove = Vec3{1},
                                        .AddScale = Vec3{1}});
        Object& ball = game.world.Add("ball", {-0.3f, 1.75f, 0});
        ball.Add<SmoothColliderObj>().Radius = {kBall};
        Object* const balls[] = {&ball};
        ColliderAutoSet(chain, balls);
        LetGo();
        Frames(60);
        // Starting at 1 makes this blind to stretching: it yields the smallest scale on any axis
        // of any joint, or 1 if none is squashed.
        const auto flattest = [&] {
            float least = 1;
            for (const Ref<Object>& joint : chain.JointObj)
                for (size_t a = 0; a < 3; ++a) least = std::min(least, joint->LocalScale()[a]);
            return least;
        };
        const float atRest = flattest();
        // The strand is 0.08 from the centre, while the radii add up to 0.14, so 0.06 must be
        // taken up by bending or squashing.
        ball.SetPosition({-0.08f, 1.75f, 0});
        Frames(10);
        EXPECT_LT(flattest(), atRest - 0.03f);
        ball.DestroyNow();
        ExpectRest(chain, 2);
        EXPECT_NEAR(flattest(), atRest, 0.005f);
        Forget(chain);
    }
}

TEST_F(StrandTest, ToyGivesWayToWhatTouchesItButNotToItself) {
    Object& toy = game.world.Add("toy", {0, 2, 0});
    // The box reaches 0.1 to either side and encloses the bones. If the chain minded it, the belly
    // would be squashed before the hand comes, hence the check for a scale of exactly 1.
    toy.Add<BoxCollider>().Size = Vec3{0.2f, 0.4f, 0.2f};
    Object& belly = toy.AddChild("sway", {0, -0.14f, 0}).AddChild("sway", {0, 0.15f, 0});
    belly.AddChild("sway_end", {0, 0.15f, 0});
    LetGiveWay(toy);
    Frames(60);
    EXPECT_EQ(belly.LocalScale(), Vec3{1});
    Object& hand = game.world.Add("hand", {0.11f, 2.08f, 0});
    hand.Add<SphereCollider>().Radius = kBall;
    Frames(20);
    EXPECT_LT(belly.LocalScale().x, 0.98f);
    hand.DestroyNow();
    ExpectRest(*toy.GetBelow<SmoothJoint>(), 1);
    EXPECT_NEAR(belly.LocalScale().x, 1, 0.005f);
}

// A clip turns the root to and fro; the chain comes on top, and does not add up.
TEST_F(StrandTest, SwingsOnTopOfAClip) {
    for (const int rate : {60, 20, 144}) {
        SCOPED_TRACE(rate);
        SmoothJoint& chain = AddStrand({.FixRoot = false,
                                        .AvoidancePriority = 0,
                                        .MovingResistance = 0.1f,
                                        .GravityOn = false,
                                        .AddSpring = Vec3{0.5f}});
        LetGo();
        Object& root = *chain.JointObj[0];
        // Writes the clip's pose to all joints but the last before each frame, as an animator
        // would. The pace is in metres per second and divided by the rate, so the hook covers the
        // same way at each rate.
        const auto play = [&](float pace, float seconds) {
            for (float t = 0; t < seconds; t += 1 / float(rate)) {
                hook.SetPosition(hook.Position() + Vec3{0, 0, pace / float(rate)});
                for (size_t i = 0; i + 1 < chain.JointObj.size(); ++i)
                    chain.JointObj[i]->SetLocalRotation(Turned({30 * std::sin(9 * t), 0, 20}));
                game.Advance(1 / float(rate));
            }
        };
        play(0, 1);
        EXPECT_GT(AngleBetween(root.LocalRotation(), {}), 15);
        EXPECT_LT(chain.Swing(), 12);
        play(1.5f, 1);
        for (int i = 0; i < 10; ++i) { // in each picture
            // Half a frame lets the loop in play run exactly once: at 60, t = 0 is below 0.0083
            // and the next, 0.0167, is not. So the swing is looked at in ten successive frames,
            // and a swing that added up would leave the bounds.
            play(1.5f, 0.5f / float(rate));
            EXPECT_GT(chain.Swing(), 8);
            EXPECT_LT(chain.Swing(), 60);
        }
        Forget(chain);
    }
}

TEST_F(StrandTest, TipStaysAsItWasMade) {
    for (const int priority : {0, 1, 2}) {
        SmoothJoint& chain = AddStrand({.AvoidancePriority = priority, .AddEffect = 0.8f});
        LetGo();
        for (int i = 0; i < 40; ++i) {
            hook.SetPosition({0.02f * float(i), 2, 0});
            Frames(1);
        }
        EXPECT_LT(AngleBetween(chain.JointObj.back()->LocalRotation(), Turned({0, 15, 0})), 0.1f)
            << priority;
        // Without this a strand that did not move at all would pass the check above.
        EXPECT_GT(chain.Swing(), 2) << priority;
        Forget(chain);
    }
}

} // namespace
