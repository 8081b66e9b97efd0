/*
 * Places cubes around a camera, advances the game and checks which of them count as seen. Each
 * cube carries a renderer, which knows whether it is seen, and a listener, which records what its
 * object is told. Both change with Advance, so every move, turn or switch needs a frame before it
 * is checked. The last test leaves the cubes aside and checks that screen points and rays undo
 * each other.
 */
#include "engine/render/Visibility.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"

namespace {

std::shared_ptr<const MeshData> Cube() {
    auto mesh = std::make_shared<MeshData>();
    for (int i = 0; i < 8; ++i)
        mesh->vertices.push_back(
            {.pos = Vec3{float(i & 1), float(i >> 1 & 1), float(i >> 2 & 1)} - 0.5f});
    return mesh;
}

struct Watching : ComponentOf<Watching> {
    // One letter for each call, in order, so that a repeated or needless call shows as well as a
    // lacking one.
    std::string told;
    void Seen() override { told += 'S'; }
    void Unseen() override { told += 'U'; }
};

struct VisibilityTest : testing::Test {
    Game game;
    Camera& camera = game.world.Add("camera").Add<Camera>();
    std::shared_ptr<const MeshData> cube = Cube();

    Object& AddCube(Vec3 at, int layer = 0, bool isStatic = false) {
        Object& object = game.world.Add("cube", at);
        object.SetLayer(layer);
        object.Add<MeshRenderer>([&](MeshRenderer& r) {
            r.IsStatic = isStatic;
            r.SetMesh(cube);
        });
        object.Add<Watching>();
        return object;
    }
    const std::string& Told(Object& object) { return object.Get<Watching>()->told; }
};

} // namespace

TEST_F(VisibilityTest, ObjectsAreToldWhenTheyComeIntoViewAndLeaveIt) {
    Object& ahead = AddCube({0, 0, 10});
    Object& behind = AddCube({0, 0, -10});
    Object& still = AddCube({3, 0, -10}, 0, true);
    game.Advance(0.02f);
    EXPECT_EQ(Told(ahead), "S");
    // An object that was never in view is not told that it is unseen.
    EXPECT_EQ(Told(behind), "");

    camera.object->SetAngles({0, 180, 0});
    game.Advance(0.02f);
    EXPECT_EQ(Told(ahead), "SU");
    EXPECT_EQ(Told(behind), "S");
    EXPECT_EQ(Told(still), "S");

    behind.SetPosition({50, 0, -10});
    game.Advance(0.02f);
    EXPECT_EQ(Told(behind), "SU");
    behind.SetPosition({0, 0, -20}); // far from the camera, where not every frame looks
    for (int i = 0; i < 8; ++i) game.Advance(0.02f);
    EXPECT_EQ(Told(behind), "SUS");

    // Without an enabled camera nothing is in view, so whatever was seen is told that it no longer
    // is.
    camera.SetEnabled(false);
    game.Advance(0.02f);
    EXPECT_EQ(Told(behind), "SUSU");
    EXPECT_EQ(Told(still), "SU");
}

TEST_F(VisibilityTest, BeyondTheDetailOnlyStaticThingsAndLayersOfTheirOwnAreSeen) {
    camera.DetailDistance = 50;
    // A layer's own distance takes the place of DetailDistance: the wheel at 200 moves, yet stays
    // in view up to 300.
    camera.LayerDistance[8] = 300;
    const Object &near = AddCube({0, 0, 49}, 0, false), &far = AddCube({0, 0, 52}, 0, false),
                 &house = AddCube({0, 0, 200}, 0, true), &wheel = AddCube({0, 0, 200}, 8, false);
    game.Advance(0.02f);
    for (const Object* seen : {&near, &house, &wheel})
        EXPECT_TRUE(seen->Get<MeshRenderer>()->IsSeen());
    EXPECT_FALSE(far.Get<MeshRenderer>()->IsSeen());
}

TEST_F(VisibilityTest, EdgesLayersAndDistancesDecide) {
    camera.FieldOfView = 90; // twice as wide as high
    game.visibility.pixels = {2000, 1000};
    camera.LayerMask = ~(1u << 5);
    camera.LayerDistance[8] = 25;
    struct Case {
        Vec3 at;
        int layer;
        bool isSeen;
    };
    // At 90 degrees the view is as high to each side as it is deep, and twice that in width. The
    // cube at y 10.4 has a far lower edge at y 9.9 and depth 10.5, which is inside; at 11.2 that
    // edge is at 10.7, outside. Sideways the limit is 21: 20.4 is in, 21.5 is out.
    const Case cases[] = {
        {{0, 10.4f, 10}, 0, true}, {{0, 11.2f, 10}, 0, false}, {{20.9f, 0, 10}, 0, true},
        {{22, 0, 10}, 0, false},   {{0, 0, 10}, 5, false},     {{0, 0, 25}, 8, true},
        {{0, 0, 26}, 8, false},    {{0, 0, 599}, 0, true},     {{0, 0, 601}, 0, false},
    };
    // Static and moving cubes must get the same answers.
    for (const bool isStatic : {false, true}) {
        std::vector<Object*> cubes;
        for (const Case& c : cases) cubes.push_back(&AddCube(c.at, c.layer, isStatic));
        game.Advance(0.02f);
        for (size_t i = 0; i < cubes.size(); ++i)
            EXPECT_EQ(cubes[i]->Get<MeshRenderer>()->IsSeen(), cases[i].isSeen) << "case " << i;
    }
}

TEST_F(VisibilityTest, AnObjectIsSeenWhileAnyOfItsRenderersIs) {
    Object& object = AddCube({0, 0, 10});
    MeshRenderer& first = *object.Get<MeshRenderer>();
    object.Add<MeshRenderer>().SetMesh(cube);
    game.Advance(0.02f);
    // The second renderer is still in view, so the object must not be told anything, neither now
    // nor twice when both go.
    first.SetEnabled(false);
    game.Advance(0.02f);
    EXPECT_EQ(Told(object), "S");
    object.SetActive(false);
    game.Advance(0.02f);
    EXPECT_EQ(Told(object), "SU");
}

TEST_F(VisibilityTest, CopiesOfSeenObjectsBeginUnseen) {
    Object& object = AddCube({0, 0, 10});
    game.Advance(0.02f);
    Object& copy = game.world.Copy(object, {.position = Vec3{0, 0, -10}});
    game.Advance(0.02f);
    // The copy is made from a seen object but stands behind the camera, so the seen state must not
    // be copied along.
    EXPECT_FALSE(copy.Get<MeshRenderer>()->IsSeen());
    // Taking the copy away must not disturb what is known of the original.
    copy.DestroyNow();
    game.Advance(0.02f);
    EXPECT_TRUE(object.Get<MeshRenderer>()->IsSeen());
}

TEST_F(VisibilityTest, PointsAndRaysOfTheScreenFitTogether) {
    camera.object->SetPose({1, 2, 3}, Turned({20, 130, 0}));
    const Vec2 middle = game.visibility.pixels / 2;
    const Vec3 ahead = camera.ScreenPoint(camera.object->ToWorld({0, 0, 7}));
    EXPECT_NEAR(ahead.x, middle.x, 0.01f);
    EXPECT_NEAR(ahead.y, middle.y, 0.01f);
    // The z of a screen point is the depth before the camera, in world units.
    EXPECT_NEAR(ahead.z, 7, 1e-4f);
    EXPECT_GT(camera.ScreenPoint(camera.object->ToWorld({1, 0, 7})).x, middle.x);
    // Screen y grows downwards, so a point higher up has the smaller y.
    EXPECT_LT(camera.ScreenPoint(camera.object->ToWorld({0, 1, 7})).y, middle.y);
    for (const float size : {0.f, 30.f}) {
        camera.OrthographicSize = size;
        const Camera::Ray ray = camera.RayThrough({200, 650});
        // The way back starts at ray.from and not at the camera, since parallel rays differ only
        // in where they begin. Any point along the ray, here 12 ahead, must land on the pixel it
        // came from.
        const Vec3 back = camera.ScreenPoint(ray.from + ray.direction * 12);
        EXPECT_NEAR(back.x, 200, 0.05f);
        EXPECT_NEAR(back.y, 650, 0.05f);
    }
}
