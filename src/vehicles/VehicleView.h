// What the player sees while driving or riding.
#pragma once

class Cameras;
class Object;
class VehicleCameraController;

VehicleCameraController* ViewOfDriver(const Cameras& cameras);
void SeeVehicle(Cameras& cameras, Object* vehicle); // none: the driver again, on foot
void SeeAboard(Cameras& cameras, Object& vehicle);  // the driver, whom the player looks at

bool CanSeeAsDriver(const Object& driver); // through their eyes
