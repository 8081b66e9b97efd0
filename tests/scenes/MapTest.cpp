// The map, by keys, fingers and gamepad.
#include "Pad.h"
#include "Town.h"
#include "characters/CharacterStatus.h"
#include "core/clock/Timetable.h"
#include "core/controls/Controls.h"
#include "core/hud/Popularity.h"
#include "core/map/MapCamera.h"
#include "core/menus/Destinations.h"
#include "core/menus/Warp.h"
#include "core/places/SchoolPlaces.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/ui/Panels.h"
#include "persistence/texts/Localize.h"

namespace {

// The map is read from what is laid out on its layers: signs are found by their exact words, the
// player by the layer "you". Positions are in the units of the ui, while taps need pixels, so a
// test multiplies by layers.pixels / ui::kUnits before it points anywhere.
class MapTest : public TownTest {
protected:
    // Compares whole texts of active signs only, so an icon with a name behind it needs both in
    // the search. Null if there is none; of several with the same words, the last one visited is
    // returned.
    const ui::Widget* Sign(const std::string& words) {
        const ui::Widget* found = nullptr;
        game.layers.Find("map")->ForEach<ui::Text>([&](ui::Text& text) {
            if (text.active && text.text == words) found = &text;
        });
        return found;
    }
    const ui::Widget* Place(const char* key) { return Sign(Localize::FindKey(key)); }
    // Takes no null: assert that a sign was found before asking for its middle.
    static Vec2 Middle(const ui::Widget* sign) { return sign->Area().Center(); }
    // The reference goes to the camera itself, not into the local list, so it outlives the call. A
    // camera of that name has to exist, since the result of the search is dereferenced unchecked.
    const Camera& Eye(std::string_view name = "MapCamera") {
        const auto all = game.world.FindAll<Camera>();
        return **std::ranges::find_if(
            all, [&](const Camera* each) { return each->object->name == name; });
    }
    Vec2 You() { return Middle(game.layers.Find("you")); }
    // Signs may lie on each other: it shows that there are several. What is to be read may not.
    std::string Covered() {
        std::vector<const ui::Text*> shown;
        game.layers.Find("map")->ForEach<ui::Text>([&](ui::Text& text) {
            if (text.active) shown.push_back(&text);
        });
        std::string covered;
        for (const ui::Text* words : shown)
            for (const ui::Text* other : shown) {
                // Negative growth shrinks the other sign, so two signs may touch at their rims
                // without counting as covered.
                const ui::Rect a = words->Area(), b = other->Area().Grown(-4, -8);
                // Only signs with the outline of the theme or with a backing have to stay
                // readable. The others may be covered, but must not cover these.
                const bool isRead = words->ink.outline == ui::theme.outline || words->backing;
                if (words != other && isRead && a.Overlaps(b))
                    covered += words->text + " by " + other->text + ", ";
            }
        return covered;
    }
    // Judges a sign by its middle, with the edge itself still counting as on the map, so a sign
    // may stick out by almost half. Returns the words of the strays, so that a failure names them.
    std::string BeyondTheEdge() {
        const ui::Rect map = game.layers.Find("map")->Area();
        std::string signs;
        game.layers.Find("map")->ForEach<ui::Text>([&](ui::Text& text) {
            const Vec2 at = Middle(&text);
            const bool isOn =
                at.x >= map.min.x && at.x <= map.max.x && at.y >= map.min.y && at.y <= map.max.y;
            if (text.active && !isOn) signs += text.text + ' ';
        });
        return signs;
    }
};

} // namespace

TEST_F(MapTest, ShowsWhereOneIsAndWhatIsAround) {
    Put({82, 0, -16}, 90);
    Object& mate = *System().ChangeCharacter[0];
    mate.SetActive(true);
    mate.Get<CharacterController>()->SetPosition({112, 0, -16});
    // The heart depends on how much the mate likes the current player, so the value goes to the
    // entry of the player's ID. The count is then begun anew and gets 60 frames to reach the map.
    mate.Get<CharacterStatus>()->Likability[size_t(System().m_CharacterStatus->ID)] = 90;
    System().popularity->PopCalcBegin();
    Frames(60);
    Press("Radar");
    Frames(20);
    EXPECT_EQ(game.time.Scale, 0);
    const ui::Widget* school =
        Sign(ui::AsText(ui::Icon::Up) + " " + Localize::FindKey("place.school"));
    ASSERT_TRUE(school && game.layers.Find("you"));
    // On the screen y grows downwards, so what lies north has the smaller y.
    EXPECT_LT(Middle(school).y, You().y) << "north is up";
    EXPECT_NEAR(Middle(school).x, You().x, 20);
    const ui::Widget* heart = Sign(ui::AsText(ui::Icon::Heart));
    ASSERT_TRUE(heart);
    // The mate stands at x 112, the player at x 82, both at z -16: 30 units due east in the world.
    EXPECT_GT(Middle(heart).x, You().x + 60) << "east is right";
    EXPECT_FALSE(Place("place.castle"));
    EXPECT_TRUE(Place("ケーキ屋")) << "shops have their names";
    EXPECT_TRUE(Place("place.repair"));
    const ui::Widget* home = Sign(ui::AsText(ui::Icon::Home));
    EXPECT_TRUE(home);
    for (int i = 0; i < 3; ++i) Click("farther");
    EXPECT_TRUE(Place("place.castle"));
    EXPECT_TRUE(Place("place.tunnel")) << "where robbers flee to";
    Click("close");
    EXPECT_EQ(game.time.Scale, 1);
    EXPECT_TRUE(System().controls->AreGiven());
    Press("Radar");
    Frames(20);
    EXPECT_TRUE(Place("place.castle")) << "from as far as before";
}

// Whoever stands at the harbor is not to be seen in the wood.
TEST_F(MapTest, ShowsThePlayerAtTheSameSpotOfTheLandFromEveryHeight) {
    for (const Destination& place : Destinations()) {
        Put(place.Point()->Position(), 0);
        Press("Radar");
        Frames(5);
        // Checks four heights: the one at which the map opens and those after one, two and three
        // steps farther.
        for (int i = 0; i < 4; ++i) {
            const Camera& eye = Eye();
            const ui::Rect map = game.layers.Find("map")->Area();
            // The orthographic size is half the height of the view in world units, so this is the
            // number of ui units for one of the world. A map 600 high with a size of 50 gives 300
            // / 50 = 6, and 10 units east are 60 to the right.
            const float unit = map.Size().y / 2 / eye.OrthographicSize;
            const Vec3 way = (System().cPos - eye.object->Position()) * unit;
            EXPECT_NEAR(You().x, map.Center().x + way.x, 12) << place.text << ' ' << i;
            // Minus, because z grows to the north but y on the screen grows downwards.
            EXPECT_NEAR(You().y, map.Center().y - way.z, 12) << place.text << ' ' << i;
            EXPECT_EQ(BeyondTheEdge(), "") << place.text << ' ' << i;
            EXPECT_EQ(Covered(), "") << place.text << ' ' << i;
            Click("farther");
        }
        // The map keeps its height when closed, so it is brought near again for the next place.
        for (int i = 0; i < 3; ++i) Click("closer");
        Click("close");
    }
}

TEST_F(MapTest, FromNearItShowsThePlayerAgainAfterATapOnTheWholeTown) {
    Put({58, 0, -73.5f}, -85); // beside their car
    Press("Radar");
    for (int i = 0; i < 4; ++i) Click("farther");
    const ui::Widget* car = Sign(ui::AsText(ui::Icon::Car));
    ASSERT_TRUE(car);
    EXPECT_LT(Middle(car).y, You().y + 8) << "not in the sea";
    const Vec2 map = Middle(game.layers.Find("map")), scale = game.layers.pixels / ui::kUnits;
    // A tap on the middle of the map: down, still down at the same spot, up. Without movement in
    // between it is no drag.
    for (const bool isDown : {true, true, false}) game.layers.Point(1, map * scale, isDown);
    for (int i = 0; i < 3; ++i) Click("closer");
    // After the tap and the way back to near, the player has to be in the middle again, within 8
    // units.
    EXPECT_NEAR(You().x, map.x, 8);
}

// "Your class at school: Room 1-1, 1st floor, right. See the map."
TEST_F(MapTest, LeadsToOnesClassFromHomeToItsDoor) {
    const std::string school = Localize::FindKey("place.school");
    const SchoolPlace& own = *OwnClassroom();
    const auto open = [this](Vec3 from) {
        Put(from, 0);
        // The map of the step before is still open. It is closed first, so that the button opens
        // it afresh from the new spot.
        if (MapCamera::Instance()->IsOpen()) Click("close");
        Press("Radar");
        Frames(5);
    };
    open(WarpPointHome()->Position());
    EXPECT_TRUE(Sign(ui::AsText(ui::Icon::Up) + " " + school));
    open({82, 0, 16});
    EXPECT_TRUE(Sign(ui::AsText(ui::Icon::Up) + " " + ui::AsText(ui::Icon::Pencil)))
        << "from the gate";
    open({82, 0, 30});
    EXPECT_TRUE(Sign(school));
    EXPECT_TRUE(Sign(own.NameAndWay()));
    // The height of the class with a spot elsewhere: on the same floor the sign is the bare name,
    // without the way that it had from below.
    open({82, own.Area().Center().y, 100});
    EXPECT_TRUE(Sign(own.Name())) << "on its floor no stairs lead there";
    open(own.Area().Center());
    EXPECT_LT(Length(Middle(Sign(ui::AsText(ui::Icon::Pencil))) - You()), 16)
        << "it stays in the room in which one is";
    EXPECT_TRUE(Place("room.staff"));
    EXPECT_FALSE(Place("room.library")) << "two floors above";
    Click("farther");
    EXPECT_TRUE(Sign(school)) << "where one is, too";
    Click("farther");
    EXPECT_TRUE(Place("room.ground")) << "of which only a corner is on the map";
    // Takes back the two steps farther, since the measure below holds for the near view only.
    Click("closer"), Click("closer");
    open({91, 2.5f, 95});
    EXPECT_TRUE(Place("room.staff")) << "from the stairs, too";
    const auto& mark = *Sign(ui::AsText(ui::Icon::Pencil));
    const Vec3 to = own.Area().Center() - System().cPos;
    // Reckons with a near view 76 world units high: on a map of 608 ui units, a class 10 units
    // east has its pencil 80 to the right.
    EXPECT_NEAR(Middle(&mark).x - You().x, to.x * game.layers.Find("map")->Area().Size().y / 76, 8);
}

TEST_F(MapTest, TellsWhetherStairsLeadUpOrDownToSomebody) {
    const Vec3 staffRoom = SchoolPlaceIn("syokuin").Area().Center();
    const Vec3 council = SchoolPlaceIn("seitokai").Area().Center(); // above it
    Object& mate = *System().ChangeCharacter[0];
    mate.SetActive(true);
    mate.Get<CharacterStatus>()->Likability[size_t(System().m_CharacterStatus->ID)] = 90;
    const std::string heart = ui::AsText(ui::Icon::Heart);
    // Where the player is, where the mate is, and the sign expected. The arrow tells the way from
    // the player's floor to the mate's; in the last case the player stands 40 units south of the
    // staff room, and the heart has no arrow although the mate is upstairs.
    const std::tuple<Vec3, Vec3, std::string> cases[] = {
        {staffRoom, staffRoom + Vec3{3, 0, 0}, heart},
        {staffRoom, council, heart + ui::AsText(ui::Icon::Up)},
        {council, staffRoom, heart + ui::AsText(ui::Icon::Down)},
        {staffRoom - Vec3{0, 0, 40}, council, heart}};
    for (const auto& [here, there, sign] : cases) {
        Put(here, 0);
        mate.Get<CharacterController>()->SetPosition(there);
        System().popularity->PopCalcBegin();
        Frames(60);
        Press("Radar");
        Frames(5);
        EXPECT_TRUE(Sign(sign)) << "from " << here.y << " to " << there.y;
        Click("close");
    }
}

TEST_F(MapTest, ThePencilIsWhereTheLessonOfTheHourIs) {
    constexpr std::pair<const char*, const char*> kHours[] = {
        {"Mon 08:00", "class_1_1"}, {"Mon 11:00", "SchoolGround"}, {"Mon 11:35", "SchoolGym"},
        {"Mon 13:20", "kateika"},   {"Mon 14:05", "pc"},           {"Tue 14:30", "rika"},
        {"Sun 10:00", "class_1_1"}};
    for (const auto& [when, room] : kHours) {
        SCOPED_TRACE(when);
        game.JumpTo(when);
        const SchoolPlace& place = SchoolPlaceIn(room);
        const Vec3 there = place.Area().Center();
        // On the ground, 40 units south of the room and at the same x. The pencil therefore has to
        // be straight above or below the player on the map, and comparing x is enough.
        Put({there.x, 0, there.z - 40}, 0);
        Press("Radar");
        Frames(5);
        const ui::Widget* pencil = Sign(ui::AsText(ui::Icon::Pencil));
        ASSERT_TRUE(pencil);
        EXPECT_NEAR(Middle(pencil).x, You().x, 8);
        EXPECT_TRUE(Sign(place.NameAndWay()));
        Click("close");
    }
}

TEST_F(MapTest, ShowsTheFloorInTheDoorwaysOfAHouseAndTheRoofFromItsGarden) {
    const std::pair<Vec3, bool> kPlaces[] = {{{30.85f, 0.35f, -96}, true}, {{22, 0, -88}, false}};
    for (const auto& [at, isInside] : kPlaces) {
        Put(at, 90);
        Press("Radar");
        Frames(5);
        const auto cameras = game.world.FindAll<Camera>();
        // The camera "FloorPlan" exists only while a floor is drawn, so its presence tells the
        // inside of a house from its garden.
        EXPECT_EQ(
            std::ranges::any_of(
                cameras, [](const Camera* each) { return each->object->name == "FloorPlan"; }),
            isInside);
        Click("close");
    }
}

TEST_F(MapTest, ShowsFromTheStairsTheFloorWhoseRoomsItNames) {
    Put({91, 2.4f, 91}, 0); // a landing
    Press("Radar");
    Frames(5);
    ASSERT_TRUE(Place("room.staff"));
    const Camera& eye = Eye("FloorPlan");
    const float above = SchoolPlaceIn("seitokai").Area().lo.y;
    // The camera looks down and draws nothing nearer than its near plane. An eye at height 20 with
    // a near plane of 15 begins to draw at 5, and that has to lie below the council's floor.
    EXPECT_LT(eye.object->Position().y - eye.Near, above) << "the next floor would hide it";
}

TEST_F(MapTest, IsMovedByFingersAndByAGamepad) {
    Put({82, 0, -16}, 90);
    Press("Radar");
    Frames(10);
    const Vec2 before = You(), scale = game.layers.pixels / ui::kUnits;
    const Vec2 from = before * scale;
    game.layers.Point(1, from, true);
    // Drags by 100 ui units to the right. The land follows the finger, so the player's mark moves
    // by the same 100.
    game.layers.Point(1, from + Vec2{100, 0} * scale, true);
    game.layers.Point(1, from + Vec2{100, 0} * scale, false);
    Frames(3);
    EXPECT_NEAR(You().x, before.x + 100, 8);
    Click("close");

    Pad pad(game);
    pad.Tap(SDL_CONTROLLER_BUTTON_BACK);
    pad.Frames(5);
    ASSERT_TRUE(MapCamera::Instance()->IsOpen());
    const float here = You().x;
    pad.Tap(SDL_CONTROLLER_BUTTON_DPAD_RIGHT);
    // The gamepad moves the view, not the land: right on the pad sends the player's mark to the
    // left.
    EXPECT_LT(You().x, here - 40);
    for (int i = 0; i < 8; ++i) pad.Tap(SDL_CONTROLLER_BUTTON_DPAD_RIGHT);
    // After nine taps to the right the school lies off to the left, and its sign takes the Back
    // icon instead of Up.
    EXPECT_TRUE(Sign(ui::AsText(ui::Icon::Back) + " " + Localize::FindKey("place.school")));
    pad.Tap(SDL_CONTROLLER_BUTTON_B);
    EXPECT_FALSE(MapCamera::Instance()->IsOpen());
}
