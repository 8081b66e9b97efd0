// The furniture of the haunted house does strange things to whoever tries it. It is a scene of its
// own, there while the camera is near.
#include "actions/SitObject.h"
#include "core/lifetime/AdditiveSceneTrigger.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/objects/Scene.h"
#include "engine/objects/Scenes.h"
#include "kit/services/Volumes.h"
#include "props/Seats.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "world/rides/Boarding.h"

namespace {

// Registered as the scene's name and given to the trigger as SceneName; the two must agree for the
// trigger to find the scene.
constexpr const char* kScene = "HauntedHouse";
constexpr float kSeenFrom = 20; // metres

// The name serves both as template, after "Scene/", and as point in the town. The pointers to
// members say which flag of the seat's view and which of its pose to raise.
struct Piece {
    const char* name;
    bool SeatCamera::*view;
    bool SeatPose::*pose;
};
constexpr Piece kFurniture[] = {
    {"ObakeKagami", &SeatCamera::CameraAnchorNeck, &SeatPose::ObakeKagamiPose},
    {"ObakeIsu", &SeatCamera::CameraAnchorUpperBody, &SeatPose::ObakeIsuPose},
    {"ObakeMokuba", &SeatCamera::CameraAnchorSitObj, &SeatPose::ObakeMokubaPose}};
constexpr Piece kCoffin = {"ObakeKanoke", &SeatCamera::CameraYdown2, &SeatPose::ObakeKanokePose};

// Takes position and heading from the place, then offers the piece's first seat in a boarding
// zone. The template needs at least one seat for front().
SitObject& AddPiece(Object& to, const Piece& its, const Object& place) {
    Object& piece = PutUp(to, std::string("Scene/") + its.name, place.Position(), place.Angles().y);
    SitObject& seat = *AddRideSeats(piece, nullptr).front();
    seat.*its.view = true;
    seat.*its.pose = true;
    Boarding& boarding = AddZone(piece, "Boarding", {0, 1, 0}, {3, 2, 3}).Add<Boarding>();
    boarding.Seats = {seat};
    return seat;
}

// A coroutine that gives up control after each tabled piece, so the furniture need not be built in
// one go.
SceneBuild BuildFurniture(Scene& scene) {
    Object& house = scene.Add("Haunted house");
    for (const Piece& piece : kFurniture) {
        AddPiece(house, piece, PointNamed(piece.name)).object->name = piece.name;
        co_yield 0.5f;
    }
    AddPiece(house, kCoffin, PointNamed(kCoffin.name)).object->name = kCoffin.name;
}

} // namespace

void FitHauntedHouse(const TownSite& site) {
    Game::Instance().scenes.Register(kScene, BuildFurniture);
    // The box starts as the coffin's bare point and grows by 20 metres either way round each
    // tabled piece: one at x = 100 makes it span at least 80 to 120. The coffin adds no margin of
    // its own.
    const Vec3 coffin = site.Point(kCoffin.name).Position();
    Bounds rooms{coffin, coffin};
    for (const Piece& piece : kFurniture) {
        const Vec3 at = site.Point(piece.name).Position();
        rooms = Joined(rooms, {at - kSeenFrom, at + kSeenFrom});
    }
    AddVolume(site.volumes, kScene, rooms).Add<AdditiveSceneTrigger>().SceneName = kScene;
    // The gang has a coffin, too, on a bier.
    AddPiece(site.scene.Add("Bier"), kCoffin, site.Place("Obake_Kanoke"));
}
