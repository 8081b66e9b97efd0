// Draws bodies of all sizes on all that one can sit on, from the side and without what is in
// front: doors, arms of sofas, whoever sits there.
//   build/release/tests/SeatSheets /tmp/sheets Sofa "tea cup"
//   montage -label '%t' /tmp/sheets/*.png -tile 9x -geometry +2+2 /tmp/sheet.png
// Without names it draws all.
#include "Seating.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "sheets/OwnEye.h"

#include <sstream>

namespace {

constexpr Vec3 kFrom{0.33f, 0.05f, 0}; // metres from the hips: in front of all that is seen

Camera& OpenSection(Game& game, Content& content) {
    Camera& eye = OpenEye(game);
    eye.OrthographicSize = 0.8f;
    eye.Near = 0.01f;
    eye.Far = 1.5f;
    art::Mesh wall;
    wall.Box({-2, -2, 0}, {2, 2, 0.1f});
    content.models.AddMesh(eye.object->AddChild("Wall", {0, 0, 1.3f}), std::move(wall));
    return eye;
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::printf("usage: SeatSheets folder [name...]\n"), 1;
    Game game;
    Content content(game);
    game.scenes.Load("velmaren");
    game.Advance(0.1f);
    Seating seating(game, content);
    seating.AddThings();
    seating.AddRides();
    const std::span names(words + 2, size_t(count - 2));
    if (!names.empty())
        std::erase_if(seating.places, [&](const Seating::Place& place) {
            return std::ranges::none_of(names, [&](const char* name) {
                return place.thing.find(name) != std::string::npos;
            });
        });
    Object& eye = *OpenSection(game, content).object;
    Picture picture({.width = 600, .height = 600, .letters = {}});
    seating.ForEachSeated([&](size_t body, size_t at) {
        const Animator& who = *seating.bodies[body]->Get<Animator>();
        const Seating::Place& place = seating.places[at];
        const Object* hips = who.Bone(HumanBone::Hips);
        const Vec3 middle = (hips ? hips : who.object.Get())->Position();
        eye.SetPosition(middle + place.at->Rotation() * kFrom);
        eye.LookAt(middle);
        game.Advance(0.001f);
        std::ostringstream file;
        file << words[1] << '/' << 100 + at << ' ' << place.thing << ' ' << body + 1 << ' '
             << kBodies[body].name << ".png";
        picture.SavePng(game, file.str());
        eye.SetPosition({0, 2000, 0}); // whoever is seen walks to their seat
        game.Advance(0.001f);
    });
}
