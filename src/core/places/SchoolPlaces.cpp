/*
 * Joins a table of the school's rooms and grounds to the town's plan and to the game's texts. A
 * row holds keys only: the words come from Localize at each call and the bounds from TownMap, so
 * Area and IsRoom need a plan that already has the volume. The lookups hand out references and
 * pointers into the constant table, which stay valid for the whole run.
 */
#include "core/places/SchoolPlaces.h"

#include "persistence/texts/Localize.h"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr SchoolPlace kPlaces[] = {
    {"class_1_1", "room.class", "way.1.right", "1-1"},
    {"class_1_2", "room.class", "way.1.right", "1-2"},
    {"class_2_1", "room.class", "way.2.right", "2-1"},
    {"class_2_2", "room.class", "way.2.right", "2-2"},
    {"class_3_1", "room.class", "way.3.right", "3-1"},
    {"class_3_2", "room.class", "way.3.right", "3-2"},
    {"kateika", "room.kitchen", "way.2.left"},
    {"pc", "room.computers", "way.2.left"},
    {"rika", "room.science", "way.2.right"},
    {"ongaku", "room.music", "way.3.left"},
    {"SchoolGym", "room.gym"},
    {"SchoolGround", "room.ground", "way.behind"},
    {"hoken", "room.infirmary"},
    {"bijutsu", "room.art"},
    {"syokuin", "room.staff"},
    {"change_boys", "room.boys", "way.1.right"},
    {"change_girls", "room.girls", "way.1.right"},
    {"seitokai", "room.council"},
    {"kurabu", "room.clubs"},
    {"sadou", "room.tea"},
    {"housou", "room.radio"},
    {"tosyo", "room.library"},
    {"PoolTransformUp", "room.pool"},
    {"kyudo_hall_in", "room.archery"},
    {"stable_in", "room.riding"},
    {"SchoolBaseBall", "room.baseball"},
};

} // namespace

std::string SchoolPlace::Name() const { return Localize::FindKey(name, number); }
// The finished name goes into the words of the way: class_2_1 first makes its name from
// "room.class" and "2-1", then hands that to "way.2.right".
std::string SchoolPlace::NameAndWay() const {
    return way ? Localize::FindKey(way, Name()) : Name();
}

Bounds SchoolPlace::Area() const { return TownMap::Instance()->BoundsOf(volume); }
// The centre of the volume's first box decides, not its whole extent.
bool SchoolPlace::IsRoom() const { return NowPlace(Area().Center()) == PlaceID::SchoolIn; }

std::span<const SchoolPlace> SchoolPlaces() { return kPlaces; }

const SchoolPlace& SchoolPlaceIn(std::string_view volume) {
    const auto* const found = std::ranges::find(kPlaces, volume, &SchoolPlace::volume);
    if (found == std::end(kPlaces))
        throw std::runtime_error("the school has no " + std::string(volume));
    return *found;
}

// 21 is split into 21 / 10 = 2 and 21 % 10 = 1, which gives "class_2_1". Zero and below give null,
// but a positive number without a row, such as 41, throws.
const SchoolPlace* ClassroomNumbered(int classRoom) {
    if (classRoom <= 0) return nullptr;
    return &SchoolPlaceIn("class_" + std::to_string(classRoom / 10) + "_" +
                          std::to_string(classRoom % 10));
}
