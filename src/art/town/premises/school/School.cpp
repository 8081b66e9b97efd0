/*
 * Ties the school's rooms to the functions that furnish them. kRooms pairs the id of a room with
 * its function and, where wanted, with two colours of its own or a blind side; Outdoors does the
 * roof and the front. kSchool bundles both under the name "school" for the rest of the program.
 */
#include "art/town/premises/school/School.h"

namespace art::town {

using namespace school;

namespace {

constexpr Color kPaper = 0xf2e6cc;
constexpr Color kWashable = 0xd4e6ea, kTiles = 0xeef8fa;

// An id stands for one room, but a function may serve several, as Classroom does for six. Rows
// that name their fields do so to set blind and leave the colours between at their defaults.
constexpr Interior kRooms[] = {
    {"class_1_1", Classroom},
    {"class_1_2", Classroom},
    {"class_2_1", Classroom},
    {"class_2_2", Classroom},
    {"class_3_1", Classroom},
    {"class_3_2", Classroom},
    {"corridor_1", Corridor},
    {"corridor_2", Corridor},
    {"corridor_3", Corridor},
    {"toilets_1_1", Toilets, kWashable, kTiles},
    {"toilets_1_2", Toilets, kWashable, kTiles},
    {"toilets_1_3", Toilets, kWashable, kTiles},
    {"toilets_2_1", Toilets, kWashable, kTiles},
    {"toilets_2_2", Toilets, kWashable, kTiles},
    {"toilets_2_3", Toilets, kWashable, kTiles},
    {"genkan", EntranceHall, 0xc9bfb0, 0xfdf6e6},
    {"hall2", TrophyHall},
    {"hall3", UpperHall},
    {"syokuin", StaffRoom},
    {"hoken", Infirmary, 0xdce9e0, 0xf4fbf6},
    {"housou", BroadcastingRoom},
    {"change_boys", BoysChangingRoom},
    {"change_girls", GirlsChangingRoom},
    {.id = "rika", .furnish = ScienceRoom, .blind = On(East)},
    {.id = "kateika", .furnish = CookingRoom, .blind = On(West)},
    {"pc", ComputerRoom},
    {"bijutsu", ArtRoom},
    {"ongaku", MusicRoom},
    {"syodou", CalligraphyRoom, pal::kTatami, kPaper},
    {"sadou", TeaRoom, pal::kTatami, kPaper},
    {"seitokai", CouncilRoom},
    {.id = "kurabu", .furnish = ClubRoom, .blind = On(West)},
    {.id = "tosyo", .furnish = Library, .blind = On(East)},
};

void Outdoors(Outside& out) {
    Roof(out);
    Front(out);
}

} // namespace

// A const at namespace scope is private to its file by default; extern is what lets other files
// link to it.
extern const Premises kSchool{"school", kRooms, Outdoors};

} // namespace art::town
