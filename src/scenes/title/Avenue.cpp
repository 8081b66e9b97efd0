#include "scenes/title/Avenue.h"

#include "art/town/Kit.h"
#include "core/clock/TownClock.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/objects/Scene.h"
#include "engine/render/Fonts.h"
#include "kit/models/TownPieces.h"
#include "scenes/Content.h"
#include "world/Daylight.h"

namespace {

constexpr art::town::Rect kCampus{16, 0, 150, 106};
constexpr Vec3 kGate{82, 0, 12};

class EndlessMorning : public ComponentOf<EndlessMorning> {
public:
    static constexpr int kOrder = -999; // before the light asks for the hour

    void Frame() override { Game::Instance().clock = {.Seconds = At(9, 30)}; }
};

// A piece of the town comes without its benches and lamps.
art::Mesh Furniture() {
    using art::Move, art::Turn;
    const art::Building lamp = art::LampPost(), bench = art::Bench();
    art::Building all;
    for (float z = 6; z < 68; z += 12) {
        for (const float side : {-1.f, 1.f}) {
            all.Add(lamp, Move({side * 4.5f, 0, z}) * Turn(side * -90));
            all.Add(bench, Move({side * 4.7f, 0, z + 6}) * Turn(side * -90));
        }
        all.Add(art::Petals(uint32_t(z), 8, 300, 0), Move({0, 0.02f, z}));
    }
    return all.solid;
}

} // namespace

Object& AddAvenue(Scene& scene, Content& content) {
    Object& light = scene.Add("Daylight");
    light.Add<EndlessMorning>();
    light.Add<Daylight>();
    AddTown(scene.Add("Campus"),
            art::town::BuildPiece({ReadData("town/town.json"), ReadData("town/timetables.json"),
                                   ReadData("props.txt"), FindFont()},
                                  kCampus));
    Object& avenue = scene.Add("Avenue", kGate);
    content.models.AddMesh(avenue, Furniture());
    return avenue;
}
