// Every car that can be driven, by its path: its model with all that belongs to it.
//   Object& car = *AddProp(street, "Car/Car_SUV", place);
#pragma once

class Models;
class Resources;

void RegisterCars(Resources& resources, Models& models);
