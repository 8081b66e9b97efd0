// Every motorbike that can be ridden, by its path: its model with all that belongs to it.
//   Object& bike = *AddProp(street, "Scene/Motorbike", place);
#pragma once

class Models;
class Resources;

void RegisterBikes(Resources& resources, Models& models);
