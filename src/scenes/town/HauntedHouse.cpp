// The furniture of the haunted house does strange things to whoever tries it.
#include "actions/SitObject.h"
#include "engine/objects/Scene.h"
#include "kit/services/Volumes.h"
#include "props/Seats.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "world/rides/Boarding.h"

namespace {

constexpr struct {
    const char* name;
    bool SeatPose::*pose = nullptr; // none: on a stool
} kFurniture[] = {{"ObakeKagami"},
                  {"ObakeIsu", &SeatPose::ObakeIsuPose},
                  {"ObakeKanoke", &SeatPose::ObakeKanokePose},
                  {"ObakeMokuba", &SeatPose::ObakeMokubaPose}};

SitObject& AddPiece(Object& to, const std::string& name, const Object& place) {
    Object& piece = PutUp(to, "Scene/" + name, place.Position(), place.Angles().y);
    SitObject& seat = *AddRideSeats(piece, nullptr).front();
    Boarding& boarding = AddZone(piece, "Boarding", {0, 1, 0}, {3, 2, 3}).Add<Boarding>();
    boarding.Seats = {seat};
    return seat;
}

} // namespace

void FitHauntedHouse(const TownSite& site) {
    Object& house = site.scene.Add("Haunted house");
    for (const auto& [name, pose] : kFurniture) {
        SitObject& seat = AddPiece(house, name, site.Point(name));
        seat.object->name = name;
        if (pose) seat.*pose = true;
    }
    // The gang has one, too, on a bier.
    AddPiece(house, "ObakeKanoke", site.Place("Obake_Kanoke")).ObakeKanokePose = true;
}
