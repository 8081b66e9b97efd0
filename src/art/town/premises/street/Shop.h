// The shops of the shopping street. Each is a row of the table in Shops.cpp.
#pragma once
#include "art/town/premises/Outside.h"
#include "art/town/premises/street/Goods.h"
#include "art/town/rooms/Decor.h"

namespace art::town::street {

struct Colors { // inside; 0: no checks, no dado
    Color floor, checks, walls, dado, ceiling;
    Look::Light light = Look::Strips;
    Color shade = 0xffecc0;
};

struct Keeper { // a guest
    int number = 0;
    Guest::Sex sex = Guest::Man;
    float age = 0;
    const char* outfit = "";
    const char* words = "soldout";
    Guest::Days days = Guest::Daily;
};

struct Trade {
    std::string_view shop; // the building's id in the plan

    void (*furnish)(const Shop&);
    Wares wares = wares::Cartons;
    Mesh (*showpiece)(); // on the wall opposite the door
    float up = 1.82f;    // of its lower edge
    Colors colors;
    Color counter;
    Color shelf = 0; // behind the counter
    int rows = 0;
    std::optional<Side> till = {}; // the wall behind it, if it is beside the door

    int opens = 0, closes = 0; // as a sign on the counter says
    Keeper keeper = {};
    const char* clerk = nullptr; // in place of a keeper: somebody with a life of their own
    std::span<const Guest> customers = {};

    void (*left)(Pitch&) = MenuBoard; // beside the door, outside
    void (*right)(Pitch&) = ParkedBicycle;
    Color lanterns = 0xf0b060;
    bool hasMural = false; // on its back
};

const Trade& TradeOf(std::string_view shop);
void LookLikeShop(Look& look, std::string_view shop, Chance& dice);

constexpr float kHair = 0.0005f; // keeps edges off the raster of the floor's shade

// A shop as its furniture sees it.
struct Shop {
    In& in;
    const Trade& trade;
    const float door = in.house.entrances[0].x - in.corner.x;
    const Side street = SideFacing(in.house.entrances[0].yaw), back = Opposite(street);
    const Side tillWall = trade.till.value_or(back);
    const float yaw = kFacing[street];                 // from the back towards the door
    const float tillYaw = kFacing[Opposite(tillWall)]; // where whoever serves looks
    const Rect floor = FreeFloor();                    // between the counter and the door
    const Vec2 middle = floor.Middle();

    float FromBack(float metres) const {
        return back == South ? in.floor.z0 + metres : in.floor.z1 - metres;
    }
    float FromDoor(float metres) const {
        return back == South ? in.floor.z1 - metres : in.floor.z0 + metres;
    }
    // From the middle of the counter's front, as whoever serves sees it.
    Vec3 AtCounter(float ahead, float right = 0) const;
    bool IsFree(float x, float besideDoor) const;
    std::vector<float> Places(float step, float besideDoor) const; // free ones, side by side

private:
    Rect FreeFloor() const;
};

void Front(Outside& out); // all four walls, from outside

} // namespace art::town::street
