// Toys for people's hands, and how each is used.
#pragma once

#include <memory>

class ItemTypes;
class Models;
class Resources;

std::shared_ptr<const ItemTypes> LoadItemTypes();

void RegisterWeapons(Resources& resources, Models& models,
                     const std::shared_ptr<const ItemTypes>& types); // under "Item/..."
