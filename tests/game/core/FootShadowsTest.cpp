/*
 * Counts the shadow spots under people and things. The fixture puts a girl with a FootShadow on a
 * floor whose top is at 0, adds a camera and starts with the Shadow setting off. The tests change
 * pose, height, surroundings or setting, let half a second run, and count the mesh renderers below
 * the object that holds FootShadows.
 */
#include "core/light/FootShadows.h"

#include "Girl.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "game/Centre.h"
#include "persistence/settings/SettingManager.h"

namespace {

struct FootShadowsTest : CentreTest {
    FootShadowsTest() {
        game.world.Add("floor", {0, -0.5f, 0}).Add<BoxCollider>([](BoxCollider& floor) {
            floor.Size = {20, 1, 20};
        });
        game.world.Add("eye", {0, 1, -4}).Add<Camera>();
        girl.Add<FootShadow>();
        SettingManager::Instance()->Shadow = false;
    }
    size_t Spots() {
        Live(0.5f);
        const auto* all = game.world.FindFirst<FootShadows>();
        // A world without FootShadows counts as 0 spots, so a missing object does not crash the
        // test.
        return all ? all->object->GetAllBelow<MeshRenderer>().size() : 0;
    }
    size_t SpotsIn(const char* state) {
        girl.Get<Animator>()->Play(state);
        return Spots();
    }

    Object& girl = game.world.Copy(Girl());
};

TEST_F(FootShadowsTest, LieBelowWhoeverIsOnTheirFeet) {
    EXPECT_EQ(SpotsIn("idle"), 1);
    EXPECT_EQ(SpotsIn("run"), 1);
    EXPECT_EQ(SpotsIn("Sit.Movement"), 0);
    EXPECT_EQ(SpotsIn("sit_04"), 1) << "she kneels";
    EXPECT_EQ(SpotsIn("idle"), 1);
    girl.SetPosition({0, 2, 0});
    EXPECT_EQ(Spots(), 0) << "she flies";
}

TEST_F(FootShadowsTest, DoNotLieOnTheRimOfATubBeforeTheBathersFace) {
    EXPECT_EQ(SpotsIn("bath_lay"), 1);
    const Vec3 hips = girl.Get<Animator>()->Bone(HumanBone::Hips)->Position();
    // The hips are read while she lies, so this slab, 0.3 thick, reaches from 0.15 below them to
    // 0.15 above. Its top is then a surface close to her body, where no spot may appear.
    game.world.Add("tub", {0, hips.y, 0}).Add<BoxCollider>([](BoxCollider& tub) {
        tub.Size = {3, 0.3f, 3};
    });
    girl.SetPosition({0, 0.02f, 0});
    EXPECT_EQ(Spots(), 0);
}

TEST_F(FootShadowsTest, SuitAThingHoweverItStands) {
    std::vector<Vec2> sizes;
    for (const float yaw : {0.f, 90.f}) {
        Object& doll = game.world.Add("doll", {2, 0, 0});
        doll.Add<MeshRenderer>().SetMesh(girl.GetBelow<MeshRenderer>(Among::All)->Mesh());
        doll.SetRotation(Turned({0, yaw, 0}));
        FootShadow::AddBelow(doll);
        sizes.push_back(doll.Get<FootShadow>()->Size);
    }
    // The mesh must be clearly longer one way than the other, or the next two checks would prove
    // nothing: a size taken along the world's axes would swap x and y at 90 degrees.
    EXPECT_GT(std::abs(sizes[0].x - sizes[0].y), 0.05f);
    EXPECT_NEAR(sizes[0].x, sizes[1].x, 0.01f);
    EXPECT_NEAR(sizes[0].y, sizes[1].y, 0.01f);
}

TEST_F(FootShadowsTest, LieBelowPeopleAndThingsEverywhereAlsoWhereTheSunMayCastShadows) {
    Object& box = game.world.Add("box", {2, 0, 0});
    box.Add<MeshRenderer>().SetMesh(girl.GetBelow<MeshRenderer>(Among::All)->Mesh());
    FootShadow::AddBelow(box);
    for (const bool isRoofed : {false, true})
        for (const bool hasShadows : {false, true}) {
            SettingManager::Instance()->Shadow = hasShadows;
            EXPECT_EQ(SpotsIn("idle"), 2) << isRoofed << hasShadows;
            // The roof goes up once, after both open-air rounds, so the rounds run open without
            // shadows, open with them, roofed without and roofed with.
            if (isRoofed || !hasShadows) continue;
            game.world.Add("roof", {0, 4, 0}).Add<BoxCollider>([](BoxCollider& slab) {
                slab.Size = {20, 0.2f, 20};
            });
        }
}

} // namespace
