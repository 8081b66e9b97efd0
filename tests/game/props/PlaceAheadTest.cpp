/*
 * Checks where a thing ends up when it is put down or let go, in a field with boxes for floors,
 * walls, furniture and water. Each test puts obstacles in the way one after another and compares
 * the place returned with the one expected, so later checks build on what still stands from
 * earlier ones.
 */
#include "props/PlaceAhead.h"

#include "OpenField.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "kit/Layers.h"
#include "props/ItemProp.h"
#include "world/water/Water.h"

TEST_F(OpenField, WhatIsPutDownStaysOnOnesSideOfTheWallAndOnOnesFloor) {
    Object& who = game.world.Add("Somebody", {0, 4, 0});
    // Its top is at 3.5 + 0.5 = 4, the height of the feet, and it ends at z = -3 and 3.
    AddBox("Upper floor", {0, 3.5f, 0}, {10, 1, 6});
    EXPECT_LT(Distance(PlaceAhead(who), {0, 4, 1}), 0.01f);
    Object& bomb = game.world.Add("Bomb", {0, 4, 1});
    bomb.Add<ItemProp>();
    EXPECT_LT(Distance(PlaceAhead(who), {1, 4, 0}), 0.01f) << "not into another thing";
    bomb.SetPosition({0, 3.5f, 1});
    EXPECT_LT(Distance(PlaceAhead(who), {1, 4, 0}), 0.01f) << "nor onto one";
    bomb.DestroyNow();
    Object& bag = AddBox("School bag", {0, 4.15f, 1}, {0.4f, 0.3f, 0.2f});
    bag.SetLayer(Layer::Belongings);
    EXPECT_LT(Distance(PlaceAhead(who), {1, 4, 0}), 0.01f) << "nor onto a bag";
    bag.DestroyNow();
    // It fills z from 0.6 to 0.9, so the usual place one metre ahead would lie behind it.
    AddBox("Wall", {0, 5.5f, 0.75f}, {10, 3, 0.3f});
    EXPECT_LT(PlaceAhead(who).z, 0.5f);
    EXPECT_FLOAT_EQ(PlaceAhead(who).y, 4);
    who.SetAngles({0, 180, 0});
    // One metre ahead is now z = -3.6, beyond the floor's end at -3. The right hand points to -x
    // after the half turn.
    who.SetPosition({0, 4, -2.6f});
    EXPECT_LT(Distance(PlaceAhead(who), {-1, 4, -2.6f}), 0.01f) << "beside them at the edge";
    who.SetPosition({0, 4, 0.3f});
    who.SetAngles({});
    EXPECT_LT(Distance(PlaceAhead(who), {1, 4, 0.3f}), 0.01f) << "not between wall and toes";
}

TEST_F(OpenField, NothingStandsOnTheBackrestBesideWhoeverSits) {
    Object& sofa = AddBox("Sofa", {0, 0.45f, 0}, {3, 0.9f, 0.6f});
    auto& sitter = AddSomebody<Sit>({0, 0, 0});
    sitter.m_SitObject = sofa.Add<SitObject>();
    sitter.isSat = true;
    for (int i = 0; i < 5; ++i) {
        const Vec3 place = PlaceAhead(*sitter.object);
        EXPECT_LT(place.y, 0.1f) << i;
        // Each thing stays where it was put, so the next round has to find another place, still
        // below the sofa's top at 0.9.
        game.world.Add("Thing", place).Add<ItemProp>();
    }
}

TEST_F(OpenField, WhatIsLetGoInTheAirComesToRestOnTheGroundOrAfloat) {
    EXPECT_LT(Distance(WhereItFalls({3, 30, 0}), {3, 0, 0}), 0.01f);
    Object& lake = AddBox("Lake", {0, 2, 0}, {4, 4, 4});
    lake.SetLayer(Layer::Water);
    lake.Get<Collider>()->SetTrigger(true);
    lake.Add<Water>().FogHeight = 4;
    // The first height is above the surface and the second below it, so a thing may also have to
    // rise to reach 4.
    for (const float height : {30.f, 2.f}) // from a jet pack, and by who swims
        EXPECT_FLOAT_EQ(WhereItFalls({0, height, 0}).y, 4) << height;
    const Object& swimmer = game.world.Add("Swimmer", {0, 2.5f, 0});
    EXPECT_FLOAT_EQ(PlaceAhead(swimmer).z, 1) << "not over the own head";
}
