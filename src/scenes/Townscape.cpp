/*
 * Builds the town below one object and shares out what it is made of. Volumes, rooms and roads go
 * to the map, the walls and the road net; the trees, lamps and materials that AddTown returns go
 * to places, lighting and weather.
 */
#include "scenes/Townscape.h"

#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "core/places/Places.h"
#include "engine/Data.h"
#include "engine/objects/Scene.h"
#include "engine/render/Fonts.h"
#include "engine/render/Outlook.h"
#include "vehicles/agents/RoadNet.h"
#include "world/Daylight.h"
#include "world/doors/Doors.h"
#include "world/weather/Weather.h"

art::town::Texts TownTexts() {
    return {ReadData("town/town.json"), ReadData("town/timetables.json"), ReadData("props.txt"),
            FindFont()};
}

Object& AddTownscape(Scene& scene, SystemManager& system, ReadyTown town) {
    Object& all = scene.Add("Town");
    for (const art::town::Volume& volume : town.town.volumes) TownMap::Instance()->Add(volume);
    auto& walls = all.Add<Walls>();
    for (const art::town::RoomBox& room : town.town.rooms) {
        TownMap::Instance()->AddRoom(room.id, {room.lo, room.hi});
        walls.Rooms.push_back({{room.lo, room.hi}, room.openings});
    }
    auto& roads = all.Add<RoadNet>();
    for (const art::town::Street& road : town.town.roads) roads.Add(road.from, road.to, road.width);
    // The town is moved away here, so whatever is read from it has to be read above.
    TownParts parts = AddTown(all, std::move(town));
    FitDoors(all);
    system.places->Trees.push_back(parts.trees);
    Lighting& lighting = *system.lighting;
    // Has to be set before the weather is added, which is given the same daylight.
    lighting.m_light = scene.Add("Daylight").Add<Daylight>();
    lighting.m_light->RoomMaterials = std::move(parts.indoors);
    // Lamps and trees are appended, whereas the rooms below are replaced: after a second call the
    // lists hold the lamps of both, but only the rooms of the latter.
    lighting.Lights_Night.push_back(parts.streetLamps);
    lighting.Lights_Room.push_back(parts.roomLamps);
    lighting.Lights_School.push_back(parts.schoolLamps);
    lighting.Rooms = std::move(parts.rooms);
    lighting.SchoolRooms = std::move(parts.schoolRooms);
    scene.Add("Weather").Add<Weather>([&](Weather& weather) {
        weather.m_light = lighting.m_light;
        weather.RainEffectMaterials = std::move(parts.outdoors);
    });
    return all;
}
