// Takes the player elsewhere at once.
#pragma once

#include <string_view>

class Object;

// Off any seat or bed, and beside the point where something or somebody stands on it.
void Warp(const Object& WarpPoint);

Object* FindWarpPoint(std::string_view name); // a scene may have none
Object* WarpPointHome();                      // before the door of whoever is played
