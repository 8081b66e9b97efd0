/*
 * Builds figures, has their dyes opened, then mixes colours into them by each vertex's weights and
 * compares the result with a figure built in those colours from the start. Vertices are matched by
 * index, so both builds must put them out in the same order. The person is recoloured only after
 * the open figure is made, as the two must differ in nothing but their dyes.
 */
#include "art/people/OpenDyes.h"
#include "art/people/Somebody.h"
#include "engine/Data.h"

#include <gtest/gtest.h>

namespace art {

namespace {

// The largest error of one colour channel, out of 255. An open channel of 10 with weight 0.5 for a
// dye of 200 gives 110; if the built one is 112, the error is 2.
int Farthest(const Mesh& open, std::span<const Color> dyes, const Mesh& built) {
    int most = 0;
    for (size_t i = 0; i < open.vertices.size(); ++i)
        for (const int shift : {0, 8, 16}) {
            const auto at = [&](Color c) { return float(c >> shift & 255); };
            float sum = at(open.vertices[i].color);
            for (size_t k = 0; k < dyes.size(); ++k) sum += open.vertices[i].uv[k] * at(dyes[k]);
            most = std::max(most, int(std::abs(sum - at(built.vertices[i].color))));
        }
    return most;
}

} // namespace

TEST(OpenDyes, ColorAFigureAsIfItHadBeenMadeInThem) {
    const Wardrobe wardrobe(DataPath("people"));
    const Color clothes[] = {0x2060c0, 0xe0e040}, hair = 0xc03080, frame = 0x30a0a0;
    for (const char* outfit : {"Character/MobGirl_SeihukuA", "Character/MobMan_Santa", "hoodie"}) {
        SCOPED_TRACE(outfit);
        Person person = Somebody(wardrobe, 17, true, 16, outfit);
        person.hair = "braids"; // with ribbons, which keep their colour
        person.glasses = "Glasses/Megane_Maru";
        Figure open = BuildFigure(wardrobe, person);
        const Dyes own = OpenDyes(wardrobe, person, open);
        ASSERT_FALSE(own.clothes.empty());
        // With its own dyes the open figure must give itself back, but for rounding.
        EXPECT_LE(Farthest(open.body, own.clothes, BuildFigure(wardrobe, person).body), 1);

        // Copies as many dyes as the outfit uses; the list above holds two, so no outfit here may
        // use more.
        std::copy_n(clothes, own.clothes.size(), person.dyes.begin());
        person.hairColor = hair;
        person.wornDyes[0] = frame;
        const Figure built = BuildFigure(wardrobe, person);
        const std::span<const Color> dyes(clothes, own.clothes.size());
        EXPECT_LE(Farthest(open.body, dyes, built.body), 4);
        EXPECT_LE(Farthest(open.skirt, dyes, built.skirt), 4);
        EXPECT_LE(Farthest(open.hat, dyes, built.hat), 4);
        EXPECT_LE(Farthest(open.hair, {&hair, 1}, built.hair), 4);
        EXPECT_LE(Farthest(open.glasses, {&frame, 1}, built.glasses), 4);
    }
}

} // namespace art
