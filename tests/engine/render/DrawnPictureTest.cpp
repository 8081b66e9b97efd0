// What is to be seen on real pictures, drawn on a display without a screen.
#include "HiddenDisplay.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Outlook.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Picture.h"
#include "engine/render/Sprites.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Panels.h"

#include <array>

namespace {

// Gives each of the six faces four vertices of its own, so that edges stay sharp: a corner shared
// between faces could hold only one normal.
std::shared_ptr<MeshData> Box(Vec3 half, Color color) {
    auto mesh = std::make_shared<MeshData>();
    for (size_t axis = 0; axis < 3; ++axis)
        for (const float side : {-1.f, 1.f}) {
            Vec3 normal, across, along;
            normal[axis] = side;
            // The sign goes into across as well, so that across x along equals the normal on both
            // sides. For x that is y x z = x and -y x z = -x, and all faces wind the same way seen
            // from outside.
            across[(axis + 1) % 3] = side;
            along[(axis + 2) % 3] = 1;
            const uint32_t first = uint32_t(mesh->vertices.size());
            for (const Vec2 corner : {Vec2{-1, -1}, Vec2{1, -1}, Vec2{1, 1}, Vec2{-1, 1}})
                mesh->vertices.push_back(
                    {.pos = (normal + across * corner.x + along * corner.y) * half,
                     .normal = normal,
                     .color = color,
                     .surface = Surface::Matt});
            for (const uint32_t i : {0, 1, 2, 0, 2, 3})
                mesh->lists[MeshData::Both].push_back(first + i);
        }
    return mesh;
}

struct DrawnPicture : testing::Test {
    HiddenDisplay display;
    Game game;
    Camera* camera = nullptr;
    Light* sun = nullptr;
    std::unique_ptr<Picture> picture;
    // Shared by all boxes that do not get another material, so a property set on it shows on each
    // of them.
    const std::shared_ptr<Material> paint = std::make_shared<Material>("paint");
    const std::shared_ptr<Material> ground = std::make_shared<Material>("ground", Look::Ground);
    std::vector<uint8_t> pixels;
    static constexpr int kWidth = 320, kHeight = 180;

    void SetUp() override {
        // Skipping here also keeps the test's body from running, so the tests can rely on picture,
        // camera and sun.
        if (!std::getenv("DISPLAY")) GTEST_SKIP() << "needs a display, or Xvfb";
        picture = std::make_unique<Picture>(Picture::Options{.width = kWidth, .height = kHeight});
        picture->SetQuality({.hasOcclusion = false, .hasBloom = false, .samples = 1});
        Object& head = game.world.Add("camera", {0, 3, -5});
        head.LookAt({0, 0.5f, 3});
        camera = &head.Add<Camera>();
        camera->FieldOfView = 60;
        // At 45 degrees a shadow is as long as the thing is high, and it falls towards +x.
        sun = &game.world.Add("sun", {}, {45, 90, 0}).Add<Light>(); // from the left
        sun->Shines = Light::Kind::Sun;
        sun->Strength = 0.95f;
        sun->Tint = 0xffffff;
    }
    // Each look but Ground gets the common paint; for another one, the material has to be replaced
    // afterwards, as AddSea does.
    Object& Add(Vec3 at, Vec3 half, Color color, bool isStatic = true, Look look = Look::Solid) {
        Object& object = game.world.Add("box", at);
        object.Add<MeshRenderer>([&](MeshRenderer& r) {
            r.IsStatic = isStatic;
            r.SetMesh(Box(half, color));
            r.SetMaterial(look == Look::Ground ? ground : paint);
        });
        return object;
    }
    void AddSea() {
        Add({0, -0.5f, 0}, {300, 0.5f, 300}, 0x2080a0)
            .Get<MeshRenderer>()
            ->SetMaterial(std::make_shared<Material>("sea", Look::Water));
    }
    // The world moves on by 0.02 seconds before it is drawn, so changes made by a test have gone
    // through one frame of the game by the time pixels is filled.
    void Draw() {
        game.Advance(0.02f);
        pixels = picture->Pixels(game);
    }
    // Reads the pixel that covers a place in the world, so the place must be in view with nothing
    // before it. Rows are kWidth pixels of four bytes; the picture may grow in height and this
    // still holds, but not in width.
    std::array<int, 3> At(Vec3 world) const {
        const Vec3 pixel = camera->ScreenPoint(world);
        const uint8_t* p = &pixels[size_t((int(pixel.y) * kWidth + int(pixel.x)) * 4)];
        return {p[0], p[1], p[2]};
    }
    int Brightness(Vec3 world) const {
        const auto [r, g, b] = At(world);
        return r + g + b;
    }
};

} // namespace

TEST_F(DrawnPicture, ThingsAreWhereTheyShouldBeInTheRightLight) {
    Add({0, -0.5f, 0}, {30, 0.5f, 30}, 0xa0a0a0, true, Look::Ground);
    Object& blue = Add({-1.5f, 0.5f, 1}, {0.5f, 0.5f, 0.5f}, 0x2040ff);
    Add({-3.5f, 0.5f, 1}, {0.5f, 0.5f, 0.5f}, 0x2040ff);
    Object& red = Add({1.5f, 0.5f, 1}, {0.5f, 0.5f, 0.5f}, 0xff2020, false);
    game.visibility.environment.cloud = 0;
    Draw();
    const auto [r, g, b] = At({1.5f, 1, 1});
    EXPECT_GT(r, 2 * b);
    const auto [r2, g2, b2] = At({-1.5f, 1, 1});
    EXPECT_GT(b2, 2 * r2);
    // The red box ends at x = 2 and is 1 high, so its shadow reaches to x = 3 and covers 2.4. The
    // lit place lies in front of all the boxes.
    const Vec3 lit{0.5f, 0, -1}, shaded{2.4f, 0, 1}; // the shadow falls to the right
    EXPECT_LT(Brightness(shaded), Brightness(lit) * 0.8f);
    const std::array<int, 3> sky = At({0, 10, 60});
    EXPECT_GT(sky[2], sky[0]) << "a blue sky";

    // Static things of one material may be drawn together, so hiding one must neither leave it in
    // the picture nor take its neighbour away.
    blue.SetActive(false);            // while its static neighbour stays
    red.SetPosition({1.5f, 0.5f, 4}); // its shadow goes with it
    Draw();
    EXPECT_GT(Brightness(shaded), Brightness(lit) * 0.9f);
    EXPECT_LT(Brightness({2.4f, 0, 4}), Brightness(lit) * 0.85f);
    // Where the blue top was, the grey ground behind it shows now.
    EXPECT_LT(At({-1.5f, 1, 1})[2], 1.5f * At({-1.5f, 1, 1})[0]);
    EXPECT_GT(At({-3.5f, 1, 1})[2], 2 * At({-3.5f, 1, 1})[0]);
}

TEST_F(DrawnPicture, AFarWallThatTheSunGrazesHasNoStripes) {
    Add({0, -0.5f, 0}, {200, 0.5f, 200}, 0xa0a0a0, true, Look::Ground);
    Add({0, 10, 60}, {40, 10, 1}, 0xc0c0c0);
    Add({-5, 1, 0}, {1, 1, 1}, 0xc0c0c0);
    sun->object->SetAngles({35, 65, 0});
    Draw();
    // Above the 765 that three channels can add up to, so the first sample replaces it.
    int darkest = 999, brightest = 0;
    for (float x = -15; x < 15; x += 0.5f)
        for (float y = 4; y < 12; ++y) {
            // The wall's front face is at z = 59. It is evenly lit, so a difference between
            // samples can only come from the wall shading itself.
            darkest = std::min(darkest, Brightness({x, y, 59}));
            brightest = std::max(brightest, Brightness({x, y, 59}));
        }
    EXPECT_LT(brightest - darkest, 8);
}

TEST_F(DrawnPicture, AWireIsWholeFromAfarAndPaler) {
    // Without samples there is no smoothing of edges to help, so the wire itself has to turn paler
    // instead of thinner.
    picture->SetQuality(
        {.hasShadows = false, .hasOcclusion = false, .hasBloom = false, .samples = 0});
    Add({0, 0, 60}, {100, 100, 1}, 0xffffff);
    Draw();
    // The same view without the wire; what is missing from it later is the wire's darkness.
    const std::vector<uint8_t> wall = pixels;
    const Vec3 path[] = {{-4, 3, 4}, {28, 7, 50}}; // its end is a tenth of a pixel wide
    auto wire = std::make_shared<MeshData>();
    AddWire(*wire, path, 0x000000, 0.013f);
    game.world.Add("wire").Add<MeshRenderer>([&](MeshRenderer& r) {
        r.SetMesh(wire);
        r.SetMaterial(std::make_shared<Material>("wire", Look::Wire));
    });
    Draw();
    std::vector<int> darkness;
    // Three pixels at either end are left out, where the wire covers a column only in part.
    const int from = int(camera->ScreenPoint(path[0]).x) + 3,
              to = int(camera->ScreenPoint(path[1]).x) - 3;
    for (int x = from; x < to; ++x) {
        int& here = darkness.emplace_back();
        // Adds up the whole column, so it does not matter on which rows the wire lies or over how
        // many it is spread.
        for (int y = 0; y < kHeight; ++y)
            here += wall[size_t((y * kWidth + x) * 4)] - pixels[size_t((y * kWidth + x) * 4)];
    }
    ASSERT_GT(darkness.size(), 100);
    for (size_t i = 1; i < darkness.size(); ++i) {
        // A gap would give a column near 0, far below 0.6 of the one before it.
        EXPECT_GT(darkness[i], 0.6f * float(darkness[i - 1])) << "broken at " << i;
        EXPECT_LT(darkness[i], 1.6f * float(darkness[i - 1])) << "broken at " << i;
    }
    EXPECT_GT(darkness.front(), 3 * darkness.back());
    EXPECT_GT(darkness.back(), 5);
}

TEST_F(DrawnPicture, ShadeAtALedgeHasNoGrainOnAWallThatLeadsAway) {
    Add({2.6f, 2, 6}, {0.1f, 4, 12}, 0xc0c0c0);
    Add({2.4f, 2, 6}, {0.1f, 0.04f, 12}, 0xc0c0c0);
    sun->Strength = 0;
    // Unlike SetUp, this does not switch occlusion off, and with the sun at 0 the shade at the
    // ledge is what remains to be seen.
    picture->SetQuality({.hasBloom = false, .samples = 1});
    Draw();
    const uint8_t* above = &pixels[size_t(50 * kWidth * 4)]; // the ledge
    int grain = 0;
    for (int x = 190; x < 310; ++x)
        grain += std::abs(2 * above[x * 4] - above[x * 4 - 4] - above[x * 4 + 4]);
    EXPECT_LT(grain, 30);
}

TEST_F(DrawnPicture, SnowLiesAndFallsOnlyWhereNoRoofIs) {
    Add({0, -0.5f, 0}, {30, 0.5f, 30}, 0x404040, true, Look::Ground);
    ground->Set("_Snow", 1.f);
    auto roofs = std::make_shared<TextureData>(); // over the left half
    roofs->width = 16, roofs->height = 1;
    // Eight texels of 255, then eight of 0: the second resize keeps the first 32 bytes. The same
    // picture serves the ground as its roofs and the flakes as their texture.
    roofs->rgba.resize(32, 255);
    roofs->rgba.resize(64, 0);
    ground->Set("_Roofs", roofs);
    ground->Set("_Roofed", Vec4{0, 0, 0, 20});
    auto flakes = std::make_shared<MeshData>();
    for (const float x : {-2.f, 2.f}) AddSprite(*flakes, {x, 1, 0}, 0x00ff00, 1);
    const auto red = std::make_shared<Material>("flakes", Look::Falling);
    red->Set("_Color", Vec4{1, 0, 0, 1});
    red->Set("_MainTex", roofs);
    red->Set("_MainTexOffset", Vec4{20, 20, 0, 0});
    red->Set("_Fallen", Vec4{10, 10, 10, 1}); // half a box: each is at its place
    red->Set("_Drop", Vec4{0.3f, 0.3f, 0, 0});
    MeshRenderer& falling = game.world.Add("flakes").Add<MeshRenderer>();
    falling.SetMesh(flakes);
    falling.SetMaterial(red);
    Draw();
    EXPECT_GT(Brightness({3, 0, 6}), Brightness({-3, 0, 6}) * 2);
    // Red is compared with blue because snow on the ground is bright in both and would pass for a
    // flake by brightness alone.
    EXPECT_GT(At({2, 1, 0})[0], 2 * At({2, 1, 0})[2]);
    EXPECT_LT(At({-2, 1, 0})[0], 2 * At({-2, 1, 0})[2]);
}

TEST_F(DrawnPicture, LampsLightTheNightAround) {
    Add({0, -0.5f, 0}, {30, 0.5f, 30}, 0xa0a0a0, true, Look::Ground);
    game.world.Add("lamp", {-2, 2, 2}).Add<Light>([](Light& lamp) {
        lamp.OnlyAtNight = true;
        lamp.Reach = 5;
    });
    Draw();
    // The second place is 5 to the side and 2 below the lamp, about 5.4 away and so beyond its
    // reach of 5.
    const Vec3 below{-2, 0, 2}, away{3, 0, 2};
    EXPECT_NEAR(Brightness(below), Brightness(away), 30);
    const int day = Brightness(away);
    // Replaces the environment as a whole, so what is not named here goes back to its default.
    game.visibility.environment = {
        .zenith = 0x141c48, .horizon = 0x3a4a86, .ground = 0x20264a, .night = 1};
    sun->Strength = 0.1f;
    Draw();
    EXPECT_LT(Brightness(away), day / 2);
    EXPECT_GT(Brightness(below), Brightness(away) * 1.5f);
}

TEST_F(DrawnPicture, LampsFarBelowLightTheGroundOnAllSidesAlike) {
    Add({0, -0.5f, 0}, {300, 0.5f, 300}, 0xa0a0a0, true, Look::Ground);
    game.visibility.environment = {
        .zenith = 0x141c48, .horizon = 0x3a4a86, .ground = 0x20264a, .night = 1};
    sun->Strength = 0;
    Object& lamp = game.world.Add("lamp");
    lamp.Add<Light>([](Light& light) {
        light.Strength = 40;
        light.Reach = 20;
    });
    for (const float far : {60.f, 100.f, 160.f}) {
        SCOPED_TRACE(far);
        camera->object->SetPosition({0, far, 0});
        camera->object->SetAngles({45, 0, 0});
        lamp.SetPosition({0, 6, far});
        Draw();
        // Both places are 6 to the side and 6 below, about 8.5 from the lamp, and should get the
        // same light. The one at x = 40 is out of reach and shows the ground unlit.
        const int nearer = Brightness({0, 0, far - 6}), farther = Brightness({0, 0, far + 6});
        EXPECT_NEAR(nearer, farther, 0.2f * float(nearer));
        EXPECT_GT(farther, Brightness({40, 0, far}) * 1.2f);
    }
}

TEST_F(DrawnPicture, WetGroundIsDarkAsSoonAsTheDayHasBeenSkipped) {
    Add({0, -0.5f, 0}, {30, 0.5f, 30}, 0x808080, true, Look::Ground);
    ground->Set("_Metallic", 0.8f);
    ground->Set("_Glossiness", 0.8f);
    Draw();
    Environment& air = game.visibility.environment;
    air.zenith = 0x0c1430, air.horizon = 0x1c2850, air.ground = 0x101418;
    air.night = 1, air.ambient = 0.2f;
    sun->Strength = 0;
    Draw();
    // The first picture after the change has to match the one twelve frames later; a reflection
    // that only gradually follows the sky would still hold the day.
    const int atOnce = Brightness({0, 0, 3});
    for (int i = 0; i < 12; ++i) Draw();
    EXPECT_NEAR(atOnce, Brightness({0, 0, 3}), 12);
}

TEST_F(DrawnPicture, WetGroundMirrorsNoSunThatCloudsHide) {
    Add({0, -0.5f, 0}, {30, 0.5f, 30}, 0x808080, true, Look::Ground);
    ground->Set("_Metallic", 0.8f);
    ground->Set("_Glossiness", 0.8f);
    camera->object->SetPosition({0, 10, -10});
    camera->object->LookAt({});
    // The light comes down at 45 degrees towards the camera, which looks at the origin at 45
    // degrees too, so the sun's mirror image lies just there.
    sun->object->SetAngles({45, 180, 0}); // from ahead
    sun->Strength = 0.15f;
    const auto glare = [&](float gloom) {
        game.visibility.environment.gloom = gloom;
        Draw();
        // Taking off a place 7 to the side leaves the mirrored sun alone, whatever gloom does to
        // the ground as a whole.
        return Brightness({}) - Brightness({7, 0, 0});
    };
    const int clear = glare(0);
    EXPECT_GT(clear, 150);
    EXPECT_LT(glare(1), clear / 4);
}

TEST_F(DrawnPicture, CloudsHideTheSunsPathOnTheSeaAndDoNotWhirlAroundIt) {
    AddSea();
    sun->object->SetAngles({20, 180, 0}); // from ahead
    sun->Strength = 0.15f;
    Environment& air = game.visibility.environment;
    air.cloud = 1;
    const auto steepest = [&](Vec3 towards) { // between neighbours, across the picture
        camera->object->LookAt(camera->object->Position() + towards);
        Draw();
        int most = 0;
        // Compares each byte with the same channel of the pixel to its left. The first pixel of a
        // row is passed over, because the one before it in memory is the end of the row above.
        for (size_t i = 4; i < pixels.size(); ++i)
            if (i / 4 % kWidth) most = std::max(most, std::abs(pixels[i] - pixels[i - 4]));
        return most;
    };
    const int glitter = steepest({0, -0.8f, 1});
    air.gloom = 1;
    EXPECT_LT(steepest({0, -0.8f, 1}), glitter / 2);
    camera->FieldOfView = 20;
    // Looks straight into the sun through a narrow field; a whirl in the clouds would show as
    // steep changes around it.
    EXPECT_LT(steepest(-sun->object->Forward()), 12);
}

TEST_F(DrawnPicture, WavesStandStillWhileTimeDoes) {
    AddSea();
    Draw();
    const std::vector<uint8_t> before = pixels;
    for (const float pace : {0.f, 1.f}) {
        game.time.Scale = pace;
        Draw();
        // At pace 0 the pictures must agree to the byte; at pace 1 they must differ, which shows
        // that the water moves at all.
        EXPECT_EQ(pixels == before, pace == 0) << pace;
    }
}

TEST_F(DrawnPicture, ColoursComeFromAllLevels) {
    MeshRenderer& left = *Add({-1, 1, 1}, {0.5f, 0.5f, 0.5f}, 0xffffff).Get<MeshRenderer>();
    MeshRenderer& right = *Add({1, 1, 1}, {0.5f, 0.5f, 0.5f}, 0xffffff).Get<MeshRenderer>();
    const auto colours = [&] { // the strongest of each
        Draw();
        std::string both;
        for (const float x : {-1.f, 1.f}) {
            const std::array<int, 3> rgb = At({x, 1, 0.5f});
            // The boxes are white, so the strongest channel at each front face tells which level
            // the colour came from.
            both += "rgb"[std::ranges::max_element(rgb) - rgb.begin()];
        }
        return both;
    };
    paint->Set("_Color", Vec4{1, 0, 0, 1});
    EXPECT_EQ(colours(), "rr");
    // Gives this box a material of its own; the left one must stay with the shared red.
    right.OwnMaterial()->Set("_Color", Vec4{0, 1, 0, 1});
    EXPECT_EQ(colours(), "rg");
    Properties over;
    over.Set("_Color", Vec4{0, 0, 1, 1});
    left.SetOverride(over);
    EXPECT_EQ(colours(), "bg");
    // An empty override takes the blue away again and lets the shared material through.
    left.SetOverride({});
    EXPECT_EQ(colours(), "rg");

    const auto black = Box({0.5f, 0.5f, 0.5f}, 0x000000);
    // The uv picks the dye: {0, 1} goes with dyes[1] here as {1, 0} goes with dyes[0] in the
    // figure below. The vertices are black, so what is seen is the dye.
    for (Vertex& vertex : black->vertices) vertex.uv = {0, 1};
    const auto cloth = std::make_shared<Material>("cloth"), dye = std::make_shared<Material>("dye");
    cloth->dyes[1] = dye;
    right.SetMesh(black);
    right.SetMaterial(cloth);
    for (const auto& [color, seen] : {std::pair{Vec4{0, 0, 1, 1}, "rb"}, {{0, 1, 0, 1}, "rg"}}) {
        // The dye is changed in place and the cloth is not set again, so the change has to be
        // found through the material that refers to it.
        dye->Set("_Color", color);
        EXPECT_EQ(colours(), seen);
    }
}

class Blusher : public Shaper {
public:
    std::span<const std::string> Names() const override { return names_; }
    void Shape(std::span<const float> weights, MeshData& out) const override {
        // Writes the colour of each vertex anew for either weight, so going back to 0 brings back
        // the green that the hat began with.
        for (Vertex& vertex : out.vertices) vertex.color = weights[0] > 50 ? 0xff0000 : 0x00ff00;
    }

private:
    const std::vector<std::string> names_{"blush"};
};

// Some way off the two are drawn as one.
TEST_F(DrawnPicture, AFigureLooksAsItIsNowFromAllDistances) {
    const auto cloth = std::make_shared<Material>("cloth"), dye = std::make_shared<Material>("dye");
    cloth->dyes[0] = dye;
    const auto black = Box({0.5f, 1, 0.5f}, 0x000000);
    for (Vertex& vertex : black->vertices) vertex.uv = {1, 0};
    Object& figure = game.world.Add("figure");
    Object &body = figure.AddChild("body"), &head = figure.AddChild("head", {0, 2, 0});
    auto& clothes = body.Add<SkinnedMeshRenderer>([&](SkinnedMeshRenderer& r) {
        // One bone with an unchanged bind pose makes the body follow the figure stiffly.
        r.Bones = {figure};
        r.BindInverse = {Mat4{}};
        r.SetMesh(black);
        r.SetMaterial(cloth);
    });
    figure.Add<Animator>([&](Animator& animator) { animator.Body = clothes; });
    Object& hat = head.AddChild("hat");
    auto& blusher = hat.Add<MeshRenderer>([&](MeshRenderer& r) {
        r.SetMesh(Box({0.5f, 0.5f, 0.5f}, 0x00ff00));
        r.SetMaterial(paint);
        r.SetShaper(std::make_shared<Blusher>());
    });
    for (const float z : {4.f, 20.f}) {
        const Vec3 front{0, 0, z - 0.5f};
        const auto colours = [&] { // of clothes, head, and beside the head
            Draw();
            std::string seen;
            for (const Vec3 at : {Vec3{0, 0, 0}, {0, 2, 0}, {1.5f, 2, 0}}) {
                const std::array<int, 3> rgb = At(front + at);
                const auto most = std::ranges::max_element(rgb);
                // A letter only where the strongest channel is more than twice the weakest: 200,
                // 40, 30 is r, while a paler sky gives a dash.
                seen +=
                    *most > 2 * *std::ranges::min_element(rgb) ? "rgb"[most - rgb.begin()] : '-';
            }
            return seen;
        };
        figure.SetPosition({0, 0, z});
        dye->Set("_Color", Vec4{1, 0, 0, 1});
        EXPECT_EQ(colours(), "rg-") << z;
        // From here on each change comes after a picture has been drawn, so anything joined
        // together for the distance has to be renewed for colour, place, shape and visibility.
        dye->Set("_Color", Vec4{0, 0, 1, 1});
        head.SetLocalPosition({1.5f, 2, 0});
        EXPECT_EQ(colours(), "b-g") << z;
        blusher.SetShape(0, 100);
        EXPECT_EQ(colours(), "b-r") << z;
        blusher.SetShape(0, 0);
        hat.SetActive(false);
        EXPECT_EQ(colours(), "b--") << z;
        // Puts hat and head back, so the second distance starts from the same figure.
        hat.SetActive(true);
        head.SetLocalPosition({0, 2, 0});
        EXPECT_EQ(colours(), "bg-") << z;
    }
}

TEST_F(DrawnPicture, SimpleSurfacesKnowLampsOfRoomsAndABeam) {
    picture->SetQuality({.hasShadows = false,
                         .hasOcclusion = false,
                         .hasBloom = false,
                         .samples = 0,
                         .hasSimpleSurfaces = true});
    sun->Strength = 0.1f;
    game.visibility.environment.night = 1;
    // Set on the ground's material alone; it is what keeps the lamplight of rooms off the lawn
    // while the other floor gets it.
    ground->Set("_Outdoors", 1.f);
    const Vec3 lawn{-1.5f, 0, 1}, inRoom{1.5f, 0, 1};
    for (const Vec3 at : {lawn, inRoom})
        Add(at - Vec3{0, 0.5f, 0}, {1, 0.5f, 1}, 0x808080, true,
            at == lawn ? Look::Ground : Look::Solid);
    Draw();
    // Measured before any lamp is on, and the measure for both floors from here on, since they
    // have the same colour.
    const int dark = Brightness(lawn);
    EXPECT_NEAR(Brightness(inRoom), dark, 12);
    game.visibility.environment.lamplight = 1;
    Draw();
    EXPECT_GT(Brightness(inRoom), dark * 1.3f);
    EXPECT_NEAR(Brightness(lawn), dark, 3);

    game.visibility.environment.lamplight = 0;
    // Points straight down from 3 above the lawn; the other floor's middle is 3 to the side and
    // outside the cone.
    Object& lamp = game.world.Add("lamp", {-1.5f, 3, 1}, {90, 0, 0});
    lamp.Add<Light>([](Light& beam) {
        beam.Shines = Light::Kind::Spot;
        beam.Reach = 20;
        beam.Angle = 30;
    });
    Draw();
    EXPECT_GT(Brightness(lawn), dark * 1.3f);
    EXPECT_NEAR(Brightness(inRoom), dark, 12);
    lamp.SetActive(false);
    Draw();
    EXPECT_NEAR(Brightness(lawn), dark, 3);
}

TEST_F(DrawnPicture, SmallPeopleAreSeenWhereverTheyStandInTheRoom) {
    game.visibility.environment.isRoofed = true;
    game.world.Add("house").Add<Walls>().Rooms = {{.box = {{-9, -1, -9}, {9, 9, 9}}}};
    std::vector<Vec3> fronts;
    for (int i = 0; i < 20; ++i) {
        // Twenty places from x = -5.7 to 5.7, each child a little larger than the last, from 0.6
        // to 0.79.
        Object& child = game.world.Add("child", {0.6f * float(i) - 5.7f, 0.5f, 6});
        child.SetLocalScale(Vec3{0.6f + 0.01f * float(i)});
        child.Add<SkinnedMeshRenderer>([&](SkinnedMeshRenderer& r) {
            r.Bones = {child};
            r.BindInverse = {Mat4{}};
            r.SetMesh(Box({0.25f, 0.5f, 0.25f}, 0xff2020));
            r.SetMaterial(paint);
        });
        // Goes through the child's scale: the front of the smallest is only 0.15 before its
        // middle.
        fronts.push_back(child.ToWorld({0, 0, -0.25f}));
    }
    Draw();
    for (const Vec3 front : fronts) {
        const auto [r, g, b] = At(front);
        EXPECT_GT(r, 2 * b) << front.x;
    }
}

TEST_F(DrawnPicture, GlassesKeepTheirThinRimsFromSomeWayOff) {
    Object& figure = game.world.Add("figure", {0, 0, 20});
    auto& body = figure.AddChild("body").Add<SkinnedMeshRenderer>([&](SkinnedMeshRenderer& r) {
        r.Bones = {figure};
        r.BindInverse = {Mat4{}};
        r.SetMesh(Box({0.5f, 1, 0.5f}, 0x2020ff));
        r.SetMaterial(paint);
    });
    figure.Add<Animator>([&](Animator& animator) { animator.Body = body; });
    const Vec3 beside{0.01f}; // the rim is not in the middle of its object
    Object& glasses = figure.AddChild("glasses", {0, 0, -0.53f});
    glasses.Add<MeshRenderer>([&](MeshRenderer& r) {
        auto mesh = Box({0.08f, 0.004f, 0.004f}, 0xff2020);
        for (Vertex& vertex : mesh->vertices) vertex.pos += beside;
        // Box fills only the list Both, so after the swap the rim is in Far alone and Both is
        // empty.
        std::swap(mesh->lists[MeshData::Both], mesh->lists[MeshData::Far]);
        r.NearDistance = 0;
        r.SetMesh(mesh);
        r.SetMaterial(paint);
    });
    const Vec3 rim = glasses.ToWorld(beside);
    camera->object->LookAt(rim);
    // So narrow a field makes a rim 8 millimetres high cover several pixels at a distance of
    // almost 25.
    camera->FieldOfView = 0.5f;
    Draw();
    const auto [r, g, b] = At(rim);
    EXPECT_GT(r, 2 * b);
}

TEST_F(DrawnPicture, SignsShowWhatIsWrittenOnThemNow) {
    auto text = std::make_shared<TextureData>();
    text->width = text->height = 1;
    text->rgba = {255, 0, 0, 255};
    Object& sign = Add({0, 1, 1}, {1, 1, 0.1f}, 0xffffff);
    sign.Get<MeshRenderer>()->SharedMaterial()->Set("_MainTex",
                                                    std::shared_ptr<const TextureData>(text));
    Draw();
    EXPECT_GT(At({0, 1, 0.9f})[0], 2 * At({0, 1, 0.9f})[1]);
    picture->Resize(kWidth, kHeight * 2); // both grow
    text->width = 2;
    text->rgba = {0, 255, 0, 255, 0, 255, 0, 255};
    // The material still holds the same object, so the version is what tells that its size and
    // texels are new.
    ++text->version;
    Draw();
    EXPECT_EQ(pixels.size(), size_t(kWidth * kHeight * 2 * 4));
    EXPECT_GT(At({0, 1, 0.9f})[1], 2 * At({0, 1, 0.9f})[0]);
}

TEST_F(DrawnPicture, WhatDissolvesShowsWhatIsBehindIt) {
    Add({0, 1, 6}, {12, 8, 0.1f}, 0x2040ff);
    MeshRenderer& red = *Add({0, 1, 1}, {1, 1, 0.1f}, 0xff2020, false).Get<MeshRenderer>();
    float before = 256;
    for (const auto& [fade, least, most] :
         {std::tuple{0.f, 3.f, 255.f}, {0.5f, 0.5f, 2.f}, {1.f, 0.f, 0.3f}}) {
        Properties over;
        over.Set("_Fade", fade);
        red.SetOverride(over);
        Draw();
        const auto seen = At({0, 1, 0.9f});
        // Blue counts as at least 1, which avoids dividing by 0 and keeps the ratio at 255 or
        // less, below the 256 that before starts with.
        const float redness = float(seen[0]) / float(std::max<int>(seen[2], 1));
        EXPECT_GE(redness, least) << fade;
        EXPECT_LE(redness, most) << fade;
        EXPECT_LT(redness, before);
        before = redness;
    }
}

TEST_F(DrawnPicture, TexturesCanBeHalvedAndWholeAgain) {
    const auto stripes = std::make_shared<TextureData>();
    stripes->width = stripes->height = 2;
    stripes->rgba = {255, 0, 0, 255, 0, 0, 255, 255, 255, 0, 0, 255, 0, 0, 255, 255};
    paint->Set("_MainTex", stripes);
    paint->Set("_MainTexOffset", Vec4{0.25f, 0.25f, 0, 0}); // the middle of a red one
    Add({0, 0.5f, 1}, {1, 0.5f, 1}, 0xffffff);
    // Halving turns the four texels into one that is as blue as it is red, so red no longer leads
    // by 50. The third round shows that the full texture comes back.
    for (const bool isHalved : {false, true, false}) {
        picture->SetQuality({.hasOcclusion = false, .samples = 1, .hasHalfTextures = isHalved});
        Draw();
        const auto [r, g, b] = At({0, 1, 1});
        EXPECT_EQ(r < b + 50, isHalved) << r << ' ' << b;
    }
}

TEST_F(DrawnPicture, ParticlesAreDarkAtNightUnlessTheyGlow) {
    Add({0, -0.5f, 0}, {30, 0.5f, 30}, 0x000000, true, Look::Ground);
    const Vec3 smoke{-2, 1, 1}, fire{2, 1, 1};
    for (const Vec3 at : {smoke, fire})
        game.world.Add("particles", at).Add<ParticleSystem>([&](ParticleSystem& system) {
            system.Glows = at == fire;
            system.StartColor = system.EndColor = 0xff4040;
            // At speed 0 the particles stay where they begin, and the quarter of a second below
            // makes about 50 of them.
            system.StartSize = 1, system.Speed = 0, system.Rate = 200;
        });
    game.Advance(0.25f);
    Draw();
    const int byDay = At(smoke)[0];
    EXPECT_GT(byDay, 2 * At(smoke)[2]);
    game.visibility.environment.night = 1;
    Draw();
    EXPECT_LT(At(smoke)[0], byDay * 0.7f);
    EXPECT_GT(At(fire)[0], 240);
    // The fire was added last; its place turning dark afterwards confirms that it was the one
    // switched off.
    game.visibility.Particles().back()->object->SetActive(false);
    Draw();
    EXPECT_LT(At(fire)[0], 80);
}

// Not every desktop minds the least size of a window.
TEST_F(DrawnPicture, WhatHasNoSizeHindersNoPicture) {
    // With no half size all corners fall on one point, so neither the triangles nor the bounds
    // have any extent, whether drawn singly or as static.
    for (const bool isStatic : {false, true}) Add({0, 1, 3}, {}, 0xff2020, isStatic);
    EXPECT_NO_THROW(Draw());
}

TEST_F(DrawnPicture, WhatIsNearToASinglePointIsSeenAllTheSame) {
    game.world.Add("rainbow", {0, 1, 3}).Add<MeshRenderer>([&](MeshRenderer& r) {
        r.IsStatic = true;
        r.NearTo = Bounds{};
        r.SetMesh(Box({1, 1, 1}, 0xff2020));
        r.SetMaterial(paint);
    });
    Draw();
    EXPECT_GT(At({0, 1, 2})[0], 2 * At({0, 1, 2})[2]);
}

TEST_F(DrawnPicture, NoWindowIsTooSmall) {
    ui::Canvas& canvas = game.layers.Add<ui::Canvas>(1, true);
    canvas.Add<ui::Panel>(ui::Place{ui::kCenter, {}, {400, 300}}, "Title", ui::Icon::Help)
        .Add<ui::Button>(ui::Place{.size = {200, 60}}, "Press");
    // Each size is too small for the panel of 400 by 300 in at least one direction, so the layout
    // has to cope with less than no room.
    for (const auto& [width, height] :
         {std::pair{1280, 20}, {40, 720}, {3, 200}, {64, 36}, {1, 1}}) {
        picture->Resize(width, height);
        Draw();
        Draw(); // laid out for this size by now
        EXPECT_EQ(pixels.size(), size_t(width * height * 4));
    }
}
