// What people can own: things for the hand, and what these use up.
#pragma once

#include "kit/services/Surfaces.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Object;
class Table;

enum class ItemKind { Primary, OffHand, Ammunition };

struct ItemType {
    int m_ID = 0;
    std::string name; // rules test it
    ItemKind kind = ItemKind::Primary;
    std::string thing;                          // resource path of what the hand holds
    std::shared_ptr<const ItemType> ammunition; // that it uses up; none: it uses up nothing
    int clip = 0;                               // rounds that it holds at a time
    std::shared_ptr<const Surfaces> surfaces;   // that it may hit

    bool IsBareHands() const { return name.find("Fist") != std::string::npos; }
    const SurfaceEffects* EffectsOn(const Object& hit) const;
};

class ItemTypes {
public:
    // What has no number or name of its own is left out.
    explicit ItemTypes(const Table& table, std::shared_ptr<const Surfaces> surfaces = {});

    std::shared_ptr<const ItemType> Find(int id) const; // or none
    std::shared_ptr<const ItemType> Find(std::string_view name) const;
    const std::vector<std::shared_ptr<const ItemType>>& All() const { return types_; }

private:
    std::vector<std::shared_ptr<const ItemType>> types_;
};
