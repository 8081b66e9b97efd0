// Draws dishes on the tables of the town, with somebody sitting there, one picture each:
//   build/release/tests/TableSheets /tmp/sheets
//   montage -label '%t' /tmp/sheets/*.png -tile 8x -geometry +2+2 /tmp/sheet.png
#include "actions/Aboard.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "props/DeskObjManager.h"
#include "scenes/Content.h"
#include "sheets/OwnEye.h"

#include <cstdio>

namespace {

using Type = PropType;

// Seats one figure at a named place of the loaded town, sets one dish after another before it and
// saves a picture of each, named by place and dish. Main goes through the seats it is given, or
// through kSeats when there are none. The game, the figure and the camera are shared by all the
// pictures, so Take moves them from seat to seat.
constexpr const char* kSeats[] = {
    "class_1_1.5",     "cafe_in.0",     "cafe_in.9", "home_a_living.0", "home_a_kitchen.1",
    "sushi_main.0",    "sushi_side.0",  "keep_5.0",  "palace_e1.0",     "palace_c1.0",
    "hotel_in.0",      "eel_in.0",      "farm_in.0", "parkcafe_in.0",   "grill_in.0",
    "shop_kissa_in.0", "shop_cha_in.0", "kateika.0", "syodou.0",        "bench.86,84.0",
    "seitokai.0",      "tosyo.0",       "pc.0",      "shop_ramen_in.0"};
// Each seat gets all eight, so the 24 in kSeats give 192 pictures. The montage above is eight wide
// to keep a seat to a row; with more or fewer dishes its -tile has to change too.
constexpr Type kDishes[] = {
    Type::Curry,      Type::TeaCup, Type::SushiJou, Type::Table_OmeletteRice,
    Type::Pafe_Itigo, Type::Bentou, Type::Note,     Type::Hotel_IceCreamChoco};

class Studio {
public:
    Studio() {
        game.scenes.Load("velmaren");
        Frames(3);
        eye_ = OpenEye(game);
        eye_->Near = 0.05f;
        sitter_ = AddFigure(game.world.Add("Stage"), content.cast.At(8).objectName, {});
    }
    void Take(const std::string& place, const std::string& folder);

private:
    void Frames(int count) {
        for (int i = 0; i < count; ++i) game.Advance(1 / 30.f);
    }

    Game game;
    Content content{game, "/tmp"};
    Ref<Camera> eye_;
    Ref<Object> sitter_;
    Picture picture_{{.width = 240, .height = 240}};
};

void Studio::Take(const std::string& place, const std::string& folder) {
    Object* spot = game.world.Find(place);
    // A name that is not found is reported and passed over, and the other seats are still drawn.
    if (!spot) return void(std::printf("no %s\n", place.c_str()));
    SitObject& seat = *spot->GetBelow<SitObject>();
    sitter_->SetPose(FeetBelow(*seat.object, *sitter_->Get<Animator>(), seat.StateFor(0)),
                     seat.object->Rotation());
    sitter_->Get<Animator>()->Play(seat.StateFor(0), 0.3f);
    // Both points are in the seat's own space, so the view stays the same whichever way the seat
    // is turned.
    eye_->object->SetPosition(seat.object->ToWorld({-0.5f, 0.95f, 1.25f}));
    eye_->object->LookAt(seat.object->ToWorld({0, 0.3f, 0.3f}));
    // Two thirds of a second, longer than the 0.3 given to Play, before the first dish comes.
    Frames(20);
    for (const Type type : kDishes) {
        Object* dish = DeskObjManager::Instance()->GetObj(seat.object.Get(), type, true);
        Frames(40); // it steams
        picture_.SavePng(game, folder + "/" + place + " " + std::string(NameOf(type)) + ".png");
        // The next dish goes to the same seat, and this one would still be in its picture.
        dish->DestroyNow();
    }
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("TableSheets FOLDER [SEAT...]"), 1;
    Studio studio;
    if (count > 2)
        for (int i = 2; i < count; ++i) studio.Take(words[i], words[1]);
    else
        for (const char* seat : kSeats) studio.Take(seat, words[1]);
}
