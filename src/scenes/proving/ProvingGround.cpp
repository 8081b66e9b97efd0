#include "scenes/proving/ProvingGround.h"

#include "engine/Data.h"
#include "engine/navigation/NavGround.h"
#include "engine/objects/Scene.h"
#include "engine/render/Fonts.h"
#include "kit/Layers.h"
#include "kit/models/TownPieces.h"
#include "scenes/People.h"
#include "scenes/proving/Hud.h"
#include "scenes/proving/Plaza.h"
#include "scenes/proving/SelfOpening.h"
#include "scenes/proving/Wanderer.h"
#include "world/Daylight.h"
#include "world/RoomLight.h"

namespace {

constexpr art::town::Rect kCorner{0, -60, 120, 0}, kPlaza{67, -57, 104, -33};

const Looks kStrollers[] = {
    {11, true, 15, "blazer girl", "Yui"},    {12, false, 15, "blazer boy", "Ren"},
    {13, true, 16, "blazer girl", "Aoi"},    {14, false, 16, "blazer boy", "Haru"},
    {15, true, 34, "summer dress", "Keiko"}, {16, false, 45, "suit", "Shigeru"},
    {17, true, 70, "kimono", "Fumi"},        {18, false, 8, "hoodie", "Sota"},
    {19, true, 24, "hoodie", "Mio"},         {20, false, 17, "tracksuit", "Takumi"},
};

void AddStreet(Scene& scene, Daylight& daylight) {
    const art::town::Texts texts{ReadData("town/town.json"), ReadData("town/timetables.json"),
                                 ReadData("props.txt"), FindFont()};
    Object& street = scene.Add("Street");
    art::town::Town town = art::town::BuildPiece(texts, kCorner, {kPlaza});
    RoomLight& rooms = street.Add<RoomLight>();
    rooms.Light = daylight;
    for (const art::town::RoomBox& room : town.rooms) rooms.Rooms.push_back({room.lo, room.hi});
    AddTown(street, std::move(town));
    OpenDoorsByThemselves(street);
}

} // namespace

SceneBuild BuildProvingGround(Scene& scene, Content& content) {
    AddStreet(scene, scene.Add("Daylight").Add<Daylight>());
    co_yield 0.5f;

    Object& plaza = scene.Add("Plaza", {kPlaza.Middle().x, 0, kPlaza.Middle().y});
    AddPlaza(plaza, content);
    scene.Add("Ground").Add<NavGround>([](NavGround& ground) { ground.Layers = Layer::kGround; });
    co_yield 0.7f;

    scene.Add("Hud").Add<Hud>();
    Object& people = scene.Add("People");
    AddPlayer(people, content, {1, true, 16, "blazer girl", "Hana"}, {58, 0.1f, -16}, 90);
    float x = 66;
    for (const Looks& looks : kStrollers) {
        AddCharacter(people, content, looks, {x, 0, -16}).Add<Wanderer>().Middle = {78, 0, -30};
        x += 3.5f;
    }
}
