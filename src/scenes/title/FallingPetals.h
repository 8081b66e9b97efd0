// Cherry petals that tumble down on a light wind.
#pragma once

class Models;
class Object;

void AddFallingPetals(Object& ground, Models& models); // in the air ahead of that spot
