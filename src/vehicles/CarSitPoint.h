// The driver's places of a car or a motorbike, for each size, and the one beside. They are nodes of
// the model. Passengers sit on the SitObject of the same vehicle, whose first place of a car is the
// driver's.
#pragma once

#include "actions/SizePoints.h"

class SitObject;

class CarSitPoint : public ComponentOf<CarSitPoint> {
public:
    Ref<Object> m_SitPosL, m_SitPosR, m_SitPosR_Girl, m_SitPosR_Child, m_SitPosR_CatButler,
        m_MountParent; // none: the vehicle itself

    Object& DriversSeat(CharacterHeightTypeID height) const;

    void Created() override;
};

// Both, from the nodes of the model. `isBike`: nobody sits beside the driver, but behind.
SitObject& AddVehicleSeats(Object& vehicle, bool isBike);
