/*
 * Sets up the flags, streamers, bunting and banners of the town from one table. Each entry
 * describes a straight row of equal props, and FitFlags walks the table and adds them below a
 * single "Flags" object. To change the decoration, only the table needs editing.
 */
#include "props/Props.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

constexpr float kDownwind = 75; // degrees. Banners hang as they are best read

// The first prop stands at "at" and each further one is moved on by "apart", all with the same
// yaw. An entry that gives neither count nor distance is a single prop.
struct Row {
    const char* path;
    Vec3 at;
    float yaw;
    int count = 1;
    Vec3 apart = {};
};
constexpr Row kRows[] = {
    // The school, and the kindergarten.
    {"Scene/Flag_School", {72, 0, 82}, kDownwind, 2, {20, 0, 0}},
    {"Scene/Flag_School", {92, 0, 17}, kDownwind},
    {"Scene/CarpStreamers", {24, 0, -178}, kDownwind},
    // The shopping street.
    {"Scene/Bunting", {24, 4.68f, -16}, 0, 16, {13, 0, 0}},
    {"Scene/Banner_Sale", {23.5f, 0, -18.6f}, 0, 2, {19, 0, 0}},
    {"Scene/Banner_Sale", {77.5f, 0, -18.6f}, 0, 2, {51, 0, 0}},
    {"Scene/Banner_Sale", {39, 0, -13.4f}, 180, 2, {90, 0, 0}},
    {"Scene/Banner_Sale", {194, 0, -18.6f}, 0, 2, {11.5f, 0, 0}},
    {"Scene/Banner_Ice", {79, 0, -13.4f}, 180, 2, {65, 0, 0}},
    // The shrine.
    {"Scene/Banner_Shrine", {-14.1f, 3.905f, -187.8f}, 270, 3, {0, 0, -2}},
    {"Scene/Banner_Shrine", {-9.1f, 3.905f, -187.8f}, 90, 3, {0, 0, -2}},
    {"Scene/CarpStreamers", {-18, 3.905f, -200.5f}, kDownwind},
    // The beach.
    {"Scene/Banner_Ice", {69.2f, 0, -238.6f}, 180, 2, {6.1f, 0, 0}},
    {"Scene/Flag_Beach", {19, 0, -238.4f}, kDownwind, 4, {36, 0, 0}},
    // The castle.
    {"Scene/Banner_Castle", {-331, 27.65f, 522.3f}, 0, 3, {-8, 0, 0}},
    {"Scene/Banner_Castle", {-331, 27.65f, 515.7f}, 180, 3, {-8, 0, 0}},
    {"Scene/CarpStreamers", {-367, 27.65f, 506}, kDownwind},
    // The amusement park.
    {"Scene/Flag_Park", {-147, 7.8f, -2}, kDownwind, 2, {14, 0, 0}},
    {"Scene/Flag_Park", {-134.6f, 7.8f, -62}, kDownwind, 3, {0, 0, -45}},
};

} // namespace

// The bunting, for example, begins at x = 24 and has 16 pieces 13 metres apart, so the last hangs
// at 24 + 15 * 13 = 219.
void FitFlags(const TownSite& site) {
    Object& flags = site.town.AddChild("Flags");
    for (const Row& row : kRows)
        for (int i = 0; i < row.count; ++i)
            AddProp(flags, row.path, row.at + row.apart * float(i), row.yaw);
}
