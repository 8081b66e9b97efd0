#include "props/PlaceAhead.h"

#include "OpenField.h"

TEST_F(OpenField, WhatIsPutDownStaysOnOnesSideOfTheWallAndOnOnesFloor) {
    Object& who = game.world.Add("Somebody", {0, 4, 0});
    AddBox("Upper floor", {0, 3.5f, 0}, {10, 1, 6});
    EXPECT_LT(Distance(PlaceAhead(who), {0, 4, 1}), 0.01f);
    AddBox("Wall", {0, 5.5f, 0.75f}, {10, 3, 0.3f});
    EXPECT_LT(PlaceAhead(who).z, 0.5f);
    EXPECT_FLOAT_EQ(PlaceAhead(who).y, 4);
    who.SetAngles({0, 180, 0});
    who.SetPosition({0, 4, -2.6f});
    EXPECT_EQ(PlaceAhead(who), who.Position()) << "at the edge";
}
