/*
 * Finds the seats in a vehicle's model by the names of its nodes and chooses the driver's by body
 * size. AddVehicleSeats fills a CarSitPoint for the driver and a SitObject for those who sit
 * along, and answers the latter.
 */
#include "vehicles/CarSitPoint.h"

#include "actions/SitObject.h"

namespace {

// The names are those of the model's nodes; renaming one here or there leaves its point empty.
constexpr std::pair<const char*, Ref<Object> CarSitPoint::*> kPoints[] = {
    {"m_SitPosL", &CarSitPoint::m_SitPosL},
    {"m_SitPosR", &CarSitPoint::m_SitPosR},
    {"m_SitPosR_Girl", &CarSitPoint::m_SitPosR_Girl},
    {"m_SitPosR_Child", &CarSitPoint::m_SitPosR_Child},
    {"m_SitPosR_CatButler", &CarSitPoint::m_SitPosR_CatButler},
    {"m_MountParent", &CarSitPoint::m_MountParent},
};

} // namespace

void CarSitPoint::Created() {
    if (!m_MountParent) m_MountParent = object;
}

Object& CarSitPoint::DriversSeat(CharacterHeightTypeID height) const {
    using enum CharacterHeightTypeID;
    const Ref<Object>& seat = height == CatButler                      ? m_SitPosR_CatButler
                              : height == Small1 || height == Small2   ? m_SitPosR_Child
                              : height == Middle2 || height == Middle3 ? m_SitPosR_Girl
                                                                       : m_SitPosR;
    // A model without a seat for this size falls back to m_SitPosR, and without that to the
    // vehicle itself, so there is always an answer.
    return seat ? *seat : m_SitPosR ? *m_SitPosR : *object;
}

SitObject& AddVehicleSeats(Object& vehicle, bool isBike) {
    vehicle.Add<CarSitPoint>([&](CarSitPoint& seats) {
        for (const auto& [name, point] : kPoints) seats.*point = vehicle.Below(name);
    });
    return vehicle.Add<SitObject>([&](SitObject& seats) {
        seats.DrivePassengerSeatPose = true;
        seats.Bike = isBike;
        seats.KyukyuSya = vehicle.name.find("KyukyuSya") != std::string::npos;
        seats.MoveInstant = seats.IsKinematicON = seats.ParentSet_SitPosition = true;
        seats.ColliderON = seats.FallON = false;
        seats.HairPhysicsOFF = true;
        seats.SitPosition = vehicle.Below("SitPosition");
        // Counts up until a number is missing: with nodes [0], [1] and [3] there are two places,
        // and [3] is not used.
        for (int place = 0;; ++place) {
            Object* point = vehicle.Below("SitPoints[" + std::to_string(place) + "]");
            if (!point) break;
            seats.SitPoints.emplace_back(point);
        }
    });
}
