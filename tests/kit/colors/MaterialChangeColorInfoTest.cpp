/*
 * Checks how a component colours the materials of a boat, either through copies of its own or
 * through the shared ones. Each boat has a hull painted with `paint` and a flag whose `cloth` is
 * dyed by the same `paint`, so a change has to reach both. The tests read colours back through the
 * renderers and compare them with `paint` itself to see who was affected.
 */
#include "kit/colors/MaterialChangeColorInfo.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"

#include <gtest/gtest.h>

namespace {

const Vec4 kOwn{0.2f, 0.2f, 0.2f, 1}, kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1};

struct MaterialChangeColorInfoTest : testing::Test {
    Game game;
    const std::shared_ptr<Material> paint = std::make_shared<Material>("paint"),
                                    cloth = std::make_shared<Material>("cloth");

    void SetUp() override {
        paint->Set("_Color", kOwn);
        cloth->dyes[0] = paint;
    }
    // Painted, and with a flag that is dyed in the same colour.
    Object& AddBoat(auto setUp) {
        Object& boat = game.world.Add("boat");
        // The boat stays asleep until `m_mate` and the test's own settings are in place, so that
        // it wakes with them.
        boat.SetActive(false);
        boat.AddChild("hull").Add<MeshRenderer>().SetMaterial(paint);
        boat.AddChild("flag").Add<MeshRenderer>().SetMaterial(cloth);
        boat.Add<MaterialChangeColorInfo>([&](MaterialChangeColorInfo& info) {
            info.m_mate = {paint};
            setUp(info);
        });
        boat.SetActive(true);
        return boat;
    }
    // Asks the renderer and not `paint`, since the hull may have been given an instance instead.
    static Vec4 Hull(Object& boat) {
        return boat.Child("hull")->Get<MeshRenderer>()->SharedMaterial()->Color("_Color");
    }
    static Vec4 Flag(Object& boat) {
        return boat.Child("flag")->Get<MeshRenderer>()->SharedMaterial()->dyes[0]->Color("_Color");
    }
};

TEST_F(MaterialChangeColorInfoTest, ThingsWithMaterialsOfTheirOwnChangeAlone) {
    const auto begin = [](MaterialChangeColorInfo& info) {
        info.StartColor = {kRed};
        info.SetStartColorFlag = info.MakeInstance = true;
    };
    Object &red = AddBoat(begin), &other = AddBoat(begin);
    EXPECT_EQ(Hull(red).Xyz(), kRed.Xyz());
    EXPECT_EQ(Flag(red).Xyz(), kRed.Xyz());
    EXPECT_EQ(paint->Color("_Color").Xyz(), kOwn.Xyz());

    // With MakeInstance, `m_mate[0]` is by now this boat's own material, so setting it turns hull
    // and flag green and leaves the other boat red.
    red.Get<MaterialChangeColorInfo>()->m_mate[0]->Set("_Color", kGreen);
    EXPECT_EQ(Hull(red).Xyz(), kGreen.Xyz());
    EXPECT_EQ(Flag(red).Xyz(), kGreen.Xyz());
    EXPECT_EQ(Hull(other).Xyz(), kRed.Xyz());
    Object& copy = game.world.Copy(red);
    EXPECT_EQ(Hull(copy).Xyz(), kRed.Xyz()) << "begins in its start colour";
    EXPECT_EQ(Hull(red).Xyz(), kGreen.Xyz());
}

TEST_F(MaterialChangeColorInfoTest, SharedMaterialsChangeForAll) {
    Object& one = AddBoat([](MaterialChangeColorInfo&) {});
    // Without SetStartColorFlag there is nothing to apply: the call returns false and the paint
    // keeps its colour.
    EXPECT_FALSE(one.Get<MaterialChangeColorInfo>()->SetStartColor());
    EXPECT_EQ(Hull(one).Xyz(), kOwn.Xyz());
    // This boat makes no instance, so its start colour lands in the shared paint and the first
    // boat turns red too.
    AddBoat([](MaterialChangeColorInfo& info) {
        info.StartColor = {kRed};
        info.SetStartColorFlag = true;
    });
    EXPECT_EQ(Hull(one).Xyz(), kRed.Xyz());
    // Dye, unlike the start colour, stays with the one boat: its flag gets green while `paint`
    // remains red.
    Dye(one, 0x00ff00);
    EXPECT_EQ(Flag(one).Xyz(), kGreen.Xyz());
    EXPECT_EQ(paint->Color("_Color").Xyz(), kRed.Xyz());
}

} // namespace
