// What the lamps of cars and motorbikes have in common.
#pragma once

#include "engine/objects/Object.h"

bool IsNight(); // when whoever drives needs light
void SwitchLamp(const Ref<Object>& lamp, bool on);
void AddBeam(Object& headLamp, Vec3 at, float angle);
