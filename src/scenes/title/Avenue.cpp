/*
 * Cuts a piece of the town round the school, lights it and dresses the way to the door. The town's
 * data goes first to the clock hands and is then given up to the campus. Lamps, benches, bushes
 * and petals are merged into two meshes that hang on the object at the gate, so their coordinates
 * count from there.
 */
#include "scenes/title/Avenue.h"

#include "art/town/OutdoorThings.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/objects/Scene.h"
#include "engine/render/MeshRenderer.h"
#include "scenes/Clocks.h"
#include "scenes/Content.h"
#include "scenes/Townscape.h"
#include "world/Daylight.h"

namespace {

constexpr art::town::Rect kCampus{16, 0, 150, 106}, kForecourt{16, 0, 100, 80};
constexpr Vec3 kGate{82, 0, 12};

class EndlessMorning : public ComponentOf<EndlessMorning> {
public:
    static constexpr int kOrder = -999; // before the light asks for the hour

    // The whole clock is written anew in every frame, so time that has passed since is dropped and
    // the hour stays at half past nine.
    void Frame() override { Game::Instance().clock = {.Seconds = At(9, 30)}; }
};

// A piece of the town comes without its benches, lamps and bushes.
art::Mesh Furniture() {
    using art::Move, art::Turn;
    const art::Structure lamp = art::LampPost(), bench = art::Bench();
    art::Structure all;
    // z takes 6, 18 and so on to 66: six rows of lamps, with the benches 6 m farther on, the last
    // at 72.
    for (float z = 6; z < 68; z += 12) {
        for (const float side : {-1.f, 1.f}) {
            all.Add(lamp, Move({side * 4.5f, 0, z}) * Turn(side * -90));
            all.Add(bench, Move({side * 4.7f, 0, z + 6}) * Turn(side * -90));
        }
    }
    // The gap of 6 m to each side of the middle keeps the way free. Adding 40 keeps the number
    // positive before it becomes unsigned: the first bush, at -35, gets 5.
    for (float x = -35; x < 36; x += 1.9f)
        if (std::abs(x) > 6) all.Add(art::Azalea(uint32_t(x + 40)), Move({x, 0, 53}));
    return all.solid;
}

// The patches share the lamps' rows and lie a centimetre up, so that they don't flicker against
// the ground.
art::Mesh FallenPetals() {
    art::Structure all;
    for (float z = 6; z < 68; z += 12)
        all.Add(art::Petals(uint32_t(z), 8, 300), art::Move({0, 0.01f, z}));
    return all.solid;
}

} // namespace

Object& AddAvenue(Scene& scene, Content& content, School school) {
    Object& light = scene.Add("Daylight");
    light.Add<EndlessMorning>();
    light.Add<Daylight>();
    art::town::Town campus =
        art::town::BuildPiece(TownTexts(), school == School::InView ? kCampus : kForecourt);
    // Must come before the next line, which moves the town away.
    AddClockHands(scene.Add("Clocks"), campus, content.models);
    AddTown(scene.Add("Campus"), std::move(campus));
    Object& avenue = scene.Add("Avenue", kGate);
    content.models.AddMesh(avenue, Furniture());
    content.models.AddMesh(avenue, FallenPetals()).CastsShadow = false;
    return avenue;
}
