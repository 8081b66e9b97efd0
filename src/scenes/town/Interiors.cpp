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

constexpr const char *kRed = "Scene/ArmourRed", *kBlue = "Scene/ArmourBlue",
                     *kGold = "Scene/ArmourGold", *kChest = "Scene/TreasureChest",
                     *kLantern = "Scene/Andon", *kSwords = "Scene/SwordStand",
                     *kBonsai = "Scene/Bonsai", *kBarrels = "Scene/SakeBarrels",
                     *kScreen = "Obj/Obj_Gantan_Kinbyoubu", *kCushion = "Obj/Obj_Zabuton",
                     *kIngot = "Item/Kinkai";
constexpr float kToSouth = 0, kToWest = 90, kToNorth = 180, kToEast = -90;

// Heights count from the floor.
struct Room {
    const char* path;
    float floor;
    std::vector<Furnishing> things;
};

std::vector<Furnishing> GangHall() {
    std::vector<Furnishing> things = {{kSwords, {-31, 0.16f, 175.65f}},
                                      {kLantern, {-34, 0, 175.4f}},
                                      {kLantern, {-28, 0, 175.4f}},
                                      {kBarrels, {-20.4f, 0, 175.4f}},
                                      {kBonsai, {-32, 0.16f, 175.7f}}};
    for (const float x : {-38.f, -36.f, -34.f, -28.f, -26.f, -24.f}) {
        things.push_back({kCushion, {x, 0, 171.6f}});
        things.push_back({"Obj/Shiro_TenpuraTeisyoku", {x, 0, 172.3f}});
    }
    return things;
}

std::vector<Room> GangRooms() {
    return {{"Area/GangEntrance",
             0.15f,
             {{kSwords, {-24, 0, 172.2f}},
              {kLantern, {-26.9f, 0, 171.4f}},
              {kLantern, {-21.1f, 0, 171.4f}}}},
            {"Area/GangHall", 5, GangHall()},
            {"Area/GangOffice",
             9.2f,
             {{"Scene/Safe", {-35.2f, 0, 164.6f}, kToNorth},
              {"Obj/MoneyObj", {-37.4f, 0.72f, 169.6f}, 20},
              {"Obj/Obj_Briefcase", {-33, 0.38f, 166.8f}, 10}}},
            {"Area/GangBoss",
             9.2f,
             {{"Scene/Safe", {-7.2f, 0, 174.2f}, 40},
              {kSwords, {-10, 0, 174.6f}},
              {kChest, {-7.2f, 0, 166.2f}, 130}}}};
}

// The guard stands on both sides of the way from the door.
std::vector<Furnishing> KeepHall() {
    std::vector<Furnishing> things = {{kBarrels, {-359, 0, 527}, kToWest},
                                      {kBarrels, {-359, 0, 528.6f}, kToWest},
                                      {kScreen, {-370.3f, 0, 545.5f}}};
    for (const float z : {526.5f, 528.5f, 530.5f}) {
        things.push_back({kRed, {-373.3f, 0, z}, kToEast});
        things.push_back({kBlue, {-367.3f, 0, z}, kToWest});
        for (const float x : {-373.3f, -367.3f}) things.push_back({kLantern, {x, 0, z + 1}});
    }
    return things;
}

std::vector<Furnishing> Armoury() {
    std::vector<Furnishing> things;
    for (const float x : {-376.f, -372.f, -368.f}) {
        things.push_back({x == -372 ? kGold : kBlue, {x, 0, 544.6f}});
        things.push_back({kSwords, {x + 2, 0, 544.6f}});
        things.push_back({"Scene/StrawFigure", {x + 2, 0, 526.8f}});
        things.push_back({kLantern, {x, 0, 526.2f}});
    }
    return things;
}

std::vector<Furnishing> Treasury() {
    std::vector<Furnishing> things = {{kScreen, {-361.2f, 0, 531}, kToWest},
                                      {kGold, {-362.2f, 0, 531}, kToWest}};
    for (const float x : {-371.5f, -369.f, -366.5f, -364.f}) {
        things.push_back({kChest, {x, 0, 528}, kToNorth});
        for (const Vec3 at : {Vec3{1.1f, 0, 0}, {1.37f, 0, 0}, {1.23f, 0.085f, 0}})
            things.push_back({kIngot, Vec3{x, 0, 528.1f} + at});
    }
    return things;
}

std::vector<Room> CastleRooms() {
    return {{"Area/KeepHall", 28, KeepHall()},
            {"Area/KeepArmoury", 33.3f, Armoury()},
            {"Area/KeepTreasury", 38.6f, Treasury()},
            {"Area/KeepTop",
             49.2f,
             {{kSwords, {-376.2f, 0.014f, 534.5f}, kToEast},
              {kChest, {-374.3f, 0, 540.6f}},
              {kChest, {-369.7f, 0, 540.6f}},
              {"Obj/Shiro_Dango", {-374.7f, 0.014f, 536.2f}, kToEast}}}};
}

void StreamRooms(Object& volume, ResoucesManager::typeID type, const std::vector<Room>& rooms) {
    std::vector<Streamed> streamed;
    for (const Room& room : rooms) {
        Game::Instance().resources.Register(room.path, [things = room.things](Object& root) {
            AddFurnishings(root, "Furnishings", things).SetActive(true);
        });
        streamed.push_back({room.path, {0, room.floor, 0}});
    }
    Stream(volume, streamed).mType = type;
}

// On the keep's fourth floor a suit of armour changes its place whenever one looks away.
void BuildRestlessArmour(Object& root) {
    Object& group = root.AddChild("Furnishings");
    const Vec3 places[] = {{-364, 0, 529.4f}, {-364, 0, 541.4f}, {-377, 0, 541.8f}};
    Object& armour = AddFurnishing(group, {kRed, places[0], kToWest});
    for (const Vec3 at : places)
        AddFurnishing(group, {kCushion, at})
            .GetBelow<MeshRenderer>(Among::All)
            ->object->Add<WarpObjOnVisibleDummy>()
            .WarpObj = armour;
}

} // namespace

void FitInteriors(const TownSite& site) {
    StreamRooms(site.Volume("YakuzaNaka"), ResoucesManager::typeID::YakuzaNaka, GangRooms());
    Object& castle = site.Volume("ShiroNaka");
    StreamRooms(castle, ResoucesManager::typeID::Shiro, CastleRooms());
    Game::Instance().resources.Register("Area/KeepGhost", BuildRestlessArmour);
    Stream(castle, {{"Area/KeepGhost", {0, 43.9f, 0}}});
}
