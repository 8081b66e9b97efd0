/*
 * Draws lines through things in the town and expects both the line of sight and the physics of the
 * ground layer to be stopped by them. One loop takes each row of the table through Sight and
 * through Linecast, so a thing that stops only one of the two fails, and the message names it.
 */
#include "Sight.h"
#include "Town.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

namespace {

class SolidThings : public TownTest {};

TEST_F(SolidThings, AreSolidWhereTheyAreDrawn) {
    constexpr struct {
        const char* what;
        Vec3 from, to; // right through it, or close past it
        // Rows that leave this out expect to be stopped. The two lawn rows say false and run close
        // past a tower, so a shape that is wider than its tower fails as well.
        bool isThere = true;
    } kThings[] = {
        {"a column of the haunted house", {-79.8f, 9, -109}, {-79.8f, 9, -111.8f}},
        {"a pumpkin before it", {-73.8f, 8.2f, -109}, {-73.8f, 8.2f, -111}},
        {"its front", {-71, 9, -109}, {-71, 9, -111.8f}},
        {"the coaster's track", {-215, 9.1f, -41}, {-215, 9.1f, -45}},
        {"a pile of crates in the fish hall", {218.35f, 1, -247}, {218.35f, 1, -249.6f}},
        {"a stack of tyres in the garage", {-12, 0.7f, 42}, {-12, 0.7f, 44.4f}},
        {"a stack of tyres before it", {-6.4f, 0.4f, 44.1f}, {-8.6f, 0.4f, 44.1f}},
        {"a fishing boat's wheelhouse", {214, -1.05f, -267.8f}, {222, -1.05f, -267.8f}},
        {"a post of a water gate", {294.95f, 2, 102}, {294.95f, 2, 98}},
        {"the stairs to the pier", {773, 20, 1448}, {767, 20, 1448}},
        {"a tower of the park's gate", {-144, 9, -6}, {-147, 9, -9.5f}},
        {"a tower of the palace", {-46, 64, 1007.8f}, {-43.5f, 64, 1007.8f}},
        {"the lawn at its corner", {-44.9f, 64, 1006.4f}, {-43.9f, 64, 1005.4f}, false},
        {"the lawn beside that", {-144, 9, -8.4f}, {-146.5f, 9, -6}, false},
    };
    Sight sight(game);
    for (const auto& [what, from, to, isThere] : kThings) {
        EXPECT_EQ(!sight.IsFree(from, to), isThere) << what;
        EXPECT_EQ(game.physics.Linecast(from, to, {.mask = Layer::kGround}).has_value(), isThere)
            << what;
    }
}

} // namespace
