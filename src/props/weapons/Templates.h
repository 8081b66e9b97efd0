// The templates of weapons, by what a hand does with them.
#pragma once

#include "engine/objects/Ref.h"

#include <functional>
#include <memory>
#include <string>

class ItemTypes;
class Models;
class Object;
class Resources;

struct WeaponTemplates {
    Resources& resources;
    Models& models;
    std::shared_ptr<const ItemTypes> types;

    using Build = std::function<void(Object& item)>;
    void Add(const std::string& name, Build build) const; // of that type, under "Item/"
};

bool IsToyMode(); // a template that asks is made anew when the option changes

// Its looks, as the hand's bone holds them. None for an unknown path.
Ref<Object> Hold(Object& item, const std::string& model, bool isLeft = false);

void AddSwung(const WeaponTemplates& to);
void AddGuns(const WeaponTemplates& to);
void AddThrown(const WeaponTemplates& to);
void AddShots(const WeaponTemplates& to); // that guns and bows send, under "Shot/"
