// One placed prop as a store keeps it, in three records. Their fields are the format.
#pragma once

#include "editor/materials/ItemLook.h"
#include "math/Vec.h"

#include <string>
#include <tuple>
#include <vector>

struct ItemSub;

struct StoredPlace {
    Vec3 position;
    Quat rotation;
    Vec3 scale{1};
    std::string tag;
};
inline auto SavedFields(StoredPlace& place) {
    Quat& turn = place.rotation;
    return std::tie(place.position, turn.x, turn.y, turn.z, turn.w, place.scale, place.tag);
}

struct StoredItem {
    std::string Name; // with tags for its material, its words, and whether it is solid
    int Amount = 0;   // 1000, and digits for what it does
    int Recovery = 0, type = 0;
    int value = 0; // the item's number
};
inline auto SavedFields(StoredItem& item) {
    return std::tie(item.Name, item.Amount, item.Recovery, item.type, item.value);
}

struct StoredColor {
    bool Changed = false;
    Vec4 color{1, 1, 1, 1};
};
inline auto SavedFields(StoredColor& stored) {
    return std::tie(stored.Changed, stored.color.x, stored.color.y, stored.color.z, stored.color.w);
}

struct StoredProp {
    StoredPlace place;
    StoredItem item;
    StoredColor color;
    std::vector<StoredProp> served; // what people have put on its table
    int seat = 0;                   // of those of the prop: before this one it has been served

    static StoredProp Of(const Object& prop);
    bool IsSound() const; // else no prop could bear it
    Object* ServeAt(Object& seat) const;
    void Serve(const Object& prop) const; // all that belongs on its table
};
inline auto SavedFields(StoredProp& prop) {
    return std::tie(prop.place, prop.item, prop.color, prop.served, prop.seat);
}

using StoredProps = std::vector<StoredProp>; // in the order in which they were placed
// Each is among those others, just as it is.
bool AreAllAmong(const StoredProps& props, const StoredProps& others);

// What the records say, without their notation.
struct PropState {
    ItemLook look;
    std::string words; // typed ones
    bool hasOutline = false, isSolid = true;
    bool falls = false, waves = false, isHitByCamera = false;

    static PropState Of(const Object& prop);
    void GiveTo(Object& prop) const;
};
StoredItem Noted(const PropState& state, const ItemSub& record);
PropState StateOf(const StoredProp& stored);
