/*
 * Holds the table of characters against the goods on sale and against limits for the bodies built
 * from it. Both tests read the cast through the wardrobe of Figures. The first compares names
 * between two tables, the second builds the figures one after another, counts their triangles and
 * measures the processor time.
 */
#include "characters/Cast.h"

#include "CpuTime.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/Table.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"
#include "kit/figures/Figures.h"

#include <gtest/gtest.h>

#include <set>

namespace {

// Adds the indices drawn near to those drawn at both distances, and leaves out any other list.
// Three indices make one triangle.
size_t TrianglesNearby(const Object& figure) {
    size_t indices = 0;
    for (const MeshRenderer* part : figure.GetAllBelow<MeshRenderer>(Among::All))
        indices +=
            part->Mesh()->lists[MeshData::Near].size() + part->Mesh()->lists[MeshData::Both].size();
    return indices / 3;
}

TEST(Cast, PupilsLikeDishesThatAreSold) {
    Figures figures;
    std::set<std::string> sold;
    const Table goods = ReadTable("goods.tsv");
    for (const Table::Row& row : goods.Rows()) sold.insert(row.Text("name"));
    const Cast cast(figures.wardrobe);
    for (const CastMember& member : cast.All()) {
        // A classroom above 0 marks a pupil. Anybody else may wish for a dish that no row of the
        // goods offers.
        const bool isPupil = member.record.ClassRoom > 0;
        EXPECT_TRUE(!isPupil || sold.contains(member.record.WantEat)) << member.objectName;
    }
}

// Everybody as the table describes them, with glasses, beards and hats.
TEST(Cast, BodiesAreSmallAndSoonThere) {
    Game game;
    Figures figures;
    const Cast cast(figures.wardrobe);
    EXPECT_GT(cast.All().size(), 200u);
    double taken = 0, built = 0; // one alone says more about the machine than about the body
    for (const CastMember& member : cast.All()) {
        SCOPED_TRACE(member.objectName);
        const art::Outfit* outfit = figures.wardrobe.FindOutfit(member.looks.outfit);
        ASSERT_TRUE(outfit);
        // Outfits that name a machine are skipped before the clock starts, so they count neither
        // in the time nor in the average.
        if (!outfit->machine.empty()) continue;
        Object& figure = game.world.Templates().Add(member.objectName);
        const double start = CpuMilliseconds();
        figures.Build(figure, member.looks);
        taken += CpuMilliseconds() - start;
        ++built;
        EXPECT_LT(TrianglesNearby(figure), 3000u);
    }
    // The limit holds for the average, not for each body. If nothing had been built, 0 / 0 would
    // be NaN, the comparison would be false and the test would fail.
    EXPECT_LT(taken / built, 5 * kSlack);
}

} // namespace
