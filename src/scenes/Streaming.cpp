/*
 * Spreads a list of things over three parallel arrays of a new component, so path, position and
 * turn belong together by index.
 */
#include "scenes/Streaming.h"

#include "world/areas/EnterTriggerResources.h"

EnterTriggerResources& Stream(Object& volume, const std::vector<Streamed>& things) {
    return volume.Add<EnterTriggerResources>([&](EnterTriggerResources& area) {
        for (const Streamed& thing : things) {
            area.ResourceObjs.push_back(thing.path);
            area.Pos.push_back(thing.at);
            area.Rotate.push_back({0, thing.yaw, 0});
        }
    });
}
