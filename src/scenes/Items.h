// Things for people's hands, and how each is used.
#pragma once

#include <memory>

class Content;
class Game;
class ItemTypes;
class Object;

std::shared_ptr<const ItemTypes> LoadItemTypes();

void RegisterItems(Game& game, Content& content); // under "Item/..."
void AddHands(Object& character,
              const Content& content); // an inventory with bare hands, and its use
