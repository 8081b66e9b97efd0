// Things that are only there while the camera is near.
//   Stream(AddVolume(site.volumes, "Pier", box), {{"Obj/Bucket", {4, 0, 7}}, {"Obj/Boat", at,
//   90}});
#pragma once

#include "math/Vec.h"

#include <string>
#include <vector>

class EnterTriggerResources;
class Object;

struct Streamed {
    std::string path; // of a template
    Vec3 at;          // in the world
    float yaw = 0;
};

EnterTriggerResources& Stream(Object& volume, const std::vector<Streamed>& things);
