/*
 * Checks how the state of a prop is kept as bracketed notes in its stored name, and which stored
 * places and colours are refused. Noted writes a state into an item and StateOf reads it back, so
 * each has to undo the other even when the words look like notes themselves.
 */
#include "editor/stores/StoredProp.h"

#include "props/ItemSub.h"

#include <gtest/gtest.h>

namespace {

constexpr int kSign = 10068;

TEST(StoredPropTest, TypedWordsAreNeverTakenForNotes) {
    for (const char* words :
         {"Text", "TextText", "[ColOFF]", "[outlineON]", "a[", "[[", "[[ColOFF]",
          "[MateChanged][MateType]3[MateTypeEnd]", "桜 [文化祭]", " "})
        for (const bool hasOutline : {false, true})
            for (const bool isSolid : {false, true}) {
                SCOPED_TRACE(words);
                const PropState written{
                    .words = words, .hasOutline = hasOutline, .isSolid = isSolid};
                const PropState read = StateOf({.item = Noted(written, {.value = kSign})});
                EXPECT_EQ(read.words, words);
                EXPECT_EQ(read.hasOutline, hasOutline);
                EXPECT_EQ(read.isSolid, isSolid);
                EXPECT_FALSE(read.look.MateChanged);
            }
}

TEST(StoredPropTest, NumbersThatMakeNoSenseChangeNothing) {
    const auto look = [](const char* name) { return StateOf({.item = {.Name = name}}).look; };
    // 4000000000 does not even fit into a signed 32-bit number. Each of these has to leave the
    // look unchanged.
    for (const char* type : {"14", "-1", "99", "4000000000", "x", ""}) {
        const std::string name =
            std::string("Cube[MateChanged][MateType]") + type + "[MateTypeEnd]";
        EXPECT_FALSE(look(name.c_str()).MateChanged) << type;
    }
    // One bad value does not spoil the rest: nan leaves x at 1, while y is read as 0.5. The last
    // pair has its end before its beginning and must do no harm.
    const ItemLook read = look("Cube[MateChanged][MateType]3[MateTypeEnd][MateUVx]nan[MateUVxEnd]"
                               "[MateUVy]0.5[MateUVyEnd][MateUVxoffsetEnd][MateUVxoffset]");
    EXPECT_EQ(read.mateType, PropsMateType::Tile01);
    EXPECT_EQ(read.mateUV.x, 1);
    EXPECT_EQ(read.mateUV.y, 0.5f);
}

TEST(StoredPropTest, PlacesThatNoPropCanBearAreNoticed) {
    constexpr float kNone = std::numeric_limits<float>::quiet_NaN();
    const auto isSound = [](StoredPlace place, StoredColor color = {}) {
        return StoredProp{.place = place, .color = color}.IsSound();
    };
    // Negative and zero scales are sound, but 1e30 is refused below although it is finite.
    EXPECT_TRUE(isSound({.position = {900, -3, 2000}, .scale = {-4, 0, 2}}));
    EXPECT_FALSE(isSound({.position = {0, kNone, 0}}));
    EXPECT_FALSE(isSound({.position = {0, 0, 1e30f}}));
    EXPECT_FALSE(isSound({.rotation = {Vec3{}, 0}}));
    EXPECT_FALSE(isSound({.scale = {1, 1, kNone}}));
    EXPECT_FALSE(isSound({}, {.color = {kNone, 0, 0, 1}}));
}

} // namespace
