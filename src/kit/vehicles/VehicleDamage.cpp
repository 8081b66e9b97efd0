#include "kit/vehicles/VehicleDamage.h"

void VehicleDamage::Dent(Vec3, Vec3) {}

void VehicleDamage::Repair() {}
