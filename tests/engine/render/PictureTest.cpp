/*
 * Draws small worlds into a blind picture and checks what it holds by its counts of meshes and
 * triangles, not by its pixels. A frame is an Advance of the game followed by a Draw, so a change
 * in the world is expected in the counts only after both. The first tests cover coming and going
 * objects, text widths and failures; the fixture at the end moves a camera along a street to see
 * when fine meshes come and go.
 */
#include "engine/render/Picture.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Painter.h"

#include <thread>

namespace {

std::shared_ptr<MeshData> Plate(Color color) {
    auto mesh = std::make_shared<MeshData>();
    for (const Vec3 at : {Vec3{-1, 0, -1}, Vec3{1, 0, -1}, Vec3{1, 0, 1}, Vec3{-1, 0, 1}})
        mesh->vertices.push_back({.pos = at, .normal = {0, 1, 0}, .color = color});
    // Both triangles wind so that the cross product of their edges points up, as the normals do:
    // for 0, 2, 1 it is {2, 0, 2} x {2, 0, 0} = {0, 4, 0}.
    mesh->lists[MeshData::Both] = {0, 2, 1, 0, 3, 2};
    return mesh;
}

struct Lifting : Shaper {
    std::span<const std::string> Names() const override {
        // Static because the returned span only points at the names and must not outlive them.
        static const std::string names[] = {"Lift"};
        return names;
    }
    void Shape(std::span<const float> weights, MeshData& out) const override {
        // Weights count in hundredths and follow the order of Names, so a "Lift" of 40 raises each
        // vertex by 0.4.
        for (Vertex& v : out.vertices) v.pos.y += weights[0] / 100;
    }
};

// Somebody of everything that a picture has to deal with.
void AddAll(Object& stage, const std::shared_ptr<Material>& material) {
    stage.AddChild("still").Add<MeshRenderer>([&](MeshRenderer& r) {
        r.IsStatic = true;
        r.SetMesh(Plate(0xff0000));
        r.SetMaterial(material);
    });
    stage.AddChild("face").Add<MeshRenderer>([&](MeshRenderer& r) {
        r.SetMesh(Plate(0x00ff00));
        r.SetShaper(std::make_shared<Lifting>());
        r.SetShape("Lift", 40);
    });
    Object& body = stage.AddChild("body");
    body.Add<SkinnedMeshRenderer>([&](SkinnedMeshRenderer& r) {
        r.SetMesh(Plate(0x0000ff));
        r.Bones = {body.AddChild("bone")};
        // One inverse for the one bone; the two lists have to match in length.
        r.BindInverse.resize(1);
    });
    stage.AddChild("lamp", {0, 2, 0}).Add<Light>();
}

} // namespace

TEST(Picture, FollowsAllThatComesChangesAndGoes) {
    // The picture outlives both games, so the second round also shows that nothing of the first
    // game's world is left in it.
    Picture picture({.width = 64, .height = 64, .isBlind = true});
    for (int round = 0; round < 2; ++round) {
        Game game;
        game.world.Add("eye", {0, 3, -6}).Add<Camera>();
        const auto material = std::make_shared<Material>("paper");
        for (int i = 0; i < 30; ++i) {
            Object& stage = game.world.Add("stage");
            AddAll(stage, material);
            game.Advance(0.02f);
            picture.Draw(game);
            // The still plate, the face and the body; the lamp has no mesh.
            EXPECT_EQ(picture.MeshCount(), 3);
            material->Set("_Outline", i % 2 ? 0.01f : 0.f);
            stage.SetPosition({0, 0, float(i)});
            stage.Child("face")->Get<MeshRenderer>()->SetShape("Lift", float(i));
            stage.Child("body")->Get<MeshRenderer>()->SetMaterial(material);
            // Every third round, beginning with the first, switches the static plate off, so that
            // it is destroyed while inactive.
            stage.Child("still")->SetActive(i % 3);
            game.Advance(0.02f);
            picture.Draw(game);
            stage.DestroyNow();
        }
        game.Advance(0.02f);
        picture.Draw(game);
        EXPECT_EQ(picture.MeshCount(), 0);
    }
}

TEST(Picture, TextsAreAsWideBeforeTheFirstOneAsAfterwards) {
    Picture picture({.width = 1280, .height = 720, .isBlind = true});
    Game game;
    // Measured before any Draw; a layout made that early must still fit once text has been drawn.
    const float width = ui::TextWidth("セーブデータ", 20);
    picture.Draw(game);
    EXPECT_EQ(ui::TextWidth("セーブデータ", 20), width);
}

TEST(Picture, TellsOfAPhotoThatCannotBeWritten) {
    Picture picture({.width = 64, .height = 64, .isBlind = true});
    Game game;
    game.visibility.photo = "/nowhere/photo.png";
    // The loss may be told some frames after the photo was asked for, so this waits up to 500
    // times 10 milliseconds and ends as soon as it is known.
    for (int i = 0; i < 500 && !game.visibility.isPhotoLost; ++i) {
        picture.Draw(game);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_TRUE(game.visibility.isPhotoLost);
}

TEST(Picture, SaysWhatIsMissingWithoutADisplay) {
    const char* before = std::getenv("DISPLAY");
    // Copied at once, as setenv may invalidate the text that getenv points to.
    const std::string display = before ? before : "";
    setenv("DISPLAY", ":4095", 1);
    EXPECT_THROW(Picture({}), NoPicture);
    if (before) setenv("DISPLAY", display.c_str(), 1);
}

namespace {

// A street of houses: many triangles near by, two from afar.
class PictureOfAStreet : public testing::Test {
protected:
    static constexpr size_t kHouses = 20, kFine = 10'000;

    // The longest street ends at 19 * 200 = 3800, so no house is lost to the far limit.
    PictureOfAStreet() { eye.Add<Camera>().Far = 4000; }
    void AddHouse(Vec3 at) {
        const auto mesh = Plate(0xffffff);
        for (size_t i = 0; i < 3 * kFine; ++i) {
            // The index is taken before its vertex is added and so names the new one. No vertex is
            // shared: 30,000 of them make the 10,000 triangles of the near list.
            mesh->lists[MeshData::Near].push_back(uint32_t(mesh->vertices.size()));
            mesh->vertices.push_back(mesh->vertices[i % 3]);
        }
        mesh->Tighten();
        game.world.Add("house", at).Add<MeshRenderer>([&](MeshRenderer& r) {
            r.IsStatic = true;
            r.NearDistance = 40;
            r.SetMesh(mesh);
        });
    }
    size_t FineHousesFrom(float z, int frames) {
        eye.SetPosition({0, 1, z});
        for (int i = 0; i < frames; ++i) game.Advance(0.02f), picture.Draw(game);
        // The division drops the two coarse triangles of each house: 20 houses with one fine among
        // them give at most 10,040 / 10,000 = 1.
        return picture.TriangleCount() / kFine;
    }

    Picture picture{{.width = 64, .height = 64, .isBlind = true}};
    Game game;
    Object& eye = game.world.Add("eye");
};

TEST_F(PictureOfAStreet, DetailComesAheadOfTheCameraAndGoesBehindIt) {
    for (size_t i = 0; i < kHouses; ++i) AddHouse({0, 0, 200 * float(i)});
    EXPECT_EQ(FineHousesFrom(-100, 1), 0);
    EXPECT_EQ(picture.MeshCount(), kHouses) << "the first picture has no gaps";
    // At 50 and even at 70 from the first house its detail is there, though NearDistance is 40; at
    // 100 it is not. The margin keeps detail from coming and going with each small step.
    EXPECT_EQ(FineHousesFrom(-50, 2), 1) << "before it shows";
    EXPECT_EQ(FineHousesFrom(-70, 2), 1) << "for who turns round";
    // The house at 400 is 10 away and the first one 390, so a count of 1 also means that the first
    // has lost its detail.
    EXPECT_EQ(FineHousesFrom(390, 2), 1);
    EXPECT_EQ(FineHousesFrom(500, 2), 0);
}

TEST_F(PictureOfAStreet, AfterAWarpDetailComesALittleEachFrameButWhatIsCloseAtOnce) {
    for (size_t i = 0; i < kHouses; ++i) AddHouse({0, 0, 510 + float(i)});
    for (const float z : {1002.f, 1003.f, 1004.f}) AddHouse({0, 1, z});
    EXPECT_EQ(FineHousesFrom(0, 2), 0);
    // All twenty houses are 10 to 29 away, within NearDistance, yet one frame brings only one of
    // them.
    EXPECT_EQ(FineHousesFrom(500, 1), 1);
    EXPECT_EQ(FineHousesFrom(500, kHouses), kHouses);
    // These three are 2 to 4 from the eye and may not wait for their turn; the twenty left behind
    // no longer count.
    EXPECT_EQ(FineHousesFrom(1000, 1), 3);
}

} // namespace
