#include "editor/stores/StoredProp.h"

#include <gtest/gtest.h>

namespace {

TEST(StoredPropTest, TypedWordsAreNeverTakenForNotes) {
    for (const char* words :
         {"Text", "TextText", "[ColOFF]", "[outlineON]", "a[", "[[", "[[ColOFF]",
          "[MateChanged][MateType]3[MateTypeEnd]", "桜 [文化祭]", " "})
        for (const bool hasOutline : {false, true})
            for (const bool isSolid : {false, true}) {
                SCOPED_TRACE(words);
                const PropState written{
                    .words = words, .hasOutline = hasOutline, .isSolid = isSolid};
                const PropState read = Read(Noted(written, "Obj_Text", true), {}, true);
                EXPECT_EQ(read.words, words);
                EXPECT_EQ(read.hasOutline, hasOutline);
                EXPECT_EQ(read.isSolid, isSolid);
                EXPECT_FALSE(read.look.MateChanged);
            }
}

TEST(StoredPropTest, NumbersThatMakeNoSenseChangeNothing) {
    const auto look = [](const char* name) { return Read({.Name = name}, {}, false).look; };
    for (const char* type : {"14", "-1", "99", "4000000000", "x", ""}) {
        const std::string name =
            std::string("Cube[MateChanged][MateType]") + type + "[MateTypeEnd]";
        EXPECT_FALSE(look(name.c_str()).MateChanged) << type;
    }
    const ItemLook read = look("Cube[MateChanged][MateType]3[MateTypeEnd][MateUVx]nan[MateUVxEnd]"
                               "[MateUVy]0.5[MateUVyEnd][MateUVxoffsetEnd][MateUVxoffset]");
    EXPECT_EQ(read.mateType, PropsMateType::Tile01);
    EXPECT_EQ(read.mateUV.x, 1);
    EXPECT_EQ(read.mateUV.y, 0.5f);
}

TEST(StoredPropTest, PlacesThatNoPropCanBearAreNoticed) {
    constexpr float kNone = std::numeric_limits<float>::quiet_NaN();
    EXPECT_TRUE(IsSound({.position = {900, -3, 2000}, .scale = {-4, 0, 2}}, {}));
    EXPECT_FALSE(IsSound({.position = {0, kNone, 0}}, {}));
    EXPECT_FALSE(IsSound({.position = {0, 0, 1e30f}}, {}));
    EXPECT_FALSE(IsSound({.rotation = {Vec3{}, 0}}, {}));
    EXPECT_FALSE(IsSound({.scale = {1, 1, kNone}}, {}));
    EXPECT_FALSE(IsSound({}, {.color = {kNone, 0, 0, 1}}));
}

} // namespace
