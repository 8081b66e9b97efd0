/*
 * Checks which things an eye in a room may see through the room's openings, from two places in the
 * same room and from one outside it, where none of the things is ruled out.
 */
#include "engine/render/Outlook.h"

namespace {

Bounds Around(Vec3 at) { return {at - 0.2f, at + 0.2f}; }

} // namespace

TEST(Outlook, LeadsThroughDoorsWindowsAndStairsAlone) {
    Walls walls;
    walls.Rooms = {{.box = {{0, 0, 0}, {6, 3, 6}},
                    .openings = {{{2.5f, 0, 5.9f}, {3.5f, 2, 6.3f}},       // a door
                                 {{0.5f, 2.8f, 0.5f}, {2, 3.4f, 2.5f}}}}}; // stairs
    constexpr struct {
        const char* what;
        Vec3 at;
        bool fromMiddle, fromCorner;
    } kThings[] = {
        {"in the room, behind one", {3, 1, 0.5f}, true, true},
        {"in the wall", {0, 1, 3}, true, true},
        {"straight behind the door", {3, 1, 20}, true, false},
        {"aslant behind it", {-8, 1, 14}, false, true},
        {"beside it", {5, 1, 8}, false, false},
        {"above it", {3, 5, 8}, false, false},
        {"on the other side of the house", {3, 1, -20}, false, false},
        {"up the stairs", {0, 5, -1}, true, false},
        {"upstairs, elsewhere", {5, 5, 5}, false, false},
    };
    // From corner, the line to {-8, 1, 14} meets z 6 at x 5.5 - 13.5 * 0.2 = 2.8, within the
    // door's 2.5 to 3.5; from middle it gets there at x 0 and hits the wall.
    const Outlook middle({3, 1.5f, 3}, walls), corner({5.5f, 1.5f, 4}, walls),
        outside({3, 1.5f, 30}, walls);
    for (const auto& [what, at, fromMiddle, fromCorner] : kThings) {
        EXPECT_EQ(middle.MayBeSeen(Around(at)), fromMiddle) << what;
        EXPECT_EQ(corner.MayBeSeen(Around(at)), fromCorner) << what;
        EXPECT_TRUE(outside.MayBeSeen(Around(at))) << what;
    }
}
