// What the player sees while driving or riding.
#pragma once

class Cameras;
class Object;
class VehicleCameraController;

VehicleCameraController* ViewOfDriver(const Cameras& cameras);
void SeeVehicle(Cameras& cameras, Object* vehicle); // none: the driver again, on foot

bool CanSeeAsDriver(const Object& driver);         // through their eyes
void SeeAsDriver(const Cameras& cameras, bool on); // else from behind the vehicle
