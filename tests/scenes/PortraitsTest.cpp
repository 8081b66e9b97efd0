/*
 * Compares painted portraits with the looks of the characters they show, by counting the pixels
 * close to the skin and hair colours, and expects no portrait for an id that belongs to nobody.
 */
#include "core/canvas/Portraits.h"

#include "Playing.h"
#include "scenes/Content.h"

namespace {

struct PortraitsTest : PlayingTest {
    Content content{game};
};

// What share of the picture has about this colour.
float ShareOf(Color color, const TextureData& picture) {
    int count = 0;
    for (size_t i = 0; i < picture.rgba.size(); i += 4) {
        const Vec3 pixel{float(picture.rgba[i]), float(picture.rgba[i + 1]),
                         float(picture.rgba[i + 2])};
        // The bytes are brought down to the range 0 to 1 before they are compared. The limit of
        // 0.1 is for all three channels together, and alpha has no say.
        count += Distance(pixel / 255, Channels(color)) < 0.1f;
    }
    return float(count) / float(picture.width * picture.height);
}

TEST_F(PortraitsTest, AFaceHasItsPersonsSkinAndHairWithoutThePersonBeingThere) {
    for (const int id : {8, 48, 100, 101}) {
        const art::Person& looks = content.cast.At(id).looks;
        ASSERT_TRUE(PortraitOf(id));
        EXPECT_GT(ShareOf(looks.skin, *PortraitOf(id)), 0.05f) << id;
        EXPECT_GT(ShareOf(looks.hairColor, *PortraitOf(id)), 0.05f) << id;
    }
    EXPECT_EQ(PortraitOf(8), PortraitOf(8)) << "painted once";
    EXPECT_FALSE(PortraitOf(CharacterRecord::kNobody));
    EXPECT_FALSE(PortraitOf(1000));
}

} // namespace
