// What the gang's house and the castle hold while somebody is near: a template for each room.
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/render/MeshRenderer.h"
#include "scenes/Streaming.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Furnishings.h"
#include "scenes/town/TownSite.h"
#include "world/areas/EnterTriggerResources.h"
#include "world/areas/WarpObjOnVisibleDummy.h"

namespace {

// Sorts the building's ornaments by room, makes a template of each room and hands the lot to the
// volume. A room without ornaments gets no template.
void StreamRooms(const TownSite& site, std::string_view building, Object& volume,
                 ResoucesManager::typeID type) {
    std::map<std::string, std::vector<Furnishing>> rooms;
    for (const art::town::Ornament& thing : site.contents.ornaments)
        if (thing.building == building)
            rooms[thing.room].push_back({thing.path, thing.at - site.In(thing.room), thing.yaw});
    std::vector<Streamed> streamed;
    for (const auto& [room, things] : rooms) {
        // The furnishings were stored relative to the room's origin, so the template holds no town
        // coordinates. Streaming it at that same origin puts things back where they were.
        const std::string path = "Area/" + room;
        // The list is copied into the closure because the map dies with this call.
        Game::Instance().resources.Register(path, [things](Object& root) {
            AddFurnishings(root, "Furnishings", things).SetActive(true);
        });
        streamed.push_back({path, site.In(room)});
    }
    Stream(volume, streamed).mType = type;
}

// On the keep's fourth floor a suit of armour changes its place whenever one looks away.
void BuildRestlessArmour(Object& root) {
    Object& group = root.AddChild("Furnishings");
    // Each place gets a cushion whose first mesh carries the watcher, and the three watchers share
    // one armour. It starts on the first place; moving a cushion here moves the place with it.
    const Vec3 places[] = {{14.9f, 0, 1.5f}, {14.9f, 0, 13.5f}, {1.9f, 0, 13.9f}};
    Object& armour = AddFurnishing(group, {"Scene/ArmourRed", places[0], 90});
    for (const Vec3 at : places)
        AddFurnishing(group, {"Obj/Obj_Zabuton", at})
            .GetBelow<MeshRenderer>(Among::All)
            ->object->Add<WarpObjOnVisibleDummy>()
            .WarpObj = armour;
}

} // namespace

void FitInteriors(const TownSite& site) {
    StreamRooms(site, "yakuza", site.Volume("YakuzaNaka"), ResoucesManager::typeID::YakuzaNaka);
    Object& castle = site.Volume("ShiroNaka");
    StreamRooms(site, "keep", castle, ResoucesManager::typeID::Shiro);
    // Registered apart from the rooms of the keep, as it needs a build function and not just a
    // list of furnishings. It is streamed by the same volume, at the origin of the fourth floor.
    Game::Instance().resources.Register("Area/KeepGhost", BuildRestlessArmour);
    Stream(castle, {{"Area/KeepGhost", site.In("keep_4")}});
}
