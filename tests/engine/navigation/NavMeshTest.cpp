/*
 * Builds meshes from generated geometry or from the colliders of a live world, then asks for
 * paths, nearest points and rays to see whether the mesh agrees with the ground. The earlier tests
 * construct a NavMesh directly and look at its file, at props, area costs and doors. The later
 * ones let a NavigationBuilder gather the world, where doors, areas and moved objects change the
 * result during play. Work done in the background shows only after some frames, so those tests
 * advance the game before they ask again.
 */
#include "Ground.h"
#include "engine/Log.h"
#include "engine/navigation/NavGround.h"
#include "engine/navigation/NavigationBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <unistd.h>

namespace {

// Its own for every run, and gone afterwards.
struct Folder {
    // The path is initialised before this body runs, though declared below. The process id in it
    // keeps programs that run at once apart; tests of one program share the name in turn, each
    // removing the folder at its end.
    Folder() { std::filesystem::create_directories(path); }
    ~Folder() { std::filesystem::remove_all(path); }
    const std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("navigation-test-" + std::to_string(getpid()));
};

// A missing file gives an empty string, since the stream's iterator is then at its end from the
// start.
std::string BytesOf(const std::filesystem::path& path) {
    std::ifstream stream(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

std::shared_ptr<NavMesh> Use(Game& game, const NavGeometry& geometry) {
    auto mesh = std::make_shared<NavMesh>(geometry);
    game.navigation.SetMesh(mesh);
    return mesh;
}

TEST(NavMesh, AllRoomsOfASchoolAreReachedFromTheStreet) {
    Game game;
    Use(game, School());
    for (int floor = 0; floor < 3; ++floor)
        for (int room = 0; room < 4; ++room) {
            const Vec3 middle{float(room) * 9 + 4, float(floor) * kFloor, 7};
            const NavPath path = game.navigation.PathBetween({40, 0, -4}, middle);
            ASSERT_EQ(path.status, NavStatus::Complete) << floor << ' ' << room;
            EXPECT_LT(Distance(path.corners.back(), middle), 0.02f); // feet touch the floor
            EXPECT_GT(path.length, Distance({40, 0, -4}, middle));
        }
}

TEST(NavMesh, KnowsTheHeightOfSlopes) {
    Game game;
    NavGeometry ground = Field(8);
    ground.boxes.push_back({{0, 0, 0}, {2, 0.1f, 5}, Turned({-20, 0, 0}), kNavGround});
    ground.triangles.push_back({{5, 0.53f, -5}, {5, 0.53f, 5}, {8, 0.53f, -5}});
    Use(game, ground);
    for (const float z : {1.f, 2.f, 3.f}) {
        // The slab's middle plane goes through the origin and its top lies 0.1 off that plane,
        // which is 0.1 / cos 20 measured upright. At z 2 this makes 0.728 + 0.106 = 0.834.
        const float height = z * std::tan(Rad(20)) + 0.1f / std::cos(Rad(20));
        const auto found = game.navigation.Nearest({0, height, z}, 0.5f);
        ASSERT_TRUE(found);
        EXPECT_NEAR(found->y, height, 0.03f);
    }
    EXPECT_NEAR(game.navigation.Nearest({5.7f, 0.5f, -3}, 0.5f).value_or(Vec3{}).y, 0.53f, 0.01f);
    EXPECT_FALSE(game.navigation.Nearest({0, 3, 0}, 1));
}

TEST(NavMesh, FileIsUsedAsFarAsItFits) {
    const Folder folder;
    const auto path = folder.path / "cache", again = folder.path / "again";
    NavGeometry school = School();
    const NavMesh built(school, {}, path);
    const NavMesh second(school, {}, again);
    const std::string bytes = BytesOf(path);
    ASSERT_GT(bytes.size(), 1000u);
    EXPECT_EQ(bytes, BytesOf(again)); // whatever the threads did

    ForgetLog();
    const auto written = std::filesystem::last_write_time(path);
    EXPECT_EQ(NavMesh(school, {}, path).TileCount(), built.TileCount());
    // An unchanged time of writing shows that a file that fits is left alone and not written
    // again.
    EXPECT_EQ(std::filesystem::last_write_time(path), written);
    EXPECT_EQ(LogTotal().warnings, 0);

    for (const size_t length : {bytes.size() - 5, size_t(20), size_t(3)}) {
        // The temporary stream closes at the end of the statement, so the cut file is on the disk
        // before the mesh is made. Whether 5 bytes are lost or only 3 are left, the result is one
        // warning and a file with its full bytes back.
        std::ofstream(path, std::ios::binary) << bytes.substr(0, length);
        ForgetLog();
        const NavMesh rescued(school, {}, path);
        EXPECT_EQ(LogTotal().warnings, 1);
        EXPECT_EQ(BytesOf(path), bytes);
    }
    school.boxes.push_back(BoxBetween({0, 0, -5}, {1, 1, -4}));
    const NavMesh other(school, {}, path);
    EXPECT_NE(BytesOf(path), bytes);
}

TEST(NavMesh, FileThatCannotBeWrittenLeavesNothingOnTheDisk) {
    const Folder folder;
    // A directory holds the name that the file should get, so writing must fail. Only this
    // directory may be left: neither a new partial file nor the older cache.0 stays.
    std::filesystem::create_directory(folder.path / "cache");
    std::ofstream(folder.path / "cache.0") << "of a program that was killed";
    const NavMesh built(School(), {}, folder.path / "cache");
    const std::filesystem::directory_iterator left(folder.path);
    EXPECT_EQ(std::distance(begin(left), end(left)), 1);
}

TEST(NavMesh, OnlyTilesAroundAPropAreRebuilt) {
    Game game;
    const auto mesh = Use(game, Field(60));
    const Vec3 from{5, 0, 20}, to{30, 0, 20};
    EXPECT_TRUE(game.navigation.Ray(from, to).isFree);
    const NavGeometry prop{.boxes = {BoxBetween({18, 0, 15}, {19, 1, 25})}};
    EXPECT_EQ(mesh->Update(prop), 1);
    // Update takes the whole set of props, not additions, and returns how many tiles it rebuilt.
    // The same prop again costs nothing, and an empty set takes it away.
    EXPECT_EQ(mesh->Update(prop), 0);
    const NavRay ray = game.navigation.Ray(from, to);
    EXPECT_FALSE(ray.isFree);
    // The box begins at x 18, but the mesh already ends about 0.4 before it, as room for a body.
    EXPECT_NEAR(ray.end.x, 17.6f, 0.25f);
    // Straight on it would be 25; round the box's end at z 25, with the same room kept, it is
    // about 27.4.
    EXPECT_GT(game.navigation.PathBetween(from, to).length, 26.f);
    EXPECT_EQ(mesh->Update({}), 1);
    EXPECT_TRUE(game.navigation.Ray(from, to).isFree);
    EXPECT_EQ(mesh->Update({}), 0);
}

TEST(NavMesh, OpenLandInWideCellsKeepsItsSlopesTrunksAndWalls) {
    Game game;
    NavGeometry land; // four tiles in a row, rising by 30 degrees; the third has a terrace
    // Strictly above 96, so that x 96 is still below the step and 96.01 on top of it. The narrow
    // middle strip thus becomes a riser from 55.39 to 56.40, twice the climb of 0.5 set below.
    const auto height = [](float x) { return x * 0.577f + (x > 96 ? 1.f : 0.f); };
    for (const auto& [x0, x1] : {std::pair{0.f, 96.f}, {96.f, 96.01f}, {96.01f, 150.f}}) {
        const Vec3 a{x0, height(x0), 2}, b{x0, a.y, 36}, c{x1, height(x1), 36}, d{x1, c.y, 2};
        land.triangles.insert(land.triangles.end(), {{a, b, c}, {a, c, d}});
    }
    const auto at = [&](float x) { return Vec3{x, height(x), 20.3f}; };
    land.boxes.push_back({at(20.1f), {0.25f, 3, 0.25f}, {}, kNavBlocked});
    game.navigation.SetMesh(
        std::make_shared<NavMesh>(land, NavSettings{.climb = 0.5f, .openCells = 4}));
    EXPECT_EQ(game.navigation.PathBetween(at(5), at(90)).status, NavStatus::Complete);
    EXPECT_FALSE(game.navigation.Nearest(at(20.1f), 0.5f));
    EXPECT_EQ(game.navigation.PathBetween(at(90), at(140)).status, NavStatus::Partial);
    EXPECT_EQ(game.navigation.PathBetween(at(100), at(140)).status, NavStatus::Complete);
}

TEST(NavMesh, DearGroundIsCrossedWhereItIsCheap) {
    Game game;
    constexpr NavArea kRoad = 2;
    NavGeometry ground = Field(18);
    // Where regions overlap the later one wins: the second box turns 4 units of the road back into
    // plain ground.
    ground.regions = {BoxBetween({-18, -1, -3}, {18, 1, 3}, kRoad),
                      BoxBetween({8, -1, -3}, {12, 1, 3}, kNavGround)};
    Use(game, ground);
    const auto length = [&](int kind) {
        return game.navigation.PathBetween({-5, 0, -6}, {-5, 0, 6}, kind).length;
    };
    // The mask names kind 0 only. Straight across, its 12 units would cost 6 + 6 * 20 = 126; by
    // way of the gap that begins at x 8 it is about 33, so kind 0 takes the detour while kind 1
    // goes straight.
    game.navigation.SetAreaCost(kRoad, 20, 1 << 0);
    EXPECT_GT(length(0), 25.f);
    EXPECT_NEAR(length(1), 12, 0.1f);
}

TEST(NavMesh, DoorsCloseForAllOrForOneKind) {
    Game game;
    NavGeometry school = School();
    // In the ground floor's class rooms.
    for (int room = 0; room < 4; ++room) {
        const float x = float(room) * 9 + 7.8f;
        school.doorways.push_back(
            {uint64_t(room), BoxBetween({x, 0, 3.1f}, {x + 1.1f, 2, 3.5f}), kNavEverybody});
    }
    const auto mesh = Use(game, school);
    const auto status = [&](int room, int kind) {
        return game.navigation.PathBetween({2, 0, 1.5f}, {float(room) * 9 + 4, 0, 7}, kind).status;
    };
    for (int room = 0; room < 4; ++room) EXPECT_EQ(status(room, 0), NavStatus::Complete) << room;
    mesh->SetDoor(1, kNavNobody);
    // Every kind but 3 may pass. A closed door gives Partial rather than Invalid, as the path
    // still leads part of the way.
    mesh->SetDoor(2, NavKinds(~(1 << 3)));
    EXPECT_EQ(status(0, 3), NavStatus::Complete);
    EXPECT_EQ(status(1, 0), NavStatus::Partial);
    EXPECT_EQ(status(2, 0), NavStatus::Complete);
    EXPECT_EQ(status(2, 3), NavStatus::Partial);
    mesh->SetDoor(1, kNavEverybody);
    EXPECT_EQ(status(1, 0), NavStatus::Complete);
}

// However they lie to the cells and tiles of the mesh.
TEST(NavMesh, NarrowDoorsArePassedAndClosed) {
    Game game;
    for (const float turn : {0.f, 30.f, 45.f, 110.f})
        for (const Vec3 at : {Vec3{0, 0, 0}, Vec3{0.13f, 0, 0.06f}, Vec3{3.07f, 0, 3.11f}}) {
            const Quat rotation = Turned({0, turn, 0});
            const auto beside = [&](float x, float z) { return at + rotation * Vec3{x, 0, z}; };
            NavGeometry ground = Field(8);
            // Each wall reaches 10 to either side of its middle, so the gap goes from -0.55 to
            // 0.55. The far ends lie beyond the field at every turn, which leaves the door as the
            // only way across.
            for (const float x : {-10.55f, 10.55f})
                ground.boxes.push_back({beside(x, 0), {10, 3, 0.1f}, rotation, kNavBlocked});
            ground.doorways.push_back({1, {at + Vec3{0, 1, 0}, {0.55f, 1, 0.1f}, rotation}});
            const auto mesh = Use(game, ground);
            const auto status = [&] {
                return game.navigation.PathBetween(beside(0, -3), beside(0, 3)).status;
            };
            EXPECT_EQ(status(), NavStatus::Complete) << turn << ' ' << at.x;
            mesh->SetDoor(1, kNavNobody);
            EXPECT_EQ(status(), NavStatus::Partial) << turn << ' ' << at.x;
        }
}

TEST(NavDoor, StopsThoseWhoMayNotPass) {
    Game game;
    const auto box = [&](Vec3 at, Vec3 size) {
        game.world.Add("box", at).Add<BoxCollider>([&](BoxCollider& b) { b.Size = size; });
    };
    box({0, -0.5f, 0}, {20, 1, 20});
    box({-5.6f, 1.5f, 0}, {10, 3, 0.2f});
    box({5.6f, 1.5f, 0}, {10, 3, 0.2f});
    NavDoor& door = game.world.Add("door", {0, 1, 0}).Add<NavDoor>();
    game.world.Add("navigation").Add<NavigationBuilder>();
    NavAgent &pupil = Walker(game, {0, 0, -6}), &cat = Walker(game, {1, 0, -6});
    cat.Kind = 1;
    // The mask holds only bit 1, the cat's kind, so the pupil gets a partial path and stays on the
    // near side until the door is opened to everybody.
    door.Let(1 << 1);
    pupil.SetDestination({0, 0, 6});
    cat.SetDestination({1, 0, 6});
    EXPECT_TRUE(PlayUntil(game, 15, [&] { return cat.object->Position().z > 5; }));
    EXPECT_LT(pupil.object->Position().z, 0);
    EXPECT_EQ(pupil.PathStatus(), NavStatus::Partial);
    door.Let(kNavEverybody);
    pupil.SetDestination({0, 0, 6});
    EXPECT_TRUE(PlayUntil(game, 15, [&] { return pupil.object->Position().z > 5; }));
}

// Areas are built in the background.
void PlayAMoment(Game& game) {
    // Half a second of play in 25 frames, so that a finished build has many chances to be taken
    // in.
    for (int i = 0; i < 25; ++i) game.Advance(0.02f);
}

TEST(NavigationBuilder, GathersWhatStandsStill) {
    Game game;
    const auto box = [&](const char* name, Vec3 at, Vec3 size) -> Object& {
        Object& object = game.world.Add(name, at);
        object.Add<BoxCollider>([&](BoxCollider& b) { b.Size = size; });
        return object;
    };
    box("ground", {0, -0.5f, 0}, {30, 1, 30});
    box("wall", {0, 1, 0}, {2, 2, 2});
    box("crate", {5, 1, 0}, {2, 2, 2}).Add<RigidBody>();
    box("zone", {-5, 1, 0}, {2, 2, 2}).Get<BoxCollider>()->SetTrigger(true);
    box("ghost", {0, 1, 5}, {2, 2, 2}).SetLayer(7);
    box("leaf", {0, 1, -5}, {2, 2, 2}).Add<NavSurface>().Area = NavSurface::kLeftOut;
    NavigationBuilder& ground =
        game.world.Add("navigation").Add<NavigationBuilder>([](NavigationBuilder& g) {
            // Set in the callback given to Add, so that it already holds when the ground is
            // gathered. The first checks below come before any frame: the first mesh is ready when
            // Add returns.
            g.Layers = ~(1u << 7);
        });
    const auto isFree = [&](Vec3 at) { return game.navigation.Nearest(at, 0.3f).has_value(); };
    EXPECT_FALSE(isFree({0, 0, 0}));
    // A box stands at each of these places, yet none counts: in turn a body that can move, a
    // trigger, a layer masked out and a surface left out. The middle of the wall is 1 unit from
    // its sides, beyond the reach of 0.3, so it is not free.
    for (const Vec3 at : {Vec3{5, 0, 0}, Vec3{-5, 0, 0}, Vec3{0, 0, 5}, Vec3{0, 0, -5}})
        EXPECT_TRUE(isFree(at)) << at.x << ' ' << at.z;

    Object& bench = box("bench", {8, 0.5f, 8}, {2, 1, 2});
    bench.Add<RigidBody>().SetKinematic(true);
    bench.Add<NavigationArea>().area = kNavBlocked;
    PlayAMoment(game);
    EXPECT_FALSE(isFree({8, 0, 8}));
    bench.SetPosition({-8, 0.5f, 8});
    // One tile for the place the bench left and one for where it now stands. Refresh has finished
    // when it returns, while RefreshSoon needs frames to pass.
    EXPECT_EQ(ground.Refresh(), 2);
    EXPECT_TRUE(isFree({8, 0, 8}));
    EXPECT_FALSE(isFree({-8, 0, 8}));
    bench.SetPosition({8, 0.5f, 8});
    ground.RefreshSoon();
    PlayAMoment(game);
    EXPECT_FALSE(isFree({8, 0, 8}));
    bench.Get<RigidBody>()->SetKinematic(false); // it may roll away
    ground.RefreshSoon();
    PlayAMoment(game);
    EXPECT_TRUE(isFree({8, 0, 8}));
    ground.object->SetActive(false);
    EXPECT_FALSE(isFree({8, 0, 8}));
}

TEST(NavigationBuilder, ComesWithTheFirstAreaAndForgetsTheDestroyed) {
    Game game;
    Object& raft = game.world.Add("raft", {0, -0.5f, 0});
    raft.Add<BoxCollider>([](BoxCollider& box) { box.Size = {6, 1, 6}; });
    raft.Add<NavigationArea>();
    PlayAMoment(game);
    // The area brought this builder along, as the test adds none. Destroying the raft needs frames
    // too: the object ends with its frame, and the ground is then rebuilt without it.
    EXPECT_TRUE(game.world.Find("Navigation Builder"));
    EXPECT_TRUE(game.navigation.Nearest({}, 0.3f));
    raft.Destroy();
    PlayAMoment(game);
    EXPECT_FALSE(game.navigation.Nearest({}, 0.3f));
}

} // namespace
